import logo from '../../design/pictures/appIcon.svg'
import { canvasFile } from '../files/canvasFile'

interface VideoDetails {
  /** Its first picture, or the app's logo where the device can't show the video. */
  readonly thumbnail: File
  /** In milliseconds, if it can be found out. */
  readonly length?: number
}

/** As large as any page shows it. */
const longestSide = 1280
const patience = 5000

/** Looks into a video of this device. */
export async function readVideo(file: Blob): Promise<VideoDetails> {
  const video = document.createElement('video')
  const source = URL.createObjectURL(file)
  try {
    await new Promise<void>((resolve, reject) => {
      setTimeout(reject, patience)
      Object.assign(video, { onloadeddata: resolve, onerror: reject, muted: true, playsInline: true })
      Object.assign(video, { preload: 'auto', src: source })
      // An iPhone loads no picture before that, whatever it is told.
      video.play().catch(() => undefined)
    })
    const thumbnail = await draw(video, video.videoWidth, video.videoHeight)
    // A recording that was never closed has no end.
    return Number.isFinite(video.duration)
      ? { thumbnail, length: Math.trunc(video.duration * 1000) }
      : { thumbnail }
  } catch {
    return { thumbnail: await drawLogo() }
  } finally {
    video.removeAttribute('src')
    video.load()
    URL.revokeObjectURL(source)
  }
}

async function drawLogo() {
  const picture = new Image()
  picture.src = logo
  await picture.decode()
  return draw(picture, 512, 512)
}

async function draw(picture: CanvasImageSource, width: number, height: number): Promise<File> {
  const scale = Math.min(1, longestSide / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const context = canvas.getContext('2d')
  context?.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvasFile(canvas, 'thumbnail.jpg', 'image/jpeg', 0.8)
}
