/** Runs tasks strictly one after another, in the order they came; a failing one fails only its own caller. */
export class TaskQueue {
  #last: Promise<unknown> = Promise.resolve()

  enqueue<Result>(task: () => Promise<Result>): Promise<Result> {
    const result = this.#last.then(task)
    this.#last = result.catch(() => undefined)
    return result
  }
}

/** A queue for each of several things: what concerns one of them holds up none of the others. */
export class TaskQueues {
  readonly #queues = new Map<string, TaskQueue>()

  enqueue<Result>(thing: string, task: () => Promise<Result>): Promise<Result> {
    const queue = this.#queues.get(thing) ?? new TaskQueue()
    this.#queues.set(thing, queue)
    return queue.enqueue(task)
  }
}
