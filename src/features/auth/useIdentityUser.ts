import { useEffect, useState } from 'react'
import type { IdentityUser } from '../../platform/identity/identity'
import { useAppServices } from '../../store/hooks'

/** Who is signed in, as the identity service knows them. */
export function useIdentityUser(): IdentityUser | undefined {
  const { identity } = useAppServices()
  const [user, setUser] = useState(identity.current)
  useEffect(() => identity.listen(setUser), [identity])
  return user
}
