import { CopyIcon, DeleteIcon, DownloadIcon, EditIcon, ReplyIcon, WarningIcon } from '../../design/icons'
import type { HXOption } from '../../design/sheets/HXOptionsModal'
import { type MembershipRole, reaches } from '../memberships/membership'

export type CommunicationAction = 'copy' | 'download' | 'edit' | 'report' | 'reply' | 'delete'

/** An action on a message or a comment. */
export interface CommunicationItemOption extends HXOption {
  readonly action: CommunicationAction
}

const all: Readonly<Record<CommunicationAction, HXOption>> = {
  copy: { title: 'Copy text', icon: CopyIcon },
  download: { title: 'Download', icon: DownloadIcon },
  edit: { title: 'Edit', icon: EditIcon },
  report: { title: 'Report to Coaches', icon: WarningIcon, isDestructive: true },
  reply: { title: 'Reply', icon: ReplyIcon },
  delete: { title: 'Delete', icon: DeleteIcon, isDestructive: true },
}

interface CommunicationItem {
  readonly isOwn: boolean
  /** Of the signed-in user, in the selected team. */
  readonly role: MembershipRole
  readonly text: string
  /** The addresses of what can be downloaded. */
  readonly links: readonly string[]
}

export function optionsFor({ isOwn, role, text, links }: CommunicationItem): CommunicationItemOption[] {
  const actions: CommunicationAction[] = ['reply']
  if (text) actions.push('copy')
  if (links.length > 0) actions.push('download')
  actions.push(isOwn ? 'edit' : 'report')
  if (isOwn || reaches(role, 'captain')) actions.push('delete')
  return actions.map((action) => ({ action, ...all[action] }))
}
