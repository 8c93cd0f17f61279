import { type ReactNode, useState } from 'react'
import { Sample } from '../../../design/gallery/Sample'
import { HXCommentMessageField } from './HXCommentMessageField'
import { Mentions } from './Mentions'
import { MentionsText } from './MentionsText'
import { NotesField } from './NotesField'
import { type MentionsController, useMentionsController } from './useMentionsController'

const nothing = () => {}
const users = [
  { id: 1, name: 'Anna Lee' },
  { id: 2, name: 'Anna Lee Brook', isCoach: true },
  { id: 3, name: 'Ben Ford' },
  { id: 4, name: 'Émile Öst' },
  { id: 5, name: 'Јована Илић' },
]
const nameOf = (id: number) => users.find((user) => user.id === id)?.name
const draft = { text: 'Great row, \\{0}! 🚣‍♀️ See you at 5:45?', mentions: [1] }

function WithMentions({
  text = '',
  children,
}: {
  text?: string
  children: (c: MentionsController) => ReactNode
}) {
  const controller = useMentionsController({ users, existing: text ? { ...draft, text } : undefined })
  return (
    <div style={{ width: '100%' }}>
      <Mentions controller={controller}>
        <div style={{ border: '1px solid var(--hx-color-border)', borderRadius: 30, background: '#fff' }}>
          {children(controller)}
        </div>
      </Mentions>
    </div>
  )
}

function Chat() {
  const [sent, setSent] = useState<string[]>([])
  const [replyTo, setReplyTo] = useState<string | undefined>('Anna')
  return (
    <WithMentions>
      {(controller) => (
        <>
          {sent.map((text) => (
            <p key={text}>{text}</p>
          ))}
          <HXCommentMessageField
            controller={controller}
            isChat
            hint="Write a message..."
            maxLines={5}
            replyTo={replyTo}
            onCancelReply={() => setReplyTo(undefined)}
            onSubmit={() => {
              setSent([...sent, JSON.stringify(controller.encode())])
              controller.clear()
            }}
          />
        </>
      )}
    </WithMentions>
  )
}

export default function Comments() {
  const notes = useMentionsController({ users, existing: draft })
  return (
    <>
      <Sample name="A message that replies to somebody" width={480}>
        <Chat />
      </Sample>
      <Sample name="A comment" width={480}>
        <WithMentions>
          {(controller) => (
            <HXCommentMessageField
              controller={controller}
              hint="Add a comment for Ben..."
              maxLength={1023}
              onPhoto={nothing}
              onGif={nothing}
              onSubmit={nothing}
            />
          )}
        </WithMentions>
      </Sample>
      <Sample name="A comment that is changed" width={480}>
        <WithMentions text={draft.text}>
          {(controller) => (
            <HXCommentMessageField
              controller={controller}
              hint="Add a comment..."
              isEditing
              onSubmit={nothing}
            />
          )}
        </WithMentions>
      </Sample>
      <Sample name="Notes" width={480}>
        <NotesField
          controller={notes}
          minLines={3}
          maxLines={10}
          hint="What's the plan? Share more details with your team."
        />
      </Sample>
      <Sample name="As it is read" width={480}>
        <p>
          <MentionsText
            text={'\\{0} and \\{1}: the route is on maps.example.com *tonight*'}
            mentions={[1, 3]}
            nameOf={nameOf}
            isTeammate={(id) => id === 1}
            onMentionTap={nothing}
          />
        </p>
      </Sample>
    </>
  )
}
