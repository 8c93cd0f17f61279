import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import type { Backend } from '../backend'
import type { HttpHandler } from '../http'
import { sendPlainPage } from '../plainPage'
import { type ConnectionRequest, createConnections, randomText } from './connections'

const path = '/consent'

/** Where somebody allows a service to share their workouts. The parameters are those of OAuth 1 and 2. */
export const consentAddress = ({ type, token }: ConnectionRequest) =>
  `${path}?${new URLSearchParams(type === Integration_Type.GARMIN ? { oauth_token: token } : { state: token })}`

/** Stands in for the services' own pages, and leads back to the app as they do. */
export const consentPage = (backend: Backend): HttpHandler => {
  const { requests } = createConnections(backend)
  return async ({ method }, response, { pathname, searchParams }) => {
    if (pathname !== path) return false
    const request = requests.get(searchParams.get('oauth_token') ?? searchParams.get('state') ?? '')
    if (!request) {
      sendPlainPage(response, 410, {
        title: 'This page no longer works',
        text: 'It was used before. Go back to Halvex and connect again.',
      })
    } else if (method !== 'POST') {
      sendPlainPage(response, 200, {
        title: 'Share your workouts with Halvex?',
        text: 'This local installation reaches no other service, so this page stands in for its login.',
        button: 'Allow',
      })
    } else {
      const code = randomText()
      requests.put(request.token, { ...request, code })
      await backend.data.saved()
      searchParams.set(searchParams.has('state') ? 'code' : 'oauth_verifier', code)
      response.writeHead(303, { location: `/integrationCallback?${searchParams}` }).end()
    }
    return true
  }
}
