import { isIntegrationLink } from '../../features/integrations/integrationLinks'
import { isAppLink, type LinkData, readLink } from '../../features/links/link'
import { openInvitation } from './openInvitation'
import type { LinkTo, OpeningApp } from './opening'

/** What each kind of link does. The code for links that only members can open comes when it is needed. */
const openers: {
  readonly [Path in LinkData['path']]: (link: LinkTo<Path>, app: OpeningApp) => Promise<void>
} = {
  groupInvite: openInvitation,
  openPost: async (link, app) => (await import('./openForMembers')).openPost(link, app),
  openRoute: async (link, app) => (await import('./openForMembers')).openRoute(link, app),
}

/** Opens the app's own links from now on, and first the one that the app itself was opened by. */
export function openLinks(app: OpeningApp): void {
  const { links, crashReports } = app.platform
  links.listen((address) => void open(address, app).catch(crashReports.report))
}

async function open(address: string, app: OpeningApp) {
  const isIntegration = isIntegrationLink(address)
  if (!isIntegration && !isAppLink(address)) return
  // In a browser the link may be the page's own address, and a reload would open it again.
  if (address === window.location.href) window.history.replaceState(window.history.state, '', '/')
  if (isIntegration) {
    const { finishConnecting } = await import('../../features/integrations/finishConnecting')
    return finishConnecting(address, app)
  }
  const link = readLink(address)
  await openers[link.path](link as never, app)
}
