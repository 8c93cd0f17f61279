import { writeFileSync } from 'node:fs'

/** Notes for `npm test` how many tests passed and failed. */
export default class CountReporter {
  onTestRunEnd(files) {
    const states = files.flatMap((file) =>
      Array.from(file.children.allTests(), (test) => test.result().state),
    )
    const count = (meant) => states.filter((state) => state === meant).length
    writeFileSync(process.env.COUNTS ?? '', JSON.stringify([count('passed'), count('failed')]))
  }
}
