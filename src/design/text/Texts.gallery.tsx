import { Sample } from '../gallery/Sample'
import { Markdown } from './Markdown'
import { RichText } from './RichText'

const written = `Boats leave at 5:45. *Nobody* waits!

Route: https://maps.example.com/river?from=boathouse&to=bridge, weather on wetter.example.com.
Questions? coach@example.com 🚣‍♀️`

const explained = `**Athletes** log their own training.

1. **Captain** - also plans events
2. **Coach** - also sees everybody's data

[How roles work](https://halvex.app/roles)`

export default function Texts() {
  return (
    <>
      <Sample name="What people write: links, and everything else as it stands" width={400}>
        <p>
          <RichText text={written} />
        </p>
      </Sample>
      <Sample name="The app's own explanations" width={400}>
        <Markdown text={explained} />
      </Sample>
    </>
  )
}
