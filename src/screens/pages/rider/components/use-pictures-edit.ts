import { ref, shallowRef, watch } from 'vue'
import { runImages } from '@/api/api-list'
import { submitted, told, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { give, peek } from '@/common/hand-over'
import { storedPicture, storePicturesTogether } from '@/common/pictures'
import { useHanded } from '@/common/screen'
import { same } from '@/common/values'
import { noImages, type RunImages } from '@/modules/errand-orders'
import type { Code } from '@/store/types'

function begin(errand: RunImages) {
  const { related_id } = errand
  const pictures = ref(errand.images.map(storedPicture))
  const saved = shallowRef(pictures.value)

  /** Every change is saved at once, one after the other, so the last one holds. */
  const save = useAction(async () => {
    while (saved.value !== pictures.value) {
      const latest = pictures.value
      const paths = await storePicturesTogether(latest, 'run.create')
      if (latest !== pictures.value) continue
      const request = { run_id: related_id, images: paths.join(',') }
      const send = () => changing({ kind: 'run', id: related_id }, runImages(request))
      await submitted(send, '保存数据中...')
      saved.value = latest
      // A reload of the screen begins with them.
      give('riderImagesInfo', Object.assign(errand, { images: paths }))
    }
    told('图片修改成功')
  })
  return { errand, pictures, saved, save }
}

/** The edit that was begun last. Its saving goes on after the customer has left the screen. */
let last: ReturnType<typeof begin> | undefined

const unfinished = (id?: Code) =>
  last && same(last.errand.related_id, id) && last.saved.value !== last.pictures.value
    ? last
    : undefined

/** The pictures of the errand that was handed over, or as they were left before all was saved. */
export function usePicturesEdit() {
  const left = unfinished(peek('riderImagesInfo')?.related_id)
  const errand = useHanded('riderImagesInfo', left?.errand) ?? noImages
  last = left ?? begin(errand)
  watch(last.pictures, last.save)
  return last
}
