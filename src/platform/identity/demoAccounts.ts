/*
 * Lets somebody pick one of the back end's demo accounts in a modal dialog and returns it as a
 * credential. The accounts are fetched first, so an unreachable back end throws before anything is
 * shown. The dialog then carries the choice itself: a row closes it with its `sub`, which is
 * looked up again after the close.
 */
import { HalvexAuthException } from '../../lib/failure'
import { unreachableText } from '../../lib/unreachable'
import styles from './demoAccounts.module.css'
import type { GoogleCredential } from './googleCredential'

/** What an ID token of Google says; the local back end takes it without a signature. */
interface Claims {
  readonly sub: string
  readonly email: string
  readonly name?: string
}

/** Shows the accounts of the local back end in place of Google's own window; nothing when it is closed without a choice. */
export async function chooseDemoAccount(backend: string): Promise<GoogleCredential | undefined> {
  const accounts = await fetchAccounts(backend)
  const dialog = document.createElement('dialog')
  dialog.className = styles.dialog ?? ''
  dialog.setAttribute('aria-labelledby', 'demo-accounts')

  const title = document.createElement('h2')
  title.id = 'demo-accounts'
  title.textContent = 'Choose a Google account'
  const list = document.createElement('ul')
  list.append(
    ...accounts.map(({ sub, email, name = email }) => {
      const row = document.createElement('li')
      const detail = document.createElement('small')
      detail.textContent = email
      row.append(button(name, () => dialog.close(sub), detail))
      return row
    }),
  )
  dialog.append(
    title,
    list,
    button('Cancel', () => dialog.close()),
  )
  // A click on the backdrop has the dialog itself as target, one on a row or button an element
  // inside it.
  dialog.addEventListener('click', ({ target }) => {
    if (target === dialog) dialog.close()
  })

  document.body.append(dialog)
  dialog.showModal()
  // Escape, Cancel, the backdrop and a row all end in this event, so the dialog is removed in each
  // case.
  await new Promise((resolve) => dialog.addEventListener('close', resolve))
  dialog.remove()
  // Only a row passes a `sub` to `close`; otherwise no account matches and the result is
  // undefined.
  const chosen = accounts.find(({ sub }) => sub === dialog.returnValue)
  return chosen && { idToken: JSON.stringify(chosen) }
}

async function fetchAccounts(backend: string): Promise<readonly Claims[]> {
  const response = await fetch(`${backend}/emulator/google-accounts`).catch(() => undefined)
  // A request that failed and an answer with an error status end in the same exception.
  if (!response?.ok) {
    throw new HalvexAuthException(unreachableText, 'unknown')
  }
  return response.json()
}

function button(text: string, onClick: () => void, ...details: readonly Node[]) {
  const element = document.createElement('button')
  element.type = 'button'
  // Strings given to `append` become text nodes, so a name with markup in it is shown literally.
  element.append(text, ...details)
  element.addEventListener('click', onClick)
  return element
}
