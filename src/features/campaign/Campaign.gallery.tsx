import { Sample } from '../../design/gallery/Sample'
import { addDays } from '../../lib/dates'
import { now } from '../../lib/now'
import { CampaignProgressBar } from './components/CampaignProgressBar'
import { CarouselStandings, type Standing } from './components/CarouselStandings'

const names = ['Maren Holt', 'Yuki Tanaka', 'Bartholomew Featherstonehaugh-Álvarez', 'José', 'Zoë', 'Ann Lee']
const standings: readonly Standing[] = names.map((name, index) => ({
  id: index,
  rank: index + 1,
  name,
  points: 12_345.6 / (index + 1),
  isOwn: name === 'Ann Lee',
}))
const campaign = {
  id: 1,
  name: 'River Race',
  rules: { checkInPoints: 10, likePoints: 1, commentPoints: 2 },
  image: '',
  websiteUrl: '',
  emoji: '',
  start: addDays(now(), -20),
  end: addDays(now(), 50),
}

const shared = {
  title: 'Leaderboard',
  emptyText: 'Earn points to climb the leaderboard!',
  onTap: () => {},
  onRetry: () => {},
}

export default function Campaigns() {
  return (
    <>
      <Sample name="Standings">
        <CarouselStandings {...shared} standings={standings} hasFailed={false} />
      </Sample>
      <Sample name="Standings that load">
        <CarouselStandings {...shared} standings={undefined} hasFailed={false} />
      </Sample>
      <Sample name="Standings that couldn’t be loaded">
        <CarouselStandings {...shared} standings={undefined} hasFailed />
      </Sample>
      <Sample name="No standings yet">
        <CarouselStandings {...shared} standings={[]} hasFailed={false} />
      </Sample>
      <Sample name="Progress of a campaign">
        <CampaignProgressBar campaign={campaign} />
      </Sample>
    </>
  )
}
