/** The storage for the files of a team. Each has a path of the app's choice, under its uploader's own segment. */
export interface FileStorage {
  /** Uploads a file and gives its download address. */
  upload(path: string, file: Blob, options?: UploadOptions): Promise<string>
  getDownloadUrl(path: string): Promise<string>
  delete(path: string): Promise<void>
}

interface UploadOptions {
  /** The type of the file, where it doesn't name one itself. */
  readonly contentType?: string
  /** Hears how much has arrived, from 0 to 100, a last time just before the upload ends. */
  readonly onProgress?: (percent: number) => void
  /** Cancels the upload, which then fails with an `AbortError`. */
  readonly signal?: AbortSignal
}
