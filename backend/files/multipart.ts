import { HttpError } from '../http'

/** A file sent in one go: a JSON part that describes it, then its content. */
export function readMultipart(header: string, body: Buffer): { contentType: unknown; content: Buffer } {
  const [, boundary] = /boundary=([^;]+)/.exec(header) ?? []
  const describedAt = body.indexOf('\r\n\r\n') + 4
  const describedUntil = body.indexOf(`\r\n--${boundary}`, describedAt)
  const contentAt = body.indexOf('\r\n\r\n', describedUntil) + 4
  const contentUntil = body.lastIndexOf(`\r\n--${boundary}--`)
  if (!boundary || describedAt < 4 || describedUntil < 0 || contentAt < 4 || contentUntil < contentAt)
    throw new HttpError(400, 'The parts of this upload can’t be told apart')
  try {
    const { contentType } = JSON.parse(body.toString('utf8', describedAt, describedUntil))
    return { contentType, content: body.subarray(contentAt, contentUntil) }
  } catch {
    throw new HttpError(400, 'This upload is not described')
  }
}
