interface DownloadOptions {
  readonly signal: AbortSignal
  /** Hears how much has arrived, from 0 to 100. */
  readonly onProgress: (percent: number) => void
}

/** Fetches a file, and fails on everything that isn't one. */
export async function download(url: string, { signal, onProgress }: DownloadOptions): Promise<Blob> {
  const response = await fetch(url, { signal })
  const length = Number(response.headers.get('content-length'))
  if (!response.ok || !response.body || !length) throw new Error('Invalid file URL')
  const chunks: Uint8Array<ArrayBuffer>[] = []
  let received = 0
  const reader = response.body.getReader()
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    chunks.push(part.value)
    received += part.value.length
    // Of a packed answer more arrives than was announced.
    onProgress(Math.min(100, (received / length) * 100))
  }
  return new Blob(chunks, { type: response.headers.get('content-type') ?? '' })
}
