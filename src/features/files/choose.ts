interface Choice {
  /** Kinds of files, as in `image/*`, or their endings. */
  readonly accept: string
  /** Opens that camera at once in place of the files. */
  readonly capture?: 'user' | 'environment'
  readonly multiple?: boolean
}

/** Opens the device's own picker; gives no files when the user closes it. Has to follow a press of theirs. */
export const choose = ({ accept, capture, multiple = false }: Choice): Promise<readonly File[]> =>
  new Promise((resolve) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    document.body.append(input)
    input.click()
  })

/** Whether `capture` opens a camera; elsewhere it opens the files like everything else. */
export const canCapture = (): boolean => window.matchMedia('(pointer: coarse)').matches
