import type { PictureUpload } from '@/shell/upload'

/** Uploads by the function that a screen has given. Whatever goes wrong in it is a failed upload: an empty text. */
export async function uploadWith(oss: PictureUpload, file: File): Promise<string | undefined> {
  if (typeof oss !== 'function') {
    console.warn('oss 属性必须传入MUV约定的oss方法')
    return ''
  }
  try {
    return await oss({ file })
  } catch (problem) {
    console.warn(problem)
    return ''
  }
}
