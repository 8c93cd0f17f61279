import type { Failure } from '../../lib/failure'
import { HXFailedState } from './HXFailedState'
import { HXLoadingIndicator, type HXLoadingIndicatorProps } from './HXLoadingIndicator'

interface HXLoadingStateProps extends HXLoadingIndicatorProps {
  failure: Failure | undefined
  onRetry: () => void
}

/** Stands in for what is still to be loaded, or couldn't be. */
export const HXLoadingState = ({ failure, onRetry, ...indicator }: HXLoadingStateProps) =>
  failure ? (
    <HXFailedState message={failure.message} onRetry={onRetry} />
  ) : (
    <HXLoadingIndicator {...indicator} />
  )
