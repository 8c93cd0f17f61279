import { Chat_Type, Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { at, when } from './days'
import type { Demo } from './team'

/** The demo team's chats; what is said in them comes with the messages. */
export async function addChats({ rowing, running, athletes, member }: Demo): Promise<void> {
  const coach = member('coach')
  const chats = coach.as(Chats)
  const [captain, athlete] = [member('captain').uid, member('athlete').uid]
  const squad = (name: string) => athletes.filter((one) => one.squad === name).map(({ uid }) => uid)
  const create = (days: number, users: number[], name?: string, description?: string) =>
    when(at(days, 18, 30), () =>
      chats.createChat({ type: Chat_Type.USER, groupId: rowing.id, users, name, description }),
    )

  // The teams' own chats are there from the first look at them.
  for (const { id: groupId } of [rowing, running]) await chats.listChats({ groupId })
  await when(at(-40, 9), () =>
    chats.createChat({
      type: Chat_Type.ROLE,
      groupId: rowing.id,
      name: 'Supporters',
      description: 'Rides, food and cheering',
      roles: [MembershipRole.COACH, MembershipRole.SUPPORTER, MembershipRole.BOT],
    }),
  )
  await create(-30, squad('Varsity'), 'Varsity Eight', 'Line-ups, splits and who has the cox box')
  await create(
    -12,
    [captain, athlete, ...squad('Lightweights')],
    'Regatta weekend: trailer, hotel, breakfast',
  )
  // Older chats may have no name: they are called after those in them.
  await create(-9, [athlete])
  await create(-5, [captain, athlete])
}
