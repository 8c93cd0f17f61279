/** The sections of a profile's details and their titles, from top to bottom. */
export const profileDetailsSections = {
  overview: 'Overview',
  contactInfo: 'Contact Information',
  emergencyContact: 'Emergency Contact',
  measurementsAndSizes: 'Measurements and Sizes',
  teamAccess: 'Team Access',
} as const

export type ProfileDetailsSection = keyof typeof profileDetailsSections
