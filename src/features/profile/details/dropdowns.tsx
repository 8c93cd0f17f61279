/*
 * Offers menus for gender and T-shirt size that save without a button. Both take their value and
 * handler from `usePicked`, which keeps the edit through `useEdit` and sends it as an update of
 * the user's profile.
 */
import { HXDropdownMenu } from '../../../design/menus/HXDropdownMenu'
import { useAppDispatch } from '../../../store/hooks'
import { useEdit } from '../../../store/useEdit'
import { type TShirtSize, tShirtSizes, type User, type UserProfile, type UserSex } from '../../users/user'
import { UpdateUserProfile } from '../../users/usersOperations'

/** A value that is saved as soon as it is picked. */
function usePicked<Name extends keyof UserProfile>(user: User, name: Name) {
  const dispatch = useAppDispatch()
  // The computed key sends just the one field that was picked. `unwrap` makes a failed update
  // reject, so that `useEdit` can tell it from a saved one.
  const [value, setValue] = useEdit(user[name], (next) =>
    dispatch(UpdateUserProfile({ uid: user.id, info: { [name]: next } })).unwrap(),
  )
  return {
    value,
    onSelected: (next: User[Name]) => {
      // Picking the entry that is already chosen sends nothing.
      if (next !== value) setValue(next)
    },
  }
}

/**
 * Also used by the restricted overview, which looks up the label for a stored sex here.
 */
export const sexes: readonly { value: UserSex; label: string }[] = [
  { value: 'male', label: 'Male' },
  { value: 'female', label: 'Female' },
]

export const PersonalInfoGenderField = ({ user }: { user: User }) => (
  <HXDropdownMenu title="Gender" width="100%" entries={sexes} {...usePicked(user, 'sex')} />
)

/**
 * `Object.entries` gives the keys as plain strings, hence the cast. The menu keeps the order of
 * `tShirtSizes`.
 */
const sizes = Object.entries(tShirtSizes).map(([value, label]) => ({ value: value as TShirtSize, label }))

export const MeasurementsSizesTShirtSizeField = ({ user }: { user: User }) => (
  <HXDropdownMenu
    title="T-Shirt Size"
    hint="Select T-Shirt Size"
    width="100%"
    entries={sizes}
    {...usePicked(user, 'tShirtUnisexSize')}
  />
)
