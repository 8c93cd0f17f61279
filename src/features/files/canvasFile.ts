/** A drawn picture as a file. `toBlob` would wait until the browser has nothing else to do, at times for seconds. */
export async function canvasFile(
  canvas: HTMLCanvasElement,
  name: string,
  type: 'image/jpeg' | 'image/png',
  quality?: number,
): Promise<File> {
  const picture = await fetch(canvas.toDataURL(type, quality))
  const content = await picture.blob()
  // A canvas that is empty, or too large, answers with another type.
  if (content.type !== type) throw new Error('This picture can’t be drawn')
  return new File([content], name, { type })
}
