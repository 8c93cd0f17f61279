/** The uploads and downloads under way, so that they can be called off. */
const transfers = new Map<string, AbortController>()

/** Runs a transfer under an id; one that still runs under the same id ends. */
export async function transfer<Result>(
  id: string,
  run: (signal: AbortSignal) => Promise<Result>,
): Promise<Result> {
  cancelTransfer(id)
  const controller = new AbortController()
  transfers.set(id, controller)
  try {
    return await run(controller.signal)
  } finally {
    if (transfers.get(id) === controller) transfers.delete(id)
  }
}

/** Calls off an upload by its file's id, or a download by its address. */
export const cancelTransfer = (id: string): void => transfers.get(id)?.abort()

export function cancelTransfers(): void {
  for (const controller of transfers.values()) controller.abort()
}
