/** The name of the device's time zone, such as `'Europe/Berlin'`. By itself, since a guest's first screen needs no dates. */
export const sqlTimezone = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone
