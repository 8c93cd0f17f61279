import { HXButton } from '../../../design/buttons/HXButton'
import { showErrorDialog } from '../../../design/dialogs/dialogs'
import { Form } from '../../../design/fields/Form'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { useFirstFocus } from '../../../design/fields/useFirstFocus'
import { StepFrame } from '../../../design/views/StepFrame'
import { toFailure } from '../../../store/failures'
import { useAppDispatch, useAppSelector, useAppStore, usePending } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { UpdateRegistrationInfo } from '../../auth/authOperations'
import { SearchGroup } from '../../groups/groupsOperations'
import type { StepProps } from '../flow'

const codeError = (text: string | undefined) => (text?.trim() ? undefined : 'Team code cannot be empty')

/** Finds the team that somebody has the code of. */
export function JoinGroupSection({ onNext, onBack }: StepProps) {
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const teamCode = useAppSelector(({ auth }) => auth.info.teamCode)
  const isSearching = usePending(SearchGroup)
  const field = useFirstFocus()

  async function search() {
    if (!teamCode) return
    try {
      const { group } = await dispatch(quietly(SearchGroup({ teamCode: teamCode.trim() }))).unwrap()
      if (getState().groups.activeUserGroups.includes(group.id)) {
        void showErrorDialog('Error', 'You are already a member of this team')
        return
      }
      dispatch(UpdateRegistrationInfo({ teamCode: group.teamCode }))
      onNext()
    } catch (error) {
      const { code, message } = toFailure(error)
      if (code === 'notFound') void showErrorDialog('Invalid code', 'Team not found')
      else if (code !== 'canceled') void showErrorDialog('Error', message)
    }
  }

  return (
    <Form onSubmit={search} isLoading={isSearching}>
      <StepFrame
        title="Join your team 🏆"
        subtitle="Halvex is built for teams. The team code links your account to your team’s space."
        onBack={onBack}
        bottom={
          <HXButton
            type="secondary"
            label="Join Team"
            submits
            isLoading={isSearching}
            isEnabled={teamCode !== undefined}
          />
        }
      >
        <HXTextFieldTitled
          ref={field}
          title="Team code"
          hint="Enter your team code"
          autoCapitalize="none"
          autoCorrect="off"
          autoComplete="off"
          enterKeyHint="done"
          validator={codeError}
          value={teamCode ?? ''}
          onChanged={(text) => dispatch(UpdateRegistrationInfo({ teamCode: text }))}
        />
      </StepFrame>
    </Form>
  )
}
