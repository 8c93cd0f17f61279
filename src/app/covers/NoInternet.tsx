import { HXButton } from '../../design/buttons/HXButton'
import { useAppServices } from '../../store/hooks'
import { NoticePage } from './NoticePage'

export function NoInternet() {
  const { connectivity } = useAppServices()
  return (
    <NoticePage title="No Internet!" text="Please check your network connection">
      <HXButton type="secondary" label="Try Again" onPressed={connectivity.check} />
    </NoticePage>
  )
}
