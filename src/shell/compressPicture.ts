/** Redraws a picture coarser and smaller until it fits the wanted size, in a few steps at most. */
export async function compressPicture(file: File, wanted: number): Promise<Blob> {
  const picture = await createImageBitmap(file)
  let best: Blob = file
  let scale = 1
  for (const quality of [0.92, 0.8, 0.7, 0.6, 0.6]) {
    const canvas = Object.assign(document.createElement('canvas'), {
      width: Math.round(picture.width * scale),
      height: Math.round(picture.height * scale),
    })
    const pen = canvas.getContext('2d')!
    // What is transparent would turn black.
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality))
    if (blob && blob.size < best.size) best = blob
    if (best.size <= wanted) break
    scale *= Math.min(0.9, Math.sqrt(wanted / best.size) * 1.05)
  }
  picture.close()
  return best
}
