import { Code, ConnectError } from '@connectrpc/connect'

export const unreachableText = 'Halvex can’t be reached. Check your connection and try again.'

/** The error of a call where there is no way to the gateway: it is tried again. */
export const unreachable = () => new ConnectError(unreachableText, Code.Unavailable)
