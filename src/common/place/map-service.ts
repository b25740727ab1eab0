export type Answered<T> = (answer: T) => void

const timeLimit = 40_000

/** Asks one of the public map services. Fails when it can't be reached or answers no record. */
export async function ask<T>(
  url: string,
  query: Record<string, string | number>,
  headers?: Record<string, string>,
): Promise<T> {
  const fields = new URLSearchParams(
    Object.entries(query).map(([name, value]) => [name, `${value}`]),
  )
  const response = await fetch(`${url}?${fields}`, {
    headers,
    signal: AbortSignal.timeout(timeLimit),
  })
  return response.json()
}

/** Gives the answer to whoever waits and to whoever listens; nothing when there is none. */
export async function tell<T>(
  request: Promise<T>,
  answered?: Answered<NonNullable<T>>,
  failed: (error: unknown) => void = error => console.error('map service:', error),
): Promise<T | undefined> {
  const answer = await request.catch((error): undefined => {
    failed(error)
  })
  if (answer) answered?.(answer)
  return answer
}
