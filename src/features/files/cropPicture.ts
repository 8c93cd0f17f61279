import { canvasFile } from './canvasFile'

export interface Area {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
}

/** As large as any page shows it. */
const longestSide = 1024

/** Cuts an area out of a picture. Its name is short, since the address is kept only up to a length. */
export async function cropPicture(address: string, { x, y, width, height }: Area): Promise<File> {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  const scale = Math.min(1, longestSide / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const context = canvas.getContext('2d')
  if (!context) throw new Error('The picture can’t be drawn')
  // See-through pictures would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, x, y, width, height, 0, 0, canvas.width, canvas.height)
  return canvasFile(canvas, 'picture.jpg', 'image/jpeg', 0.9)
}
