/** What a link in a text may open. Anything else (`javascript:`, `file:` …) stays plain text. */
export function safeAddress(address: string): string | undefined {
  try {
    const { protocol, href } = new URL(address)
    return ['http:', 'https:', 'mailto:'].includes(protocol) ? href : undefined
  } catch {
    return undefined
  }
}
