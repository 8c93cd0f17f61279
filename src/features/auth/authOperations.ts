import { operation } from '../../store/operation'

export const SignOut = operation('SignOut', (_, { services }) => services.identity.signOut())
