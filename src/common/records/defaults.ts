/** The record with defaults in place of the values that it lacks. */
export function complete<T extends object>(
  record: T,
  defaults: Partial<T>,
  lacks: (value: unknown) => boolean,
) {
  const missing = Object.entries(defaults).filter(([key]) => lacks(record[key as keyof T]))
  return { ...record, ...Object.fromEntries(missing) } as T
}

export const isMissing = (value: unknown) => value === undefined || value === null
