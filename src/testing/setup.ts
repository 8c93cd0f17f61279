import { afterEach } from 'vitest'

// Node files have no page to clean; drawn ones get a fresh one for every test.
if (typeof document !== 'undefined') {
  const { cleanup, configure } = await import('@testing-library/react')
  // A busy machine takes its time to draw. Events come as in a browser, without `act`: that takes covered pages, which wait
  // for ever on purpose (`Kept.tsx`), for a test that doesn't wait.
  configure({ asyncUtilTimeout: 10_000, eventWrapper: (event) => event() })
  afterEach(cleanup)

  // Nothing is laid out here, so nothing changes its size or comes into sight either.
  class Observer {
    observe() {}
    unobserve() {}
    disconnect() {}
  }
  Object.assign(globalThis, { ResizeObserver: Observer, IntersectionObserver: Observer })
}
