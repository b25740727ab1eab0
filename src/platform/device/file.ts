interface Options {
  several?: boolean
  /** Opens the camera directly, on devices that can. */
  camera?: boolean
}

/** Opens the file picker. The list is empty if the customer cancels. */
export function chooseFiles(accept = '', { several = false, camera = false }: Options = {}) {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = several
  if (camera) input.setAttribute('capture', 'environment')
  return new Promise<File[]>(resolve => {
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
    input.click()
  })
}

export async function chooseFile(): Promise<File | undefined> {
  const [file] = await chooseFiles()
  return file
}
