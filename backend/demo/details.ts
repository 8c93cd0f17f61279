import type { MessageInitShape } from '@bufbuild/protobuf'
import type { UpdateUserRequestSchema } from '../../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../../src/lib/now'

const towns = ['Portland, ME', 'Ithaca, NY', 'Duluth, MN', 'Savannah, GA', 'Boise, ID', 'Bergen, Norway']
const sizes = ['Small', 'Medium', 'Large', 'Extra Large']
const relatives = ['Sam', 'Alex', 'Robin', 'Toni', 'Kim']

const pick = (choices: readonly string[], seed: number) => choices[seed % choices.length]

/** What an athlete told of themselves, always the same for the same number; they are students whatever the year. */
export function detailsOf(seed: number, lastName: string): MessageInitShape<typeof UpdateUserRequestSchema> {
  const thisYear = new Date(now()).getFullYear()
  const age = 18 + (seed % 5)
  const details = {
    dateOfBirth: { year: thisYear - age - 1, month: 1 + ((seed * 5) % 12), day: 1 + ((seed * 7) % 28) },
    height: 64 + ((seed * 3) % 14),
    weight: 120 + ((seed * 13) % 80),
    phone: `+1207555${String(100 + seed).padStart(4, '0')}`,
    hometown: pick(towns, seed),
    highSchoolGraduationYear: thisYear - age + 18,
    tShirtUnisexSize: pick(sizes, seed),
    pantSize: pick(sizes, seed + 1),
    shoeSize: 7 + (seed % 10) / 2,
    emergencyContactName: `${pick(relatives, seed)} ${lastName}`.trim(),
    emergencyContactPhone: `+1207555${String(200 + seed).padStart(4, '0')}`,
  }
  return { ...details, updateMask: { paths: Object.keys(details) } }
}
