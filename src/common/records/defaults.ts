/** Fills in the default for every field whose value `lacks` reports as missing. */
export function complete<T extends object>(
  record: T,
  defaults: Partial<T>,
  lacks: (value: unknown) => boolean,
) {
  const missing = Object.entries(defaults).filter(([key]) => lacks(record[key as keyof T]))
  return { ...record, ...Object.fromEntries(missing) } as T
}
