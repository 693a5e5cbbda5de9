/*
 * Produces a JPEG data URL from a drawn scene or a file the user picks. takePicture makes a canvas
 * and gives it to fromCamera or fromAlbum, which size it, fill it and tell whether there is a
 * picture; the result is then scaled if a width is asked for, and encoded.
 */
import type { NativeBridge } from '@/shell/NativeBridge'
import { h } from './dom'

const LONGEST = 1600

function chosen(): Promise<File | undefined> {
  return new Promise((done) => {
    const input = h('input', { type: 'file', accept: 'image/*', onchange: () => done(input.files?.[0]) })
    // Without this, closing the file chooser would leave the promise waiting for good.
    input.addEventListener('cancel', () => done(undefined))
    input.click()
  })
}

async function fromAlbum(canvas: HTMLCanvasElement) {
  const file = await chosen()
  if (!file) return false
  const picture = await createImageBitmap(file)
  // The longer side is held to 1600: 4000 × 3000 gets 0.4 and becomes 1600 × 1200. Smaller
  // pictures keep their size.
  const scale = Math.min(1, LONGEST / Math.max(picture.width, picture.height))
  // Sizing must come before drawing, since setting a canvas's width or height clears it.
  canvas.width = picture.width * scale
  canvas.height = picture.height * scale
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return true
}

/** What this phone's camera sees: a sheet of paper on a desk. */
function fromCamera(canvas: HTMLCanvasElement) {
  canvas.width = 1200
  canvas.height = 900
  const draw = canvas.getContext('2d')!
  const fill = (colour: string, ...box: [number, number, number, number]) => {
    draw.fillStyle = colour
    draw.fillRect(...box)
  }
  fill('#8a6f55', 0, 0, 1200, 900)
  fill('#fdfcf8', 180, 90, 840, 720)
  fill('#c9302c', 180, 90, 840, 14)
  draw.fillStyle = '#333'
  draw.textAlign = 'center'
  draw.font = '56px sans-serif'
  draw.fillText('证照样张', 600, 240)
  draw.font = '32px sans-serif'
  draw.fillText(`拍摄于 ${new Date().toLocaleString('zh-CN')}`, 600, 320)
  // Six grey bars from y 400 to 680 stand for text; the third and sixth are shorter, like the ends
  // of paragraphs.
  for (let line = 0; line < 6; line++) fill('#d8d5cc', 280, 400 + line * 56, line % 3 === 2 ? 380 : 640, 12)
  return true
}

function scaled(canvas: HTMLCanvasElement, width: number) {
  // Keeps the proportions: 1200 × 900 at width 400 gets height 300.
  const smaller = h('canvas', { width, height: (canvas.height * width) / canvas.width })
  smaller.getContext('2d')!.drawImage(canvas, 0, 0, smaller.width, smaller.height)
  return smaller
}

export const takePicture: NativeBridge['takePicture'] = async ({ source, quality, width }) => {
  const canvas = h('canvas')
  const taken = source === 'camera' ? fromCamera(canvas) : await fromAlbum(canvas)
  // Quality comes in percent, so 80 becomes 0.8. A width of 0 or none keeps the full size, and a
  // cancelled choice gives undefined.
  return taken ? (width ? scaled(canvas, width) : canvas).toDataURL('image/jpeg', quality / 100) : undefined
}
