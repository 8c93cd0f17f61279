import { Lineup_BoatType, Lineups } from '../../protocol/gen/halvex/app/v3/lineups_pb'
import { at, when } from './days'
import type { Demo, Member } from './team'

/** Yesterday evening's plan for the next practice: an eight that is full, a four with a gap, and who stays ashore. */
export async function addLineups({ rowing, athletes, member }: Demo) {
  const coach = member('coach').as(Lineups)
  const groupId = rowing.id
  const inSquad = (name: string) => athletes.filter(({ squad }) => squad === name)
  const isCoxswain = ({ position }: Member) => position === 'Cox'
  const coxswain = athletes.find(isCoxswain)
  const rowers = [...inSquad('Varsity'), ...inSquad('Lightweights')].filter((one) => !isCoxswain(one))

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
    await boat('Varsity', Lineup_BoatType.EIGHT, [...rowers.slice(0, 8), coxswain])
    await boat('Sculls', Lineup_BoatType.FOUR_SCULL, [rowers[8], rowers[9], undefined, rowers[10]])
    await boat('On the Ergs', undefined, inSquad('Masters'))
  })
}
