import { showToast } from '../../design/toasts/toast'
import type { Services } from '../../store/state'
import type { LinkType } from './link'

const introductions: Readonly<Record<LinkType, string>> = {
  announcement: 'Check out this announcement on Halvex!',
  workout: 'Check out this workout on Halvex!',
  video: 'Check out this video on Halvex!',
  calendar: 'Check out this event on Halvex!',
  eventResults: 'Check out these results on Halvex!',
}

const getInviteMessage = (link: string): string =>
  `I am using Halvex for our team communication and fitness tracking! Download the app and join our team ${link}`

/** Hands the link to a post to another app. */
export const shareLink = (services: Pick<Services, 'shareSheet'>, type: LinkType, link: string) =>
  share(services, `${introductions[type]} ${link}`)

/** Hands an invitation to another app. */
export const shareInviteLink = (services: Pick<Services, 'shareSheet'>, link: string) =>
  share(services, getInviteMessage(link))

/** Copies an invitation with its message, to be pasted into another app. */
export const copyLink = (services: Pick<Services, 'clipboard'>, link: string) =>
  copyText(services, getInviteMessage(link), copied)

const copied = 'Link copied to clipboard'

async function share({ shareSheet }: Pick<Services, 'shareSheet'>, text: string): Promise<void> {
  try {
    if ((await shareSheet.share(text)) === 'copied') showToast(copied)
  } catch {
    showToast('The link could not be shared')
  }
}

/** Copies a text and says `success`, or that it didn't work. */
export async function copyText(
  { clipboard }: Pick<Services, 'clipboard'>,
  text: string,
  success: string,
): Promise<void> {
  try {
    await clipboard.copy(text)
    showToast(success)
  } catch {
    showToast('The link could not be copied')
  }
}
