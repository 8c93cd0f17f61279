import { toFailure } from '../../store/failures'
import { askWhetherToTryAgain } from './outboxOperations'

/** Saves what no form shows any more: until it is stored, or its author gives it up. Returns whether it is stored. */
export async function saveToTheEnd(title: string, save: () => Promise<unknown>): Promise<boolean> {
  try {
    await save()
    return true
  } catch (error) {
    const { message, code } = toFailure(error)
    if (code === 'canceled' || (await askWhetherToTryAgain(title, message, false)) === false) return false
    return saveToTheEnd(title, save)
  }
}
