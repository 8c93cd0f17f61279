import { keepFitting } from '../files/pickFiles'

/** Leaves out what is too much or too large, and says so. */
export const takePasted = (files: readonly File[], room: number): readonly File[] =>
  keepFitting(files, room, {
    tooMany: `A maximum of ${room} could be uploaded. Additional files were discarded.`,
    tooLarge: () => 'File too large, a maximum size of 25MB is allowed',
  })
