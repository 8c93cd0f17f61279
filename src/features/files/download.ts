interface DownloadOptions {
  readonly signal: AbortSignal
  /** Hears how much has arrived, from 0 to 100. */
  readonly onProgress: (percent: number) => void
}

/** Fetches a file, and fails on everything that isn't one. */
export async function download(url: string, { signal, onProgress }: DownloadOptions): Promise<Blob> {
  const response = await fetch(url, { signal })
  if (!response.ok || !response.body) throw new Error('Invalid file URL')
  // Not every server says how much will come.
  const length = Number(response.headers.get('content-length')) || Infinity
  const chunks: Uint8Array<ArrayBuffer>[] = []
  let received = 0
  const reader = response.body.getReader()
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    chunks.push(part.value)
    received += part.value.length
    // Of a packed answer more arrives than was announced.
    onProgress(Math.min(100, (received / length) * 100))
  }
  if (received === 0) throw new Error('Invalid file URL')
  return new Blob(chunks, { type: response.headers.get('content-type') ?? '' })
}
