import { expect, test } from 'vitest'
import { isValidEmail } from './emails'
import {
  getFileExtensionFromURL,
  getFileNameFromURL,
  isImageFileType,
  isImagePath,
  isValidLink,
  splitLinks,
} from './links'
import { compact, compactRounded, formatGrouped, formatThousandMillion, ordinal } from './numbers'
import { isNullOrEmpty, nullIfEmpty, titleize, withArticle } from './texts'
import { isVersion, isVersionBelow } from './versions'

test('texts', () => {
  expect(titleize('wellness check  in')).toBe('Wellness Check  In')
  expect([undefined, '', ' \n', ' a '].map(nullIfEmpty)).toEqual([undefined, undefined, undefined, 'a'])
  expect([null, ' ', 'a'].map(isNullOrEmpty)).toEqual([true, true, false])
  const nouns = ['athlete', 'coach', '4x 500 m', '8x 500 m', '11x 100 m', '110x 10 m']
  expect(nouns.map(withArticle).map((text) => text.split(' ')[0])).toEqual(['an', 'a', 'a', 'an', 'an', 'a'])
})

test.each([
  [undefined, 'Email is required'],
  ['  ', 'Email is required'],
  ['rower', 'Invalid Email'],
  ['rower@club', 'Invalid Email'],
  ['row..er@club.com', 'Invalid Email'],
  ['rower@club.com ', 'Invalid Email'],
  ['rower@-club.com', 'Invalid Email'],
  ['first.last+crew@boat-club.co.uk', undefined],
  ['jürgen@müller.de', undefined],
  [`${'a'.repeat(247)}@club.com`, 'Too many Characters'],
  ['rower@club.con', 'Email must end with a valid domain (.com, .net, .org, etc.)'],
  ['rower@GMAIL.CO', 'Email must end with a valid domain (.com, .net, .org, etc.)'],
])('the e-mail address %j: %s', (text, message) => {
  expect(isValidEmail(text)).toBe(message)
})

test('links and files', () => {
  const links = ['https://club.com/a b', 'HTTP://club.com', 'javascript:alert(1)', 'club.com', 'https://']
  expect(links.map(isValidLink)).toEqual([true, true, false, false, false])

  const urls = [
    'https://files.example/v0/o/chat%2Fpath%253DRace%20plan.PDF?alt=media',
    'https://files.example/o/dir.v2/path=a.png',
    'https://files.example/notes',
  ]
  expect(urls.map(getFileNameFromURL)).toEqual(['Race plan.PDF', 'a.png', 'notes'])
  expect(urls.map(getFileExtensionFromURL)).toEqual(['pdf', 'png', ''])

  const names = ['a.JPG', 'a.HEIC?alt=media', 'a.heic.txt']
  expect(names.map(isImagePath)).toEqual([true, true, false])
  expect(names.map(isImageFileType)).toEqual([true, false, false])
})

test.each([
  ['Ask coach@club.com.', 'coach@club.com', 'mailto:coach@club.com'],
  ['(see club.com/race.html)', 'club.com/race.html', 'https://club.com/race.html'],
  ['httpbin.org works', 'httpbin.org', 'https://httpbin.org'],
  [
    'Read https://blog.com/@rower?a=1, then row',
    'https://blog.com/@rower?a=1',
    'https://blog.com/@rower?a=1',
  ],
  ['(see HTTP://club.com/a_(b)).', 'HTTP://club.com/a_(b)', 'HTTP://club.com/a_(b)'],
  ...[
    'https://maps.com/place/@47.1,8.2,17z/data=!3m1!4b1!8m2!3d47.1!4d8.2',
    'https://verein.photography/Züge?a=b;c=[1]|2',
  ].map((link) => [`There: ${link}!`, link, link]),
  ['example.org!Now', 'example.org', 'https://example.org'],
  ['An jörg@münchen.de', 'jörg@münchen.de', 'mailto:jörg@münchen.de'],
])('the link in %j', (text, link, href) => {
  const parts = splitLinks(text)
  expect(parts.filter((part) => part.href)).toEqual([{ text: link, href }])
  expect(parts.map((part) => part.text).join('')).toBe(text)
})

test('texts without links', () => {
  for (const text of ['Row 2.5 km at 6.30am', 'javascript:alert(1)', 'a . b'])
    expect(splitLinks(text)).toEqual([{ text }])
  expect(splitLinks('')).toEqual([])
  expect(splitLinks(`x.co/${')'.repeat(19_990)}`)[0]).toEqual({ text: 'x.co/', href: 'https://x.co/' })
})

test('numbers', () => {
  expect([999, 1234, 12_345, 2_500_000].map(compact)).toEqual(['999', '1.2K', '12.3K', '2.5M'])
  expect(compactRounded(12.6)).toBe('13')
  expect([999, 1240, 2_500_000, 2_555_000].map(formatThousandMillion)).toEqual([
    '999',
    '1.2k',
    '2.5M',
    '2.56M',
  ])
  const grouped = [formatGrouped(1_234_567.5), formatGrouped(12_345.67, 1), formatGrouped(1.005, 2)]
  expect([...grouped, formatGrouped(-999.5), formatGrouped(-0.2), formatGrouped(3, 2)]).toEqual([
    ...['1,234,568', '12,345.7', '1.01'],
    ...['-1,000', '0', '3'],
  ])
  const places = [0, 1, 2, 3, 4, 11, 12, 13, 21, 111, 112, 122]
  expect(places.map(ordinal).join(' ')).toBe('0th 1st 2nd 3rd 4th 11th 12th 13th 21st 111th 112th 122nd')
})

test.each([
  ['9.2.14', false],
  ['9.2.15', true],
  ['9.10.0', true],
  ['9.2.14-beta', false],
  ['9.2.14+0', true],
  ['3.0.0', false],
])('9.2.14 is below %s: %s', (minimum, below) => {
  expect(isVersionBelow('9.2.14', minimum)).toBe(below)
})

test('previews and builds follow in order', () => {
  const versions = [
    '1.0.0-2',
    '1.0.0-10',
    '1.0.0-beta',
    '1.0.0-beta.1',
    '1.0.0',
    '1.0.0+1',
    '1.0.0+1.1',
    '1.0.1-0',
  ]
  const isInOrder = versions.map(
    (version, index) => index === 0 || isVersionBelow(versions[index - 1] ?? '', version),
  )
  expect(isInOrder).not.toContain(false)
  expect(versions.some((version) => isVersionBelow(version, version))).toBe(false)
})

test('only three numbers make a version', () => {
  expect(['9.2.14', '9.2.14-beta.1+7', 'latest', '9.2'].map(isVersion)).toEqual([true, true, false, false])
})
