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

/** Runs a few tasks at once, and the others after them in the order they came. */
export class FewAtOnce {
  readonly #waiting: (() => void)[] = []
  #free: number

  constructor(places: number) {
    this.#free = places
  }

  async run(task: () => unknown): Promise<void> {
    if (this.#free > 0) this.#free--
    else await new Promise<void>((start) => this.#waiting.push(start))
    try {
      await task()
    } finally {
      const next = this.#waiting.shift()
      if (next) next()
      else this.#free++
    }
  }
}
