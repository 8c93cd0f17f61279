import { randomBytes } from 'node:crypto'
import { now } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import type { Backend } from '../backend'
import type { Account } from './accounts'

/** A mail that was never sent: its link is printed where the back end runs. */
export interface Mail {
  readonly code: string
  readonly uid: string
  readonly to: string
  readonly purpose: 'password' | 'email'
  readonly sentAt: number
}

const validFor = hour

const isTooOld = ({ sentAt }: Mail) => sentAt + validFor <= now()

const subjects: Readonly<Record<Mail['purpose'], string>> = {
  password: 'Set a new password',
  email: 'Confirm this email address',
}

export function createMails({ data }: Pick<Backend, 'data'>) {
  const mails = data.values<Mail>('mails')
  return {
    send({ uid }: Account, to: string, purpose: Mail['purpose'], origin: string) {
      mails.deleteWhere(isTooOld)
      const code = randomBytes(24).toString('base64url')
      mails.put(code, { code, uid, to, purpose, sentAt: now() })
      console.log(`Mail to ${to}: ${subjects[purpose]} at ${origin}/emulator/action?oobCode=${code}`)
    },
    /** The mail whose link was opened, as long as it counts. */
    find(code: string): Mail | undefined {
      const mail = mails.get(code)
      return mail && !isTooOld(mail) ? mail : undefined
    },
    /** From now on no link that was sent for this account works. */
    endAll(uid: string) {
      mails.deleteWhere((mail) => mail.uid === uid)
    },
  }
}
