import { it, onTestFinished, vi } from 'vitest'
import { writings } from '../demo/protocol/writing'

/** A flow that must go the same way whatever hand the operator's server writes in. */
export function onAnyServer(name: string, flow: () => Promise<void>) {
  it(name, flow)
  it.each(Object.keys(writings))(`${name} (%s)`, async writing => {
    vi.stubEnv('WRITING', writing)
    onTestFinished(() => void vi.unstubAllEnvs())
    await flow()
  })
}
