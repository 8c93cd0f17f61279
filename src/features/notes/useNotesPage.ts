import { useEffect, useState } from 'react'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type NotesOwner, notesPerPage, pageCount } from './note'
import { ListNotes } from './notesOperations'
import { selectNotes, selectNotesList } from './notesSelectors'

/** The notes of the page that is open, and the ways to the others. Loads them as they are needed. */
export function useNotesPage(owner: NotesOwner) {
  const dispatch = useAppDispatch()
  const list = useAppSelector((state) => selectNotesList(state, owner))
  const notes = useAppSelector((state) => selectNotes(state, owner))
  const [first, next] = [ListNotes.pendingId(owner), ListNotes.pendingId({ ...owner, more: true })]
  const isPending = usePending(first, next)
  const [wanted, setPage] = useState(0)
  const totalPages = list ? pageCount(list) : 1
  // The last one may have gone with its only note.
  const page = Math.min(wanted, totalPages - 1)

  // The newest stand on the first page; whoever reads an older one stays there.
  const newest = useLoaded(ListNotes, page === 0 && owner)
  const loadMore = () => void dispatch(ListNotes({ ...owner, more: true }))
  const failure = useFailure(first, next)

  const isIncomplete =
    list !== undefined &&
    list.nextPageToken !== '' &&
    notes.length < Math.min((page + 1) * notesPerPage, list.totalCount)
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for what is missing, not again after a failure
  useEffect(() => {
    if (isIncomplete && !isPending) loadMore()
  }, [isIncomplete, page, notes.length])

  return {
    notes: notes.slice(page * notesPerPage, (page + 1) * notesPerPage),
    page,
    totalPages,
    isLoading: isPending || (!list && !failure),
    failure,
    reload: list ? loadMore : newest.reload,
    setPage,
  }
}
