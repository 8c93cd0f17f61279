import type { DescService, MessageInitShape } from '@bufbuild/protobuf'
import { type Client, createClient, createRouterTransport } from '@connectrpc/connect'
import { type CreateGroupRequestSchema, type Group, Groups } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { Legal } from '../../protocol/gen/halvex/app/v3/legal_pb'
import { MembershipRole, Memberships } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { User_Sex, Users } from '../../protocol/gen/halvex/app/v3/users_pb'
import type { Backend } from '../backend'
import { createAccounts } from '../identity/accounts'
import { routesOf } from '../services'
import { at, when } from './days'
import { detailsOf } from './details'
import { crew, type Person, squads, strangers, teams } from './people'
import { portraitPath } from './portraits'

export const password = 'halvex-demo'
const address = (name: string) => `${name}@halvex.test`

/** The settings that the app gives each new team. */
const asFounded = { picture: '/team.svg', join: true, paceMethod: 'AerobicThreshold', timezone: 'UTC' }

/** The teams were founded before all that is told of them, and most joined on that morning, one after the other. */
const joiningOf = ({ joined = -100 }: Person, index = 0) => at(joined, 8, index)

/** Calls a service as one person. */
type Calls = <Service extends DescService>(service: Service) => Client<Service>

/** A member of the crew, as the other parts of the demo find them. */
export interface Member extends Person {
  readonly uid: number
  readonly as: Calls
}

/** The demo's people and teams, for what features add to them. */
export interface Demo {
  readonly rowing: Group
  readonly running: Group
  /** Everybody in the rowing team, the coach who founded it first. */
  readonly crew: readonly Member[]
  /** The members with a squad: athletes and captains. */
  readonly athletes: readonly Member[]
  readonly squadIds: ReadonlyMap<string, number | undefined>
  /** The member with this account: `coach`, `captain`, `athlete`, `parent` or `supporter`. */
  readonly member: (account: string) => Member
  /** The one with this full name. */
  readonly named: (name: string) => Member
  /** A text as people send it, where a name in braces is a mention. */
  readonly written: (text: string) => { readonly text: string; readonly mentions: number[] }
}

export async function createTeam(backend: Backend): Promise<Demo> {
  const { accounts, signUp } = registration(backend)
  const [founder, ...others] = crew
  if (!founder) throw new Error('The demo has nobody to begin with')
  const coach = await signUp(founder, 0)
  const create = (team: MessageInitShape<typeof CreateGroupRequestSchema>, by = coach.as) =>
    when(joiningOf(founder), () => by(Groups).createGroup({ ...asFounded, ...team }))
  const rowing = await create(teams.rowing)
  const running = await create(teams.running)
  const squadIds = new Map<string, number | undefined>()
  for (const squad of squads) {
    const { id } = await when(joiningOf(founder), () =>
      coach.as(Squads).createSquad({ groupId: rowing.id, ...squad }),
    )
    squadIds.set(squad.name, id)
  }

  /** What a newcomer and the coach set on the first morning. */
  async function settleIn({ as, uid, role, squad, runs, ...person }: Member, index: number) {
    if (role === MembershipRole.BOT) makeBot(backend, uid)
    else if (role) {
      const { membership } = await as(Memberships).searchMembership({ parentId: rowing.id, userId: uid })
      await coach
        .as(Memberships)
        .updateMembership({ id: membership?.id, role, updateMask: { paths: ['role'] } })
    }
    if (squad) {
      await as(Users).updateUser({ uid, ...detailsOf(person, index) })
      await coach.as(Memberships).createSquadMembership({ squadId: squadIds.get(squad), userId: uid })
    }
    if (runs) {
      await as(Groups).searchGroup({ teamCode: running.teamCode })
      await as(Memberships).createGroupMembership({ groupId: running.id, userId: uid })
    }
  }
  const members: Member[] = [{ ...founder, ...coach }]
  for (const [index, person] of others.entries()) {
    const member = { ...person, ...(await signUp(person, index + 1, rowing)) }
    members.push(member)
    await when(joiningOf(person, index + 1), () => settleIn(member, index))
  }

  const [swimmer, ...swimmers] = strangers
  if (swimmer) {
    const { as } = await signUp(swimmer, 50)
    const swimming = await create(teams.swimming, as)
    for (const [index, person] of swimmers.entries()) await signUp(person, 51 + index, swimming)
  }
  await signUp({ firstName: 'Robin', lastName: 'Stray', account: 'noteam' }, 60)
  await accounts.add({ email: address('new'), password, displayName: 'Nadia Okafor' })
  return { rowing, running, squadIds, ...lookUps(members) }
}

/** Creates accounts, and people with them. */
function registration(backend: Backend) {
  const accounts = createAccounts(backend)
  const transport = createRouterTransport(routesOf(backend))

  /** A service, called by one person. */
  const calls = (token: string): Calls => {
    const options = { headers: { authorization: `Bearer ${token}` } }
    return <Service extends DescService>(service: Service) => {
      const client = createClient<DescService>(service, transport) as Record<
        string,
        (...call: unknown[]) => unknown
      >
      return new Proxy(client, {
        get: (target, name: string) => (request: unknown) => target[name]?.(request, options),
      }) as Client<Service>
    }
  }

  async function signUp(person: Person, index: number, team?: Group) {
    const { firstName, lastName, account, picture, sex, position, body } = person
    const email = address(account ?? `${firstName}.${index}`.toLowerCase().replace(/[^a-z0-9.]/g, ''))
    const identity = await accounts.add({
      email,
      displayName: `${firstName} ${lastName}`.trim(),
      ...(account && { password }),
    })
    const as = calls(backend.tokens.sign({ sub: identity.uid, email }))
    const uid = await when(joiningOf(person, index), async () => {
      if (team) await as(Groups).searchGroup({ teamCode: team.teamCode })
      const user = await as(Users).createUser({
        firstName,
        lastName,
        email,
        groupId: team?.id,
        sex,
        position,
        image:
          picture === false
            ? undefined
            : portraitPath(index * 2 + (sex === User_Sex.MALE ? 1 : 0), (body?.age ?? 0) > 40),
      })
      await as(Legal).createConsent({ email, termsRevision: 1, privacyRevision: 1 })
      return user.uid ?? 0
    })
    return { as, uid }
  }
  return { accounts, signUp }
}

/** The ways in which the other parts of the demo find the crew. */
function lookUps(members: readonly Member[]) {
  const named = (name: string) => {
    const found = members.find(({ firstName, lastName }) => `${firstName} ${lastName}`.trim() === name)
    if (!found) throw new Error(`Nobody in the demo team is called ${name}`)
    return found
  }
  return {
    crew: members,
    athletes: members.filter(({ squad }) => squad),
    named,
    member(account: string) {
      const member = members.find((one) => one.account === account)
      if (!member) throw new Error(`The demo has no ${account}`)
      return member
    },
    written(text: string) {
      const mentions: number[] = []
      const sent = text.replace(/\{([^}]+)\}/g, (_, name: string) => {
        const { uid } = named(name)
        if (!mentions.includes(uid)) mentions.push(uid)
        return `\\{${mentions.indexOf(uid)}}`
      })
      return { text: sent, mentions }
    },
  }
}

/** No member may make somebody a bot; the gateway's own people do it. */
function makeBot({ tables }: Backend, uid: number) {
  for (const membership of tables.memberships.by('uid', uid))
    tables.memberships.put(membership.id ?? 0, { ...membership, role: MembershipRole.BOT })
}
