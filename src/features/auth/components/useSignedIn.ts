import { useEffect, useEffectEvent } from 'react'
import { useAppDispatch, useAppSelector, usePending } from '../../../store/hooks'
import { isPartial } from '../../users/user'
import { LoginWithEmailAndPassword, LoginWithGoogle, UpdateRegistrationInfo } from '../authOperations'
import type { OnResult } from '../authRoutes'
import { selectCurrentUser } from '../authSelectors'

/** Goes on as soon as somebody is signed in, by whatever way: also in another window, or once the network is back. */
export function useSignedIn({ onResult }: OnResult): void {
  const dispatch = useAppDispatch()
  const user = useAppSelector(selectCurrentUser)
  const isBusy = usePending(LoginWithEmailAndPassword, LoginWithGoogle)
  const isSignedIn = user !== undefined && !isBusy

  const goOn = useEffectEvent(() => {
    // An address that was tried before, and wasn't theirs, must not end up in their account.
    if (user && isPartial(user)) dispatch(UpdateRegistrationInfo({ email: user.email }))
    onResult(true)
  })
  useEffect(() => {
    if (isSignedIn) goOn()
  }, [isSignedIn])
}
