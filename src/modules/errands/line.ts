import { StepEnded } from '@/api/service'

/** Several prices can be on their way at once, and one dialog is enough when the line is down. */
export const parallel = { repeats: true }

/** The reply, or undefined if none came. The request layer has reported that. */
export const unlessDown = <T>(request: Promise<T>) =>
  request.catch(error => {
    if (!(error instanceof StepEnded)) throw error
    return undefined
  })
