import { relative } from 'node:path'
import type { Reporter, TestModule } from 'vitest/node'

/** Names what has passed only on its second try once the run is over: among all its lines, nobody would see it. */
export class SecondTries implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    const shaky = modules.flatMap(({ children }) =>
      [...children.allTests()].filter(test => test.diagnostic()?.flaky),
    )
    if (!shaky.length) return
    console.log(' Passed only on the second try, which is a fault all the same:\n')
    for (const test of shaky) {
      const [{ message, stacks = [] }] = test.result().errors!
      const at = stacks.at(-1)
      console.log(`   ${test.module.relativeModuleId} > ${test.fullName}`)
      if (at) console.log(`     ${relative('', at.file)}:${at.line}`)
      console.log(`     ${message.split('\n', 3).join('\n     ')}\n`)
    }
  }
}
