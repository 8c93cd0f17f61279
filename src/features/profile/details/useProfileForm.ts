import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { HXTextFieldTitledProps } from '../../../design/fields/HXTextFieldTitled'
import { showToast } from '../../../design/toasts/toast'
import { phoneNumberError } from '../../../lib/phoneInput'
import { toFailure } from '../../../store/failures'
import { useAppDispatch } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { saveToTheEnd } from '../../outbox/saveToTheEnd'
import { changesOf, type ProfileInfo, type User, type UserProfile } from '../../users/user'
import { UpdateUserProfile } from '../../users/usersOperations'
import { errorOf, infoOf, type ProfileFieldName, profileFields, textOf } from './profileFields'

/** A text that was typed into a field and isn't saved yet. */
interface Edit {
  readonly name: ProfileFieldName
  readonly text: string
  /** The profile as it was before: what others have changed meanwhile isn't taken back. */
  readonly before: UserProfile
}

/** Whoever reads a phone number may be in another country. */
async function withCountryCodes(info: ProfileInfo): Promise<ProfileInfo> {
  const names = (['phone', 'emergencyContactPhone'] as const).filter((name) => !phoneNumberError(info[name]))
  if (names.length === 0) return info
  const { toE164 } = await import('../../../lib/phoneNumbers')
  return { ...info, ...Object.fromEntries(names.map((name) => [name, toE164(info[name] ?? '')])) }
}

/**
 * The fields of somebody's profile: `<HXTextFieldTitled {...field('hometown')} />`. Each is saved when it is left. What
 * is wrong in it, or couldn't be saved, stays as it was typed, for another try; all others show what is stored.
 */
export function useProfileForm(user: User): (name: ProfileFieldName) => HXTextFieldTitledProps {
  const dispatch = useAppDispatch()
  const [edits, setEdits] = useState<readonly Edit[]>([])
  const saving = useRef(new Set<Edit>())
  const saves = useRef(Promise.resolve())
  const isClosed = useRef(false)

  function save() {
    const left = edits.filter((edit) => !saving.current.has(edit) && !errorOf(edit.name, edit.text))
    if (left.length === 0) return
    const info: ProfileInfo = Object.assign(
      {},
      ...left.map(({ name, text, before }) => changesOf(before, infoOf(name, text))),
    )
    const forget = () => setEdits((latest) => latest.filter((edit) => !left.includes(edit)))
    if (Object.keys(info).length === 0) return forget()

    for (const edit of left) saving.current.add(edit)
    // Edits are saved one after the other, so that the last one counts.
    saves.current = saves.current.then(async () => {
      const isSaved = await keep(info, left.map(({ name }) => profileFields[name].title).join(', '))
      for (const edit of left) saving.current.delete(edit)
      if (isSaved) forget()
    })
  }

  async function keep(info: ProfileInfo, titles: string): Promise<boolean> {
    const update = async () =>
      dispatch(quietly(UpdateUserProfile({ uid: user.id, info: await withCountryCodes(info) }))).unwrap()
    try {
      await update()
      return true
    } catch (error) {
      const { message, code } = toFailure(error)
      if (code === 'canceled') return false
      if (isClosed.current) return saveToTheEnd(`${titles} could not be saved`, update)
      showToast(`${titles} could not be saved. ${message}`)
      return false
    }
  }

  function type(name: ProfileFieldName, text: string) {
    const earlier = edits.find((edit) => edit.name === name)
    const isSaving = earlier && saving.current.has(earlier)
    const before = { ...(earlier?.before ?? user), ...(isSaving && infoOf(name, earlier.text)) }
    setEdits((latest) => [...latest.filter((edit) => edit.name !== name), { name, text, before }])
  }

  // The last text is saved, too, when the page closes right after it was typed.
  const saveLast = useEffectEvent(save)
  useEffect(() => {
    isClosed.current = false
    return () => {
      isClosed.current = true
      saveLast()
    }
  }, [])

  return (name) => {
    const { title, infoText, validator, input } = profileFields[name]
    return {
      title,
      infoTitle: title,
      infoText,
      validator,
      autoCapitalize: 'sentences',
      ...input,
      value: edits.find((edit) => edit.name === name)?.text ?? textOf(name, user),
      onChanged: (text) => type(name, text),
      onBlur: save,
    }
  }
}
