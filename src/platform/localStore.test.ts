/*
 * Checks that values and hints kept on the device survive a restart, that damaged entries count as
 * absent, and that a refusing storage doesn't break the app. A test holds on to one
 * `memoryStorage` and makes a second store over it to play the restart. Several tests write raw
 * entries, which ties them to the stored form: name, slash, key, with the value as JSON.
 */
import { describe, expect, it } from 'vitest'
import { createFlags, migrateTooltips, readTooltips } from './flags'
import { createLocalStore, isFlag, isWholeNumber } from './localStore'
import { createTestPlatform, memoryStorage } from './testing'

describe('stored values', () => {
  it('keep values over a restart, each under its name and key', () => {
    const storage = memoryStorage()
    const values = createLocalStore(() => storage).open('selectedGroup', isWholeNumber)
    values.set(1, 40)
    values.set(2, 50)
    values.delete(2)

    // A new store has nothing in memory, so what it finds must have been written to storage.
    const later = createLocalStore(() => storage)
    expect(later.open('selectedGroup', isWholeNumber).get(1)).toBe(40)
    expect(later.open('selectedGroup', isWholeNumber).get(2)).toBeUndefined()
    // The same key under another name is a separate value.
    expect(later.open('otherBox', isWholeNumber).get(1)).toBeUndefined()
  })

  // The first text isn't JSON at all; the other two parse, but aren't booleans and fail `isFlag`.
  it.each(['{broken', '"text"', 'null'])('read %s in the place of a flag as absent', (stored) => {
    const storage = memoryStorage()
    storage.setItem('notificationsOptIn/1', stored)
    const values = createLocalStore(() => storage).open('notificationsOptIn', isFlag)
    expect(values.get(1)).toBeUndefined()
  })

  it('remember the newest value while storage is full or blocked', () => {
    const full = memoryStorage()
    // The old value is `true`, so reading `false` after the refused write shows that the newer one
    // wins from memory.
    full.setItem('flag/1', 'true')
    const refuse = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
    // The first storage can be read but refuses to write; the second throws as soon as it is asked
    // for.
    for (const storage of [() => ({ ...full, setItem: refuse }), refuse]) {
      const values = createLocalStore(storage).open('flag', isFlag)
      values.set(1, false)
      expect(values.get(1)).toBe(false)
      // Deleting what was never set must not throw either.
      values.delete(2)
      expect(values.get(2)).toBeUndefined()
    }
  })
})

describe('flags', () => {
  it('hide a hint for the one who has seen it only', () => {
    const { flags } = createTestPlatform()
    flags.hide('showChatTooltip', 1)
    // A hint is stored by its name and the user together, so neither another hint nor another user
    // is touched.
    expect(flags.shows('showChatTooltip', 1)).toBe(false)
    expect(flags.shows('showTeamMenuTooltip', 1)).toBe(true)
    expect(flags.shows('showChatTooltip', 2)).toBe(true)
  })

  it('know when a user last opened the wellness journal', () => {
    const storage = memoryStorage()
    const flags = createFlags(createLocalStore(() => storage))
    const opened = Date.parse('2027-03-05T06:30:00Z')
    expect(flags.getWellnessInteractions(1)).toEqual({})
    flags.updateWellnessInteractions(1, { lastWellnessOpenDate: opened })
    expect(flags.getWellnessInteractions(1)).toEqual({ lastWellnessOpenDate: opened })
    // A date that isn't a number makes the record read as empty, as if the journal had never been
    // opened.
    storage.setItem('wellnessInteractions/1', '{"lastWellnessOpenDate":"soon"}')
    expect(flags.getWellnessInteractions(1)).toEqual({})
  })

  it('take the hints of the device over once, with defaults for what is missing', () => {
    const storage = memoryStorage()
    const localStore = createLocalStore(() => storage)
    // Hints come from two places: this common record and the single entry below. The `null` counts
    // as missing and ends as the default, `false`.
    storage.setItem('tooltipsBox/0', '{"showScheduleTooltip":false,"checklistDismissed":null}')
    storage.setItem('showChatTooltip/0', 'false')
    migrateTooltips(localStore)
    // Written after the first migration, so the second must ignore it: `showTeamMenuTooltip` stays
    // `true` below.
    storage.setItem('showTeamMenuTooltip/0', 'false')
    migrateTooltips(localStore)
    expect(readTooltips(localStore)).toEqual({
      showCampaignRecap: true,
      showMultiGroupTooltip: true,
      showTeamMenuTooltip: true,
      showChatTooltip: false,
      showScheduleTooltip: false,
      migrationCompleted: true,
      checklistDismissed: false,
    })
  })
})
