/** A local URL has no file name, but a server tells a picture's format from the extension. */
export async function openPicture(file: File | string) {
  if (typeof file !== 'string') return file
  const content = await (await fetch(file)).blob()
  const ending = content.type.split('/')[1] ?? 'png'
  return new File([content], `image.${ending}`, { type: content.type })
}
