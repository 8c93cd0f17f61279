// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { addressOf, attachmentName, extensionOf, isPicture } from './attachments'
import { readPreview } from './linkPreview'

const stored =
  'https://files.test/v0/b/halvex/o/prod%2Fother%2Fchat%2FU%2Flx1.path%253DPacking%20list.pdf?alt=media'
const local = addressOf({
  id: '1',
  path: 'blob:http://app.test/5f0c',
  fileName: '100% #1.JPG',
  progress: 0,
  status: 'uploading',
})

test.each([
  ['a stored file', stored, 'Packing list.pdf', 'pdf', false],
  ['a file of this device', local ?? '', '100% #1.JPG', 'jpg', true],
  ['a moving picture', 'https://media.test/x/rowing.gif', 'rowing.gif', 'gif', true],
])('%s is known by its address', (_, address, name, extension, picture) => {
  expect([attachmentName(address), extensionOf(address), isPicture(address)]).toEqual([
    name,
    extension,
    picture,
  ])
})

test('a page tells its title, its description and its picture, and runs nothing', () => {
  const page = (head: string) => readPreview('https://club.test/news/1', `<html><head>${head}</head></html>`)
  expect(
    page(`<title>Plain</title><script>window.ran = true</script>
      <meta property="og:title" content="Regatta"><meta name="description" content="On Sunday">
      <meta property="og:image" content="/boat.jpg">`),
  ).toEqual({
    url: 'https://club.test/news/1',
    title: 'Regatta',
    description: 'On Sunday',
    image: 'https://club.test/boat.jpg',
  })
  expect(page('<title>Plain</title><meta property="og:image" content="javascript:alert(1)">')).toMatchObject({
    title: 'Plain',
    image: undefined,
  })
  expect(page('')).toBeUndefined()
  expect('ran' in window).toBe(false)
})
