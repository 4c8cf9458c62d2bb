/*
 * Lets the user mark, save, submit and reopen the teacher attendance of one day. Marks typed here
 * live in a draft for that institute and day; `useStaffDay` takes them in and returns the rows,
 * which carry both the current and the saved status. The counts, the check for unmarked teachers
 * and the writes use all rows, while the search narrows only the displayed list. The draft is
 * emptied after a successful write. Once a day is submitted it is read-only here until it is
 * reopened, and typed marks that were refused are listed in the foot.
 */
import { useCallback, useEffect, useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { type DateKey, formatDayLabel } from '../../core/format/dates.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { wordLabel } from '../../core/format/words.ts'
import { markDraftSaved, useDraft } from '../../core/storage/drafts.ts'
import type { StaffDayStatus } from '../../data/attendance/staffAttendance.ts'
import { countStaffMarks } from '../../data/attendance/staffAttendanceSummaries.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { blockPressesBriefly } from '../../shell/kit/lists/useMovedRows.ts'
import { ConfirmDialog } from '../../shell/kit/panels/ConfirmDialog.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { MarksFoot } from '../MarksFoot.tsx'
import { RefusedMarks } from '../RefusedMarks.tsx'
import { refusedMarks, type StaffDayRow, type TypedMarks } from './dayMarks.ts'
import { isStaffAttendanceEditable } from './editWindow.ts'
import { StaffMarkList } from './StaffMarkList.tsx'
import { SubmittedStrip } from './SubmittedStrip.tsx'
import { STAFF_ATTENDANCE_TEXTS, staffCountsText } from './staffStatus.tsx'
import { useStaffDay } from './useStaffDay.ts'
import { useStaffDayWrites } from './useStaffDayWrites.ts'

/**
 * This one object stands for "nothing typed" and is compared by identity, both for the leave
 * warning and for clearing a settled draft. Code that forgets the marks therefore puts this same
 * object back instead of a new empty one.
 */
const NO_MARKS: TypedMarks = {}

/**
 * Institute and date are both part of the key, so marks typed for one day do not show up on
 * another day or in another institute.
 */
export const draftOfStaffDay = (instituteId: Uuid | null, date: DateKey) => `staff-attendance ${instituteId} ${date}`

interface StaffDayRegisterProps {
  instituteId: Uuid | null
  date: DateKey
  search: string
}

export function StaffDayRegister({ instituteId, date, search }: StaffDayRegisterProps) {
  const draft = draftOfStaffDay(instituteId, date)
  const [typed, setTyped] = useDraft(draft, NO_MARKS)
  const { list, day, isWaiting } = useStaffDay(instituteId, date, typed)
  const { busy, save, reopen } = useStaffDayWrites()
  const { guardWriteAction } = useWriteGuard()
  const toast = useToast()
  const [isAsking, setIsAsking] = useState(false)
  const rows = list.items
  const counts = countStaffMarks(rows)
  // Only the displayed list uses this result. A teacher hidden by the search is still counted,
  // saved and set by "All present".
  const shown = useMemo(() => {
    const isFound = searchFor(search)
    return rows.filter(({ teacherName }) => isFound([teacherName]))
  }, [rows, search])
  const isSubmitted = day?.dayStatus === 'submitted'
  // Typed marks can be refused only on a submitted day; on an open day they are simply not sent
  // yet.
  const refused = isSubmitted ? refusedMarks(rows, typed) : {}
  // Requires a ready list, so marks can be neither changed nor sent while the rows are loading or
  // have failed to load.
  const isOpen = instituteId !== null && list.status === 'ready' && !isSubmitted
  // Marks that were submitted from elsewhere would otherwise be reported as not saved.
  const isSettled = isSubmitted && typed !== NO_MARKS && Object.keys(refused).length === 0
  // Drops a draft that has nothing left to report. Clearing it makes `isSettled` false again, so
  // the effect does not repeat itself.
  useEffect(() => {
    if (isSettled) setTyped(() => NO_MARKS)
  }, [isSettled, setTyped])
  // A submitted day can be reopened only while `isStaffAttendanceEditable` accepts its submit
  // time; after that the button is gone.
  const mayReopen = instituteId !== null && isSubmitted && isStaffAttendanceEditable(day.submittedAt)

  const mark = useCallback(
    (marked: readonly StaffDayRow[], status: StaffDayStatus) =>
      guardWriteAction(() =>
        setTyped((before) => {
          // Works on a copy, so the earlier state stays unchanged. Picking the saved status is no
          // change and removes the entry. With 'present' saved, picking 'absent' stores 'absent'
          // with `previous` 'present', and picking 'present' again deletes that entry. `previous`
          // records which saved status the user was looking at.
          const next = new Map(Object.entries(before))
          for (const { teacherId, savedStatus } of marked) {
            if (status === savedStatus) next.delete(teacherId)
            else next.set(teacherId, { status, previous: savedStatus })
          }
          return Object.fromEntries(next)
        }),
      ),
    [guardWriteAction, setTyped],
  )
  const markOne = useCallback((row: StaffDayRow, status: StaffDayStatus) => mark([row], status), [mark])

  // The toast sits inside the guarded action, so it appears only if that action runs.
  const markAllPresent = () =>
    guardWriteAction(() => {
      // Takes all rows and not just those found by the search. Teachers marked absent or half-day
      // are set to present too; only those on leave keep their status.
      mark(
        rows.filter(({ status }) => status !== 'leave'),
        'present',
      )
      toast('Marked everyone present (leave unchanged)', 'success')
    })

  const forgetTyped = () => setTyped(() => NO_MARKS)

  // Saves the day, and also submits it if `submits` is true. The confirmation is closed before the
  // request starts. The typed marks are forgotten only if `save` reports success, so after a
  // failure they are still there for another try. All rows are passed, including those hidden by
  // the search.
  async function send(submits: boolean) {
    setIsAsking(false)
    if (!instituteId) return
    if (await save({ instituteId, date }, rows, submits, () => markDraftSaved(draft))) forgetTyped()
  }

  // Runs `go` only when no teacher is unmarked. With 3 unmarked, saving shows "Select status for
  // all teachers (3 unmarked)" and sends nothing, and submitting does not even open the
  // confirmation. Teachers hidden by the search count as well, which is why the message gives the
  // number.
  function ifAllMarked(refusal: string, go: () => unknown) {
    if (counts.unmarked > 0) toast(`${refusal} (${counts.unmarked} unmarked)`, 'error')
    else go()
  }

  return (
    <>
      <CardHeader
        title={
          <span className="tv-row">
            {formatDayLabel(date)}
            {day && (
              <Badge tone={isSubmitted ? 'success' : 'warning'}>
                {isWaiting ? 'Not sent' : wordLabel(day.dayStatus)}
              </Badge>
            )}
          </span>
        }
        hint={day ? hintOf(counts, isSubmitted) : 'Teacher attendance'}
        action={
          <>
            {(isOpen || (instituteId && list.status === 'loading')) && (
              // Appears in place of "Edit attendance", so it ignores the second click of a double click.
              <Button
                ref={blockPressesBriefly}
                type="button"
                variant="outline"
                disabled={!isOpen || busy}
                onClick={markAllPresent}
              >
                All present
              </Button>
            )}
            {mayReopen && (
              <Button
                type="button"
                variant="primary"
                loading={busy}
                onClick={() => void reopen({ instituteId, date }, day.submittedAt)}
              >
                Edit attendance
              </Button>
            )}
          </>
        }
      />
      {isSubmitted && <SubmittedStrip day={{ ...day, ...counts }} />}
      <ListPanel
        list={{
          ...list,
          items: shown,
          countText: undefined,
          status: list.status === 'ready' && shown.length === 0 ? 'empty' : list.status,
        }}
        things="teacher attendance"
        texts={STAFF_ATTENDANCE_TEXTS}
        empty={{ title: 'No teachers found for this institute.' }}
      >
        {(found) => <StaffMarkList rows={found} onMark={isOpen && !busy ? markOne : undefined} />}
      </ListPanel>
      <MarksFoot
        date={date}
        absent={counts.absent}
        submitLabel="Submit day"
        isOpen={isOpen}
        isWaiting={isWaiting}
        busy={busy}
        onSave={() => ifAllMarked('Select status for all teachers', () => void send(false))}
        onSubmit={() => ifAllMarked('Mark all teachers before submitting', () => setIsAsking(true))}
      >
        {Object.keys(refused).length > 0 && (
          <RefusedMarks
            items={rows.map(({ teacherId, teacherName }) => ({ id: teacherId, name: teacherName }))}
            refused={refused}
            isFinal
            onDiscard={forgetTyped}
          />
        )}
      </MarksFoot>
      {typed !== NO_MARKS && <LeaveWarning isKept isSending={busy} onLeave={forgetTyped} />}
      {isAsking && (
        <ConfirmDialog
          title="Submit this day’s attendance?"
          subtitle={`${formatDayLabel(date)} · ${staffCountsText(counts)}`}
          confirmLabel="Submit"
          onConfirm={() => void send(true)}
          onClose={() => setIsAsking(false)}
        >
          After submit you can edit for 20 hours. After that the day is locked permanently.
        </ConfirmDialog>
      )}
    </>
  )
}

function hintOf(counts: ReturnType<typeof countStaffMarks>, isSubmitted: boolean) {
  const parts = [counted(counts.total, 'teacher')]
  // On a submitted day, `SubmittedStrip` shows the counts.
  if (!isSubmitted) parts.push(staffCountsText(counts))
  // Left out at zero, so a fully marked submitted day shows just the number of teachers, while an
  // open day with 2 unmarked ends in "2 unmarked".
  if (counts.unmarked > 0) parts.push(`${counts.unmarked} unmarked`)
  return parts.join(' · ')
}
