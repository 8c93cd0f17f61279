import type { ServerResponse } from 'node:http'

const escapes: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}
const safe = (text: string) => text.replace(/[&<>"']/g, (character) => escapes[character] ?? '')

export interface PlainPage {
  readonly title: string
  readonly text: string
  /** The button that sends the page back; without one there is nothing left to do. */
  readonly button?: string
  readonly asksPassword?: boolean
}

/** A page of its own, beside the app: where a link in a mail leads, or where somebody lets a service share their workouts. */
export function sendPlainPage(response: ServerResponse, status: number, page: PlainPage) {
  response.writeHead(status, {
    'content-type': 'text/html; charset=utf-8',
    'cache-control': 'no-store',
  })
  response.end(`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${safe(page.title)}</title>
<style>
  body { max-width: 22rem; margin: 15vh auto 0; padding: 0 1.5rem; font: 1rem/1.5 system-ui, sans-serif; color: #1d2939 }
  h1 { font-size: 1.5rem }
  label, input, button { display: block; width: 100%; box-sizing: border-box; font: inherit }
  input, button { min-height: 3rem; margin: .5rem 0 1rem; border-radius: .5rem; border: 1px solid #667085; padding: 0 1rem }
  button { border: 0; background: #10627a; color: #fff; cursor: pointer }
</style>
<h1>${safe(page.title)}</h1>
<p>${safe(page.text)}</p>
${page.button ? form(page.button, page.asksPassword) : ''}
</html>`)
}

const form = (button: string, asksPassword = false) => `<form method="post">
${asksPassword ? '<label>New password<input name="password" type="password" autocomplete="new-password" minlength="6" required autofocus></label>' : ''}
<button>${safe(button)}</button>
</form>`
