/*
 * Shows views of this folder with fixed data, each in a `Sample` under a name, apart from the
 * divider at the end. The handlers passed in do nothing, so closing the page or going back has no
 * effect here. `HXPage` and `HXExpansionTile` choose their look by `useWindowSize`, not by the
 * width of their sample.
 */
import { HXButton } from '../buttons/HXButton'
import { IconButton } from '../buttons/IconButton'
import { Sample } from '../gallery/Sample'
import { MoreIcon, SearchIcon } from '../icons'
import { HXAppBar } from './HXAppBar'
import { HXBadge } from './HXBadge'
import { HXBarChart } from './HXBarChart'
import { HXDivider } from './HXDivider'
import { HXEmptyState } from './HXEmptyState'
import { HXExpansionTile } from './HXExpansionTile'
import { HXLoadingIndicator } from './HXLoadingIndicator'
import { HXPage } from './HXPage'

export default function Views() {
  // `Icon` is a component, not an element, and needs its capital letter: JSX takes lower-case tags
  // for HTML elements.
  const icon = (label: string, Icon: typeof MoreIcon) => (
    <IconButton aria-label={label}>
      <Icon />
    </IconButton>
  )
  // The bar chart is drawn twice, with ten counts and with none. The length of the list is the
  // React key, so another list needs a length of its own, and it also picks the scale: 10 in steps
  // of 2 for the full list, 5 in steps of 1 for the empty one, which alone gets the overlay.
  // Labels count from 1: the 8 at index 6 is the bar labelled 7.
  return (
    <>
      <Sample name="App bar" width={480}>
        <div style={{ width: '100%' }}>
          <HXAppBar
            title="Lakeside Rowing Club"
            onBack={() => {}}
            actions={
              <>
                {icon('Search', SearchIcon)}
                {icon('More', MoreIcon)}
              </>
            }
          />
        </div>
      </Sample>
      <Sample name="Page with a form">
        <div style={{ width: '100%', height: 420 }}>
          <HXPage
            title="Create Event"
            onClose={() => {}}
            footer={<HXButton type="primary" label="Create" onPressed={() => {}} />}
          >
            The fields of the event stand here.
          </HXPage>
        </div>
      </Sample>
      <Sample name="Section" width={360}>
        <HXExpansionTile title="Personal Information" initiallyExpanded>
          Name, birthday and positions
        </HXExpansionTile>
      </Sample>
      <Sample name="Small ones">
        <HXBadge>+120 this week</HXBadge>
        <HXLoadingIndicator />
        <HXEmptyState message="No upcoming events" />
      </Sample>
      <Sample name="Bars" width={480}>
        <div style={{ width: '100%' }}>
          {[[0, 1, 0, 2, 3, 6, 8, 4, 1, 0], []].map((counts) => (
            <HXBarChart
              key={counts.length}
              bars={counts.map((value, index) => ({ label: `${index + 1}`, value, tooltip: `${value}` }))}
              maxY={counts.length > 0 ? 10 : 5}
              interval={counts.length > 0 ? 2 : 1}
              leftAxisName="# of Athletes"
              bottomAxisName="Effort Rating (out of 10)"
              overlay={counts.length === 0 && 'No effort data available'}
            />
          ))}
        </div>
      </Sample>
      <HXDivider indent={16} endIndent={12} />
    </>
  )
}
