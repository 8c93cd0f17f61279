import teamPicture from '../src/design/pictures/defaultGroupPicture.svg?raw'
import { type HttpHandler, sendJson } from './http'

const pages: Readonly<Record<string, string>> = {
  '/terms': 'Terms of Service',
  '/privacy': 'Privacy Policy',
  '/updates': 'What’s New',
  '/resources': 'Halvex Resources',
  '/support': 'Get Help',
  '/roles': 'Roles in a Team',
  '/apps': 'Which App Should We Connect Next?',
  '/pages/halvex': 'Kit for Rowing Teams',
  '/guide/personal-streak/': 'Your Personal Streak',
}

/** Stands in for the website that a build for real use points at. */
export const website: HttpHandler = (_, response, { pathname }) => {
  if (pathname === '/env.json') {
    sendJson(response, 200, { prod: { last_supported_version: '3.0.0' } })
    return true
  }
  if (pathname === '/team.svg') {
    response.writeHead(200, { 'content-type': 'image/svg+xml' }).end(teamPicture)
    return true
  }
  const title = pages[pathname]
  if (!title) return false
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' })
  response.end(`<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">
<title>${title}</title><style>body{font:16px/1.5 system-ui;max-width:36rem;margin:15vh auto;padding:0 1rem}</style>
<h1>${title}</h1><p>This is a local installation of Halvex, whose website is elsewhere.</p></html>`)
  return true
}
