import { toast } from '@/core/feedback'
import { phone, type NativeBridge } from './NativeBridge'

export type PictureSource = 'camera' | 'album'

export interface PickOptions {
  /** Accepted kinds for a browser's chooser; any picture when empty. */
  accept?: string
  cameraOnly?: boolean
  /** First part of the name that a phone's picture gets. */
  owner?: string | number
  /** In px; the phone scales the picture to it. */
  width?: number
  /** Asks the user for the source; false when refused. */
  allowed(source: PictureSource): Promise<boolean>
}

export function _dataURLtoFile(dataAddress: string, fileName: string): File {
  const [head, tail] = dataAddress.split(',')
  const bytes = Uint8Array.from(atob(tail), (letter) => letter.charCodeAt(0))
  return new File([bytes], fileName, { type: /:(.*?);/.exec(head)?.[1] })
}

/** A cancelled choice isn't reported: its chooser stays for the next call. */
const pickInBrowser = (accept = '') =>
  new Promise<File | undefined>((picked) => {
    const known = document.querySelector<HTMLInputElement>('#ImageHandler')
    const input =
      known ?? Object.assign(document.createElement('input'), { id: 'ImageHandler', type: 'file', hidden: true })
    input.accept = accept || 'image/*'
    input.onchange = () => {
      input.remove()
      picked(input.files?.[0])
    }
    if (!known) document.body.append(input)
    input.click()
  })

async function pickOnPhone(bridge: NativeBridge, { cameraOnly, owner = '', width, allowed }: PickOptions) {
  const sources: PictureSource[] = ['camera', 'album']
  const button = cameraOnly
    ? 1
    : await bridge.actionSheet({ title: '请选择', cancel: '取消', buttons: ['拍摄', '从相册选择'] })
  const source = sources[button - 1]
  if (!source) return undefined
  if (!(await allowed(source))) return void toast('请开启权限后再试')
  const picture = await bridge.takePicture({ source, quality: 90, width })
  return picture ? _dataURLtoFile(picture, `${owner}${Math.floor(Date.now() / 1000) * 1000}.jpg`) : undefined
}

/** Lets the user take or choose a picture; nothing when there is none in the end. */
export async function pickPicture(options: PickOptions): Promise<File | undefined> {
  const bridge = phone()
  if (bridge) {
    try {
      return await pickOnPhone(bridge, options)
    } catch (problem) {
      console.warn(problem)
    }
  }
  return pickInBrowser(options.accept)
}
