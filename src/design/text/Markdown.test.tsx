// @vitest-environment jsdom
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Markdown } from './Markdown'

test.each([
  ['Plain <b>text</b>', '<p>Plain &lt;b&gt;text&lt;/b&gt;</p>'],
  ['**Roles** set *levels*', '<p><strong>Roles</strong> set <em>levels</em></p>'],
  ['One\nline\n\nTwo', '<p>One\nline</p><p>Two</p>'],
  [
    'Roles:\n1. **Athlete** - a\n2. Coach',
    '<p>Roles:</p><ol><li><strong>Athlete</strong> - a</li><li>Coach</li></ol>',
  ],
  [
    '[Help](https://halvex.app/help)',
    '<p><a href="https://halvex.app/help" target="_blank" rel="noreferrer">Help</a></p>',
  ],
  ['[Trap](javascript:alert) and [nothing]()', '<p>Trap and nothing</p>'],
])('%s', (text, html) => {
  const { container } = render(<Markdown text={text} />)
  expect(container.firstElementChild?.innerHTML).toBe(html)
})
