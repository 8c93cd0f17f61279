import { Sample } from '../../design/gallery/Sample'
import { now } from '../../lib/now'
import { HXOnboardingChecklist } from './components/HXOnboardingChecklist'
import { checklistItems, type Task, type TaskType } from './task'

const done = (...types: readonly TaskType[]): readonly Task[] =>
  types.map((taskType, id) => ({ id, uid: 1, taskType, createdAt: 0 }))
const invite = { inviteTeam: () => {} }
const all = done('addPractice', 'logWorkout', 'uploadVideo', 'completeWellness', 'inviteTeam')

export default function Checklist() {
  const common = { firstName: 'Nora', destinations: invite, onDismiss: () => {} }
  return (
    <>
      <Sample name="HXOnboardingChecklist of a new coach">
        <HXOnboardingChecklist
          {...common}
          isCoach
          createdAt={now()}
          items={checklistItems(done('addPractice'), 'coach')}
        />
      </Sample>
      <Sample name="… of an athlete who has been there for long">
        <HXOnboardingChecklist
          {...common}
          isCoach={false}
          createdAt={0}
          items={checklistItems(done('logWorkout'), 'athlete')}
        />
      </Sample>
      <Sample name="… with everything done">
        <HXOnboardingChecklist {...common} isCoach createdAt={now()} items={checklistItems(all, 'coach')} />
      </Sample>
    </>
  )
}
