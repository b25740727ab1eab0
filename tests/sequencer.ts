import { BaseSequencer, type TestSpecification } from 'vitest/node'

const opensEveryScreen = ({ moduleId }: TestSpecification) => moduleId.includes('/every-screen/')

/**
 * The longest files go first, so that none is left over at the end. As long as no run has shown how long
 * they take, Vitest goes by their size, which says nothing about those that open every screen.
 */
export class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const sorted = await super.sort(files)
    return sorted.toSorted((a, b) => Number(opensEveryScreen(b)) - Number(opensEveryScreen(a)))
  }
}
