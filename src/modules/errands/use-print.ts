import { useAction } from '@/common/action'
import { uploadImgStart } from '@/common/pictures/upload'
import { useEvent } from '@/common/screen'
import { chooseFile } from '@/platform/device/file'
import { useStore } from '@/store'
import type { Context } from './context'
import { isPrint } from './form'

declare module '@/platform/events' {
  interface AppEvents {
    /** A file to print was uploaded on its own screen. */
    watchUploadFileH5: void
  }
}

/** The file of a print errand. It stays chosen until the app closes. */
export function usePrint({ errand, change }: Context) {
  useEvent('watchUploadFileH5', () => {
    if (isPrint(errand.typeInfo) && useStore().printFileInfo.fileName) change()
  })

  return {
    getWxFile: useAction(async () => {
      const file = await chooseFile()
      if (!file) return
      const serverPath = await uploadImgStart({ _name_: 'run.create', file })
      useStore().setPrintFileInfo({ fileName: file.name, serverPath })
      await change()
    }),
  }
}
