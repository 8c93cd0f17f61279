/** Runs tasks strictly one after another, in the order they came; a failing one fails only its own caller. */
export class TaskQueue {
  #last: Promise<unknown> = Promise.resolve()

  enqueue<Result>(task: () => Promise<Result>): Promise<Result> {
    const result = this.#last.then(task)
    this.#last = result.catch(() => undefined)
    return result
  }
}
