export type Answered<T> = (answer: T) => void

const timeLimit = 40_000

/** Calls a public map service. Rejects if it can't be reached or doesn't answer with JSON. */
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

/** Passes the answer to the callback and also returns it. On failure it returns undefined. */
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
