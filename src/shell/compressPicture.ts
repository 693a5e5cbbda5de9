/** Redraws a picture smaller and coarser until it fits the wanted size, in a few steps at most. */
export async function compressPicture(file: File, wanted: number): Promise<Blob> {
  const picture = await createImageBitmap(file)
  let best: Blob = file
  let scale = 1
  for (const quality of [0.85, 0.75, 0.65, 0.6, 0.6]) {
    const canvas = Object.assign(document.createElement('canvas'), { width: Math.round(picture.width * scale), height: Math.round(picture.height * scale) })
    canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality))
    if (blob && blob.size < best.size) best = blob
    if (best.size <= wanted) break
    scale *= Math.min(0.9, Math.sqrt(wanted / best.size) * 1.05)
  }
  return best
}
