/*
 * Gallery page that renders the avatar components in the states that change how they look: with a
 * picture, a broken picture or no name, at several sizes, with badges, in groups and in lists. The
 * sample data below is shared by the samples, and slices of `people` pick the cases of the
 * overlapping row.
 */
import { Sample } from '../gallery/Sample'
import logo from '../pictures/appIcon.svg'
import { OverlappingPictures } from './OverlappingPictures'
import { ProfileButton } from './ProfileButton'
import { ProfilePicture } from './ProfilePicture'
import { UserTile } from './UserTile'

/**
 * Without a handler a teammate's tile is a plain `div`, so the samples pass this one to get the
 * pressable form.
 */
const nothing = () => {}
/**
 * These serve as React keys too, so they must stay distinct. The lower-case "kim" gets another
 * colour than "Kim" would.
 */
const names = ['Anna Lee', 'Ben Ford', 'Chloe Diaz', 'Dana Ellis', 'Emil Öst', 'Finn Gray', 'Hana Ito', 'kim']
/**
 * 103 people leave 100 after the three that are shown, which gives "+100" and the counter's style
 * for hundreds; the slice of 10 gives "+7". Names repeat after eight, so id 8 is Anna Lee again,
 * but the ids used as keys stay unique.
 */
const people = Array.from({ length: 103 }, (_, id) => ({ id, name: names[id % names.length] ?? '' }))
/**
 * The second team has no picture, so its initials "HJ" show beside a loaded logo.
 */
const teams = [
  { id: 1, name: 'Lakeside Rowing', imageUrl: logo },
  { id: 2, name: 'Harbour Juniors' },
]

export default function Avatars() {
  return (
    <>
      <Sample name="Initials on the first letter's colour">
        {names.map((name) => (
          <ProfilePicture key={name} name={name} />
        ))}
      </Sample>
      <Sample name="Picture, picture that fails to load, no name, a team">
        <ProfilePicture name="Lakeside" imageUrl={logo} radius={32} />
        <ProfilePicture name="Anna Lee" imageUrl="data:image/png,gone" radius={32} />
        <ProfilePicture name="" radius={32} />
        <ProfilePicture name="Harbour Juniors" radius={32} isCircle={false} />
      </Sample>
      <Sample name="Coaches">
        {[20, 32, 60].map((radius) => (
          <ProfilePicture key={radius} name="Sam Hill" radius={radius} showCoachBanner />
        ))}
      </Sample>
      <Sample name="RSVPs to an event">
        <ProfilePicture name="Anna Lee" availability="available" />
        <ProfilePicture name="Ben Ford" availability="unavailable" />
        <ProfilePicture name="Chloe Diaz" radius={32} availability="toBeDetermined" />
      </Sample>
      <Sample name="Several" width={360}>
        <OverlappingPictures users={people.slice(0, 1)} currentUser="Anna Lee" />
        <OverlappingPictures users={people.slice(0, 3)} currentUser="Anna Lee" />
        <OverlappingPictures users={people.slice(0, 10)} />
        <OverlappingPictures users={people} />
        <OverlappingPictures groups={teams} />
      </Sample>
      <Sample name="In lists: teammate, from another team, unknown" width={360}>
        <UserTile user={{ name: 'Anna Lee' }} onTap={nothing} />
        <UserTile
          user={{ name: 'Bartholomew Featherstonehaugh-Cholmondeley' }}
          isTeammate={false}
          onTap={nothing}
        />
        <UserTile onTap={nothing} />
      </Sample>
      <Sample name="Button to one's own profile">
        <ProfileButton name="Anna Lee" onTap={nothing} />
      </Sample>
    </>
  )
}
