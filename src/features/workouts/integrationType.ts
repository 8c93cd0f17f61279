/**
 * The services that workouts are imported from, in the order in which they are offered. Imported workouts name theirs;
 * all else about them is in `integrations/`.
 */
export const integrationTypes = {
  garmin: { value: 'Garmin', label: 'Garmin Connect', name: 'Garmin' },
  concept2: { value: 'Concept2', label: 'Concept2', name: 'Concept2' },
  appleHealth: { value: 'AppleHealth', label: 'Apple Health', name: 'Apple Health' },
} as const

export type IntegrationType = keyof typeof integrationTypes
