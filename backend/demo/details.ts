/*
 * Makes up a full athlete profile from a Person and a number, as an update request for the users
 * service. Nothing is random: each varied field is worked out from the seed, the body or the
 * current year, so the demo looks alike on each run.
 */
import type { MessageInitShape } from '@bufbuild/protobuf'
import type { UpdateUserRequestSchema } from '../../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../../src/lib/now'
import type { Person } from './people'

const towns = ['Portland, ME', 'Ithaca, NY', 'Duluth, MN', 'Savannah, GA', 'Boise, ID', 'Bergen, Norway']
const streets = ['Cedar Lake Road', 'Mill Street', 'Harbor Lane', 'Boathouse Row', 'College Avenue']
const diets = ['Vegetarian', 'No nuts', 'Lactose intolerant']
const relatives = ['Sam', 'Alex', 'Robin', 'Toni', 'Kim']

/**
 * Wraps around by remainder, so a seed may exceed the list: 7 among six towns gives index 1,
 * Ithaca. It has to be a whole number from 0 up.
 */
const pick = (choices: readonly string[], seed: number) => choices[seed % choices.length]

/** An athlete's profile, always the same for the same number. They never grow older. */
export function detailsOf(
  { lastName, bio, body }: Person,
  seed: number,
): MessageInitShape<typeof UpdateUserRequestSchema> {
  const { age, height, weight } = body ?? { age: 20, height: 69, weight: 150 }
  const thisYear = new Date(now()).getFullYear()
  // Each limit belongs to the larger size: 154 pounds is Medium, 160 already Large.
  const size = weight < 125 ? 'Small' : weight < 160 ? 'Medium' : weight < 195 ? 'Large' : 'Extra Large'
  const details = {
    dateOfBirth: { year: thisYear - age - 1, month: 1 + ((seed * 5) % 12), day: 1 + ((seed * 7) % 28) },
    height,
    weight,
    phone: `+1207555${String(100 + seed).padStart(4, '0')}`,
    bio,
    hometown: pick(towns, seed),
    dietaryRestrictions: seed % 4 === 1 ? pick(diets, seed) : undefined,
    address: `${3 + seed * 7} ${pick(streets, seed)}`,
    city: 'Portland',
    stateProvince: 'ME',
    postalCode: '04101',
    country: 'United States',
    highSchoolGraduationYear: thisYear - age + 18,
    tShirtUnisexSize: size,
    pantSize: size,
    shoeSize: height / 2 - 26 + (seed % 2) / 2,
    emergencyContactName: `${pick(relatives, seed)} ${lastName}`.trim(),
    emergencyContactPhone: `+1207555${String(200 + seed).padStart(4, '0')}`,
  }
  // The mask is taken from the keys, so a field added to details is covered too, even one left
  // undefined.
  return { ...details, updateMask: { paths: Object.keys(details) } }
}
