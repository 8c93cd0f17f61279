import type { Listeners } from '../../store/listeners'
import { ListMemberRsvps } from '../calendar/availabilitiesOperations'
import { selectAvailabilities } from '../calendar/calendarSelectors'
import { GetNotificationSuccessful } from '../notifications/notificationsOperations'

export const eventsListeners: Listeners = (listen) => {
  // A coach marks who comes with one press: on an old RSVP it would take back the new one.
  listen({
    actionCreator: GetNotificationSuccessful,
    effect({ payload: { data } }, { dispatch, getState }) {
      if (data.runtimeType !== 'availability') return
      const { calendarId } = data
      if (selectAvailabilities(getState(), calendarId)) void dispatch(ListMemberRsvps({ calendarId }))
    },
  })
}
