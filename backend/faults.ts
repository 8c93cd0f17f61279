import { wait } from '../src/lib/wait'
import { type HttpHandler, readJson, sendFailure, sendJson } from './http'

/** A fault that a developer asked for, to see how the app bears a slow or failing gateway. */
interface Fault {
  /** Which calls: a part of their path, such as `Squads/` or `Groups/ListGroups`. */
  readonly path: string
  readonly delay: number
  /** gRPC status that such calls end with, 14 for "unavailable"; 0 lets them through after the delay. */
  readonly status: number
  /** After so many calls everything is as usual again. */
  times: number
}

/**
 * `POST /faults {"path": "Groups/", "delay": 2000, "status": 14, "times": 3}` adds a fault, `DELETE /faults` takes
 * them all away.
 */
export function createFaults(): HttpHandler {
  let faults: Fault[] = []
  return async (request, response, url) => {
    if (url.pathname === '/faults') {
      if (request.method === 'DELETE') faults = []
      else if (request.method === 'POST') {
        const { path = '', delay = 0, status = 0, times = Infinity } = await readJson(request)
        faults.push({
          path: String(path),
          delay: Number(delay),
          status: Number(status),
          times: Number(times),
        })
      }
      sendJson(response, 200, faults)
      return true
    }
    if (!url.pathname.startsWith('/halvex.app.v3.')) return false
    const fault = faults.find(({ path, times }) => times > 0 && url.pathname.includes(path))
    if (!fault) return false
    fault.times--
    await wait(fault.delay)
    if (!fault.status) return false
    sendFailure(response, fault.status, 'The gateway was told to fail')
    return true
  }
}
