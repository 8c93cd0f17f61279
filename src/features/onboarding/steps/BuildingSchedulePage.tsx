import { CalendarFilledIcon } from '../../../design/icons'
import { AssistantLoadingScreen } from '../../auth/components/AssistantLoadingScreen'

export const BuildingSchedulePage = () => (
  <AssistantLoadingScreen
    title="Creating Your Schedule"
    subtitle="Working on your calendar—sit tight!"
    icon={CalendarFilledIcon}
  />
)
