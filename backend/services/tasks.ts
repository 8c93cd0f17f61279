import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  type Task,
  TaskSchema,
  Tasks,
  Task_TaskType as TaskType,
} from '../../protocol/gen/halvex/app/v3/tasks_pb'
import { now } from '../../src/lib/now'
import { activeMemberships, refuse } from '../rights'
import { service } from '../service'

/** What everybody has done of the steps that a new user is led through. Nobody sees anybody else's. */
export const tasks = service(Tasks, ({ data, tables }) => {
  const done = data.messages('tasks', TaskSchema)
  const tasksOf = (uid: number) => done.all().filter((task) => task.uid === uid)

  /** Each step is done once: doing it again changes nothing. */
  function record(uid: number, taskType: TaskType, createdAt: Timestamp = timestampFromMs(now())): Task {
    const known = tasksOf(uid).find((task) => task.taskType === taskType)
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
      const membership = activeMemberships(tables, Membership_Type.GROUP).find(
        (each) => each.uid === caller.uid,
      )
      if (membership) record(caller.uid, TaskType.TEAM, membership.start)
      const time = ({ createdAt }: Task) => (createdAt ? timestampMs(createdAt) : 0)
      return { tasks: tasksOf(caller.uid).sort((one, other) => time(one) - time(other)) }
    },

    createTask({ taskType }, caller) {
      if (!taskType || !TaskType[taskType]) throw refuse('There is no such task.', Code.InvalidArgument)
      return record(caller.uid, taskType)
    },

    dismissOnboardingChecklist({ uid }, caller) {
      requireSelf(caller, uid)
      return record(caller.uid, TaskType.ONBOARDING_CHECKLIST)
    },
  }
})
