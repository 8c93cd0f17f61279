import { quietly } from '../../store/operation'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import { CreateEvent, UpdateEvent } from './calendarOperations'

const send =
  ({ id: submissionId, type, info: event }: SubmissionOf<'event'>) =>
  (dispatch: AppDispatch) =>
    type === 'create'
      ? dispatch(quietly(CreateEvent({ submissionId, ...event })))
      : dispatch(quietly(UpdateEvent(event)))

export const eventSender: Sender<'event'> = {
  send,
  failed: 'Your event could not be saved',
  isToldByForm: true,
}
