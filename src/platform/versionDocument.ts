import { isVersion } from '../lib/versions'

const oldest = '3.0.0'

/**
 * The oldest version of the app that the gateway still serves. Whatever goes wrong, nobody is asked to update: a slow
 * or broken document must not lock people out.
 */
export async function fetchLastSupportedVersion(address: string, patience = 3000): Promise<string> {
  try {
    const response = await fetch(address, { signal: AbortSignal.timeout(patience) })
    if (response.status !== 200) return oldest
    const document: { prod: { last_supported_version: unknown } } = await response.json()
    const version = document.prod.last_supported_version
    return typeof version === 'string' && isVersion(version) ? version : oldest
  } catch {
    return oldest
  }
}
