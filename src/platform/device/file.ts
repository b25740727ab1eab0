interface Options {
  several?: boolean
  /** Takes a new picture at once, where the device can. */
  camera?: boolean
}

/** Files that the customer picks; none when they change their mind. */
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

export async function chooseFile(accept = ''): Promise<File | undefined> {
  const [file] = await chooseFiles(accept)
  return file
}
