/** The first and last dates that date fields offer. */
export const kStartDateLimit = new Date(2000, 0, 1)
export const kEndDateLimit = new Date(2200, 0, 1)
