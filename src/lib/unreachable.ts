import { Code, ConnectError } from '@connectrpc/connect'

export const unreachableText = 'Halvex can’t be reached. Check your connection and try again.'

/** What a call of the gateway fails with where there is no way to it: it is tried again. */
export const unreachable = () => new ConnectError(unreachableText, Code.Unavailable)
