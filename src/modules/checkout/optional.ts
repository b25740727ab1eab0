/**
 * Lets the checkout go on when a request fails. The request layer has already reported the failure.
 */
export const optional = <T>(request: Promise<T>) => request.catch(() => undefined)
