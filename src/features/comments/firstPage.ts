import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfWorker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'
import { canvasFile } from '../files/canvasFile'

GlobalWorkerOptions.workerPort = new PdfWorker()

/** As large as any preview shows it, in pixels. */
const width = 840

/** Draws the first page of a document and gives the picture's address. */
export async function drawFirstPage(address: string): Promise<string> {
  const response = await fetch(address)
  if (!response.ok) throw new Error('The document could not be loaded')
  const loading = getDocument({ data: await response.arrayBuffer(), isEvalSupported: false })
  try {
    const page = await (await loading.promise).getPage(1)
    const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width })
    const canvas = document.createElement('canvas')
    Object.assign(canvas, { width: viewport.width, height: viewport.height })
    await page.render({ canvas, viewport }).promise
    return URL.createObjectURL(await canvasFile(canvas, 'page.png', 'image/png'))
  } finally {
    void loading.destroy()
  }
}
