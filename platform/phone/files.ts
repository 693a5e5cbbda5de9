/*
 * Downloads files into memory and hands them to the browser on request. download keeps each file
 * under its savePath and saveToAlbum looks it up by the same path, so the download must have
 * finished first; a reload empties the store.
 */
import type { DownloadReport, NativeBridge } from '@/shell/NativeBridge'
import { h } from './dom'

const files = new Map<string, Blob>()

async function load(url: string, onPercent: (percent: number) => void) {
  const response = await fetch(url)
  if (!response.ok || !response.body) throw new Error(`${response.status}`)
  // Without the header this is 0, and no progress is reported until the final 100.
  const size = Number(response.headers.get('content-length'))
  const parts: Uint8Array<ArrayBuffer>[] = []
  let received = 0
  for (let reader = response.body.getReader(); ;) {
    const { done, value } = await reader.read()
    if (done) return new Blob(parts, { type: response.headers.get('content-type') ?? '' })
    parts.push(value)
    received += value.length
    // A compressed answer can unpack to more than its stated length: 600 bytes of 500 would give
    // 120, so the value is capped.
    if (size) onPercent(Math.min(100, (received / size) * 100))
  }
}

export const download: NativeBridge['download'] = ({ url, savePath }, report) => {
  const tell = (state: DownloadReport['state'], percent: number) => report({ state, percent, savePath })
  load(url, (percent) => tell(0, percent)).then(
    (file) => {
      files.set(savePath, file)
      tell(1, 100)
    },
    () => tell(2, 0),
  )
}

/** The album of this phone is the browser's folder for downloads. */
export const saveToAlbum: NativeBridge['saveToAlbum'] = async ({ path }) => {
  const file = files.get(path)
  if (!file) throw new Error(`no file ${path}`)
  const href = URL.createObjectURL(file)
  h('a', { href, download: path.split('/').at(-1) }).click()
  // The address must outlive the click, as the browser may start reading it only afterwards.
  setTimeout(() => URL.revokeObjectURL(href), 1000)
}
