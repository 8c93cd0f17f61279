import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Task,
  TaskSchema,
  Tasks,
  Task_TaskType as TaskType,
} from '../../protocol/gen/halvex/app/v3/tasks_pb'
import { now } from '../../src/lib/now'
import { timeOf } from '../dates'
import { membershipsOf, refuse } from '../rights'
import { service } from '../service'

/** The steps through which a new user is led. Nobody sees how far anybody else is. */
export const tasks = service(Tasks, ({ tables }) => {
  const { tasks: done } = tables

  /** Each step is done once: doing it again changes nothing. */
  function record(uid: number, taskType: TaskType, createdAt: Timestamp = timestampFromMs(now())): Task {
    const known = done.by('uid', uid).find((task) => task.taskType === taskType)
    if (known) return known
    const task = create(TaskSchema, { id: done.nextId(), uid, taskType, createdAt })
    done.put(task.id ?? 0, task)
    return task
  }

  function requireSelf(caller: { readonly uid: number }, uid = caller.uid) {
    if (uid !== caller.uid) throw refuse('Everybody has a checklist of their own.')
  }

  return {
    listTasks({ uid }, caller) {
      requireSelf(caller, uid)
      const [membership] = membershipsOf(tables, caller.uid)
      if (membership) record(caller.uid, TaskType.TEAM, membership.start)
      const own = done.by('uid', caller.uid)
      return { tasks: own.toSorted((one, other) => timeOf(one.createdAt) - timeOf(other.createdAt)) }
    },

    createTask({ taskType }, caller) {
      if (!taskType) throw refuse('There is no such task.', Code.InvalidArgument)
      return record(caller.uid, taskType)
    },

    dismissOnboardingChecklist({ uid }, caller) {
      requireSelf(caller, uid)
      return record(caller.uid, TaskType.ONBOARDING_CHECKLIST)
    },
  }
})
