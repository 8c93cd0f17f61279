import { Lineup_BoatType, Lineups } from '../../protocol/gen/halvex/app/v3/lineups_pb'
import { at, when } from './days'
import type { Demo, Member } from './team'

/** Yesterday evening's plan for the next practice: an eight that is full, a four with a gap, and who stays ashore. */
export async function addLineups({ rowing, athletes, member, named }: Demo) {
  const coach = member('coach').as(Lineups)
  const groupId = rowing.id
  // Two have this name.
  const [him, her] = athletes.filter(({ firstName }) => firstName === 'Chris')

  async function boat(
    name: string,
    boatType: Lineup_BoatType | undefined,
    crew: readonly (Member | undefined)[],
  ) {
    const { id } = await coach.createLineup({ groupId, name, boatType })
    for (const [endIndex, one] of crew.entries()) {
      if (!one) continue
      await coach.moveAthleteInLineup({
        groupId,
        athleteId: one.uid,
        endLineupId: id,
        endIndex,
        isSwapping: boatType !== undefined,
      })
    }
  }

  await when(at(-1, 20, 40), async () => {
    // Starboard and port in turn, the bow first.
    const eight = ['Ann', 'Elif Demir', 'Zoë van der Berg', 'Priya Raman', 'Siobhan O’Neil', 'Ann Lee']
    await boat('Women’s Eight', Lineup_BoatType.EIGHT, [
      her,
      ...[...eight, 'Freya Lindqvist', 'Mary Jane Watts'].map(named),
    ])
    const [kwame, jonah, yuki] = ['Kwame Mensah', 'Jonah Whitfield', 'Yuki Tanaka'].map(named)
    await boat('Men’s Four', Lineup_BoatType.FOUR_SWEEP_WITH_COXSWAIN, [kwame, him, undefined, jonah, yuki])
    await boat('On the Ergs', undefined, ["Liam O'Neil", 'Noah Fischer'].map(named))
  })
}
