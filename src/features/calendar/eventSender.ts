import { quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { Sender, SubmissionOf } from '../outbox/outbox'
import { CreateEvent, GetEvent, UpdateEvent } from './calendarOperations'

/** Creates an event, or saves the change of one, which the app may have to load again first. */
const send =
  ({ id: submissionId, type, info: event }: SubmissionOf<'event'>) =>
  (dispatch: AppDispatch, getState: () => AppState) => ({
    async unwrap() {
      if (type === 'create') return dispatch(quietly(CreateEvent({ submissionId, ...event }))).unwrap()
      const { id: calendarId } = event.info
      if (!getState().calendar.calendarEntries[calendarId]) await dispatch(GetEvent({ calendarId })).unwrap()
      return dispatch(quietly(UpdateEvent(event))).unwrap()
    },
  })

export const eventSender: Sender<'event'> = {
  send,
  failed: 'Your event could not be saved',
  isToldByForm: true,
}
