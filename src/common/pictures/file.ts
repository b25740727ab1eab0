/** A local URL has no file name, but a server tells a picture's format from the extension. */
export async function openPicture(file: File | string) {
  if (typeof file !== 'string') return file
  const content = await (await fetch(file)).blob()
  const ending = content.type.split('/')[1] ?? 'png'
  return new File([content], `image.${ending}`, { type: content.type })
}

const isThere = (url: string) =>
  fetch(url).then(
    ({ ok }) => ok,
    () => false,
  )

/** Leaves out the picked pictures that can't be uploaded any more, as after a reload in a browser. */
export async function picturesThere(urls: string[]) {
  const found = await Promise.all(urls.map(isThere))
  return urls.filter((_, index) => found[index])
}
