import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { settings } from '@/core/settings'
import { parseDate } from '@/core/dates'
import { objectStore, type StorageConfig } from './objectStore'

export type Bucket = 'qiv-good-skus' | 'qiv-cualifications' | 'qiv-basedata'

const LARGEST = 10 * 1024 * 1024
const pictureKinds = ['png', 'jpg', 'bmp', 'jpeg', 'gif']
const domains: Partial<Record<Bucket, string>> = {
  'qiv-good-skus': settings.VUE_APP_GOODS_PICTURES,
  'qiv-basedata': settings.VUE_APP_BASE_PICTURES,
}

const configured = async (code: string) => {
  const answer = await read<string>('/query/system/config/dispose-by-code', { code })
  return answer.success ? Number(answer.data) : NaN
}

/** Large pictures get smaller, as far as the server's settings ask for it. */
async function compressed(file: File): Promise<Blob> {
  const limit = (await configured('CompressRatioSize')) || 1
  if (file.size <= limit * 1024 * 1024) return file
  const ratio = await configured('CompressRatio')
  if (!(ratio > 0 && ratio < 1)) return file
  const { compressPicture } = await import('./compressPicture')
  return compressPicture(file, file.size * ratio)
}

let latest = 0
/** Pictures of one name may be uploaded together: each has a moment of its own. */
const ownMoment = () => new Date((latest = Math.max(Date.now(), latest + 1)))

export function objectKeys(name: string, now = ownMoment()) {
  const key = `${parseDate(now).format('MM/DD')}/${now.getTime()}_${name}`
  const [folder, file] = [key.slice(0, 6), key.slice(6)]
  return { key, thumbnail: folder + (file.includes('.') ? file.replace('.', '_s.') : `${file}_s`) }
}

/**
 * Puts a picture where it can be shown. Gives its address, an empty text when the upload has failed, and nothing
 * when the picture was refused, of which the user has been told.
 */
export type PictureUpload = (picture: { file: File }) => Promise<string | undefined>
export const UPLOAD_FAILED = '图片上传失败，请重试'

export async function uploadToOss(
  { file }: { file: File },
  bucket: Bucket = 'qiv-cualifications',
  compress = false,
): Promise<string | undefined> {
  const config = await read<StorageConfig>('/api/oss/config', { bucket })
  if (!config.success || !config.data) return ''
  if (!pictureKinds.some((kind) => file.type.includes(kind))) return void toast('文件格式不对')
  if (!compress && file.size > LARGEST) return void toast('单张图片不能超过10M')
  try {
    const store = objectStore(config.data)
    const { key, thumbnail } = objectKeys(file.name)
    const { url } = await store.put(key, compress ? await compressed(file) : file)
    await store.processedSave(key, thumbnail, 'style/default')
    const domain = domains[bucket]
    return domain ? url.replace(/^http:\/\/[^/]+/, domain) : url
  } catch (problem) {
    console.warn({ 图片上传OSS失败: problem })
    return ''
  }
}
