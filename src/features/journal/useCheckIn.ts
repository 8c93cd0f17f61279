import { useState } from 'react'
import { useIsOpen } from '../../design/useIsOpen'
import { wait } from '../../lib/wait'
import { useAppDispatch, useAppStore, usePending } from '../../store/hooks'
import { pointsGainedToast } from '../campaign/pointsGainedToast'
import { type JournalQuestion, type QuestionChoice, questionOf } from './journal'
import { AnswerJournalQuestion, BatchCreateResponses } from './journalsOperations'
import { selectPicked } from './journalsSelectors'

/** So long the emoji of a pressed choice jumps. Then the next question comes, whether or not the choice is kept yet. */
const jumpTime = 600

/** How somebody goes through the questions of a check-in, of which one is shown at a time. */
export interface CheckIn {
  readonly index: number
  readonly turnTo: (index: number) => void
  readonly isDone: boolean
  /** While a choice is on its way, no other can be picked. */
  readonly isBusy: boolean
  readonly pick: (question: JournalQuestion, choice: QuestionChoice) => void
  readonly submit: () => void
  /** Asks from the first question on, for instance those of the next day. */
  readonly restart: () => void
}

/** `onDone` hears of the end of the check-in: by its last choice, or `submitted` with its button. */
export function useCheckIn(
  questions: readonly JournalQuestion[],
  onDone: (submitted: boolean) => void,
): CheckIn {
  const dispatch = useAppDispatch()
  const store = useAppStore()
  // By its id: the small check-in, loaded again, comes without what is done.
  const [shownId, show] = useState<number>()
  const [isDone, setDone] = useState(false)
  const isBusy = usePending(AnswerJournalQuestion, BatchCreateResponses)
  const isOpen = useIsOpen()
  const index = Math.max(
    0,
    questions.findIndex(({ id }) => id === shownId),
  )

  async function pick(question: JournalQuestion, choice: QuestionChoice) {
    const questionId = questionOf(question, choice)
    const isTakenBack = selectPicked(store.getState(), questionId) === choice.value
    let hasFailed = false
    const ended = dispatch(
      AnswerJournalQuestion({ questionId, response: isTakenBack ? undefined : choice.value }),
    ).then((result) => {
      hasFailed = !AnswerJournalQuestion.fulfilled.match(result)
      if (AnswerJournalQuestion.fulfilled.match(result) && result.payload?.points !== undefined)
        pointsGainedToast(result.payload.points)
    })
    // Of the wins several can be picked.
    if (isTakenBack || question.questionType === 'win') return
    await wait(jumpTime)
    if (hasFailed) return
    const next = questions[index + 1]
    if (next) show((now) => (now === shownId ? next.id : now))
    else setDone(true)
    await ended
    // The question is still open.
    if (hasFailed) show(question.id)
    if (!next) finish(!hasFailed, false)
  }

  async function submit() {
    setDone(true)
    const wins = questions.flatMap(({ choices }) => choices.flatMap(({ questionId }) => questionId ?? []))
    const result = await dispatch(BatchCreateResponses({ questionIds: wins }))
    finish(BatchCreateResponses.fulfilled.match(result), true)
  }

  function finish(isKept: boolean, submitted: boolean) {
    if (!isKept) setDone(false)
    else if (isOpen()) onDone(submitted)
  }

  return {
    index,
    turnTo: (place) => show(questions[place]?.id),
    isDone,
    isBusy,
    pick: (question, choice) => void pick(question, choice),
    submit: () => void submit(),
    restart() {
      show(undefined)
      setDone(false)
    },
  }
}
