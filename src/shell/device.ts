/*
 * Gives screens their access to the device: permissions, pictures, agreements, calls, PDFs, the
 * album and the keyboard. A picture goes from `pickPicture`, which asks for the power that its
 * source needs, through `uploadToOss` to the caller's callback. Without a phone bridge, a call
 * falls back on a `tel:` address, while saving to the album does nothing.
 */
import { toast } from '@/core/feedback'
import { $qiv } from '@/core/qiv'
import { $auth } from '@/core/session'
import { settings } from '@/core/settings'
import { phone, type Permission } from './NativeBridge'
import { $qivFrame } from './frameWindow'
import { openOutside } from './outside'
import { askPermissions, quietly } from './page'
import { pickPicture } from './pickPicture'
import { $popup } from './topLine'
import { uploadToOss, UPLOAD_FAILED, type Bucket } from './upload'

export { _dataURLtoFile } from './pickPicture'

/** Asks for the missing permissions; on Android `note` says what for, at the top, while the system asks. */
export async function _requestPower(
  permissions: Permission | Permission[],
  note: string,
  granted?: () => void,
  denied?: () => void,
) {
  // The callback runs after `hasPower` has taken the note down, so it may show something of its
  // own at the top.
  if (await hasPower(permissions, note)) granted?.()
  else denied?.()
}

async function hasPower(permissions: Permission | Permission[], note: string) {
  try {
    return await askPermissions(permissions, () => $popup.show(note))
  } finally {
    // Runs however the request ends, so that not even an error leaves the note on the screen.
    $popup.close()
  }
}

/**
 * The keys are the source names that `pickPicture` passes to `allowed`; each source asks for its
 * own set.
 */
const picturePower = {
  camera: () => hasPower(['camera', 'photos', 'storage-r'], '相机及相册权限用于图片上传'),
  album: () => hasPower(['photos', 'image-r', 'storage-r'], '相册权限用于图片上传'),
}

/** Lets the user take or choose a picture, uploads it and hands over its address. */
export async function _file(
  onPicked: (address: string) => void,
  accept = '',
  _ignored?: unknown,
  cameraOnly = false,
  bucket?: Bucket,
  compress?: boolean,
) {
  const file = await pickPicture({
    accept,
    cameraOnly,
    owner: $auth.getCustomerId(),
    allowed: (source) => picturePower[source](),
  })
  // Without a file nothing is uploaded, no loading sign appears and `onPicked` isn't called.
  if (!file) return
  $qiv.openLoading()
  const address = await uploadToOss({ file }, bucket, compress)
  $qiv.clearLoading()
  // Only an empty string brings the toast. Another falsy result, such as `undefined`, ends
  // silently, and `onPicked` gets a non-empty address or isn't called.
  if (address) onPicked(address)
  else if (address === '') toast(UPLOAD_FAILED)
}

const agreements = {
  1: { name: 'UserAgreement', title: '《Muvora用户协议》', page: 'muvUserAgreement' },
  2: { name: 'Privacy', title: '《Muvora隐私政策》', page: 'muvkhd' },
}

/**
 * The page name is appended to the configured address, so kind 2 opens `muvkhd` below it; without
 * a kind the user agreement opens.
 */
export function openAgreement(kind: 1 | 2 = 1) {
  const { name, title, page } = agreements[kind]
  $qivFrame.open({ type: 'window', scaleEnabled: true, name, title, url: `${settings.VUE_APP_AGREEMENT_URL}/${page}` })
}

export const _call = (number: string) => {
  const bridge = phone()
  if (bridge) quietly(() => bridge.call(number))
  else location.href = `tel:${number}`
}

export const _openPDF = (address: string, dark = false, download = false) =>
  void openOutside(address, (pdf, bridge) => {
    const reader = quietly(() => bridge.require('pdfReader'))
    // The phone's own reader gets only the address and a title. If there is no reader, or
    // `download` is set, the app's `pdf` frame opens instead and receives `dark` and `download` as
    // well.
    if (reader && !download) return reader.open({ url: pdf, closeTitle: '关闭' })
    bridge.openFrame({
      name: 'pdf',
      url: 'pdf',
      enter: 'bottom',
      duration: 200,
      pageParam: { pdf, dark, download },
      background: '#000000',
      editable: false,
      bounce: false,
      scroll: false,
    })
  })

export function _saveMediaToAlbum(url: string) {
  const bridge = phone()
  // The time in the name keeps a later download from landing on the path of an earlier one.
  const savePath = `fs://download/发票${Date.now()}.png`
  bridge?.download({ url, savePath, cache: true, resume: true }, async (report) => {
    // The callback may be told of other states too; only state 1 goes on to the album, with the
    // path taken from the report.
    if (report.state !== 1) return
    await bridge.saveToAlbum({ path: report.savePath, group: 'demo' })
    await bridge.alert({ message: '保存成功' })
  })
}

/** Keeps the soft keyboard open between two fields. */
export function autoFocus() {
  const known = document.querySelector<HTMLInputElement>('#hide-focus-input')
  const input = known ?? Object.assign(document.createElement('input'), { id: 'hide-focus-input' })
  if (!known) {
    // Moved out of view instead of using `display: none`, because an element that isn't rendered
    // can't take the focus.
    input.style.cssText = 'position:absolute;left:-9999px;top:0;width:0;height:0;opacity:0;z-index:-1'
    document.body.append(input)
  }
  // Without `preventScroll` the browser could scroll the page towards this field.
  input.focus({ preventScroll: true })
}
