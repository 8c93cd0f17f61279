/** A drawn picture as a file. `toBlob` would wait until the browser has nothing else to do, at times for seconds. */
export async function canvasFile(
  canvas: HTMLCanvasElement,
  name: string,
  type: 'image/jpeg' | 'image/png',
  quality?: number,
): Promise<File> {
  const [head = '', content = ''] = canvas.toDataURL(type, quality).split(',')
  // A canvas that is empty, or too large, answers with another type.
  if (!head.startsWith(`data:${type};`)) throw new Error('This picture can’t be drawn')
  return new File([Uint8Array.from(atob(content), (letter) => letter.charCodeAt(0))], name, { type })
}
