import { useEffect, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { markDraftSaved, useDraft } from '../../core/storage/drafts.ts'
import type { AttendanceStatus } from '../../data/attendance/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendance/attendanceSlots.ts'
import { LeaveWarning } from '../../shell/form/LeaveWarning.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { moveFocusInGrid } from '../../shell/kit/panels/moveFocus.ts'
import { SearchResult } from '../../shell/search/SearchResult.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { MarksFoot } from '../MarksFoot.tsx'
import { RefusedMarks } from '../RefusedMarks.tsx'
import { AttendanceRosterRow } from './AttendanceRosterRow.tsx'
import { AttendanceSummaryLine } from './AttendanceSummaryLine.tsx'
import { matchesRosterSearch, summarizeAttendanceMarks, toggled } from './marks.ts'
import { SubmitQuestion } from './SubmitQuestion.tsx'
import { type AttendanceSheet, changedMarks, type Marks, type RosterItem, withMarks } from './sheets.ts'
import { forgetWaiting, type RegisterPlace, useRegisterWrite } from './useRegisterWrite.ts'

interface RegisterSheetProps {
  sheet: AttendanceSheet
  scope: string
  search: string
  canMark: boolean
  place: RegisterPlace
  slot: AttendanceRegisterSlot | undefined
}

const NO_MARKS: Marks = {}

/** Key prefix of the section's unsaved marks on one day. Each slot adds its own code. */
export const draftOfSection = (sectionId: Uuid, date: DateKey) => `attendance ${sectionId} ${date}`

export function RegisterSheet({ sheet, scope, search, canMark, place, slot }: RegisterSheetProps) {
  const { register, isWaiting } = sheet
  const draft = `${draftOfSection(place.section.id, place.date)} ${sheet.slot.slotCode}`
  const [typed, setTyped] = useDraft(draft, NO_MARKS)
  const { busy, save } = useRegisterWrite({ scope, sheet, place, slot })
  const { guardWriteAction } = useWriteGuard()
  const toast = useToast()
  const [isAsking, setIsAsking] = useState(false)
  const isFinal = register?.status === 'submitted'
  const items = isFinal ? sheet.items : withMarks(sheet.items, typed)
  const refused = isFinal ? { ...sheet.refused, ...changedMarks(sheet.items, typed) } : sheet.refused
  const shown = items.filter(({ name, roll }) => matchesRosterSearch(search, name, roll))
  const isRefused = Object.keys(refused).length > 0
  const summary = summarizeAttendanceMarks(items)
  const { total, absent, unmarked } = summary
  const isOpen = canMark && !isFinal

  // Marks that were submitted from elsewhere would otherwise be reported as not saved.
  const isSettled = isFinal && typed !== NO_MARKS && Object.keys(changedMarks(sheet.items, typed)).length === 0
  useEffect(() => {
    if (isSettled) setTyped(() => NO_MARKS)
  }, [isSettled, setTyped])

  const mark = (marked: readonly RosterItem[], statusOf: (item: RosterItem) => AttendanceStatus) =>
    guardWriteAction(() => {
      const marks = Object.fromEntries(marked.map((item) => [item.id, statusOf(item)]))
      setTyped((before) => changedMarks(sheet.items, { ...before, ...marks }))
    })

  const forgetTyped = () => setTyped(() => NO_MARKS)

  const clear = () =>
    guardWriteAction(() => {
      mark(items, () => 'present')
      toast('Cleared — all students marked present', 'success')
    })

  async function send(submits: boolean) {
    setIsAsking(false)
    if (await save(items, submits, () => markDraftSaved(draft))) forgetTyped()
  }

  function submit() {
    if (unmarked > 0) return toast(`Mark all students before submitting (${unmarked} unmarked)`, 'error')
    setIsAsking(true)
  }

  function discard() {
    forgetWaiting(place, sheet)
    forgetTyped()
  }

  return (
    <Card className={register || isWaiting ? 'tv-register-card' : 'tv-register-card tv-register-card--new'}>
      <CardHeader
        title={`${scope} · ${sheet.slot.slotLabel}`}
        hint={<AttendanceSummaryLine summary={summary} />}
        action={stateBadge(sheet)}
      />
      {isOpen && total > 0 && (
        <div className="tv-page-toolbar">
          <Button type="button" variant="outline" disabled={busy} onClick={() => mark(items, () => 'present')}>
            All present
          </Button>
          <Button type="button" variant="danger" disabled={busy} onClick={() => mark(items, () => 'absent')}>
            All absent
          </Button>
          <Button type="button" variant="ghost" disabled={busy} onClick={clear}>
            Clear
          </Button>
        </div>
      )}
      {isFinal && <p className="tv-page-toolbar tv-text-small tv-muted">Submitted marks are final.</p>}
      <SearchResult items={shown} />
      {total === 0 && (
        <EmptyState title="No enrollments" hint="Enroll students in this section before marking attendance." />
      )}
      {total > 0 && shown.length === 0 && <EmptyState title="No students match your filters." />}
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- keys walk through the buttons inside */}
      <div role="group" aria-label="Students" className="tv-register-rows" onKeyDown={moveFocusInGrid}>
        {shown.map((item) => (
          <AttendanceRosterRow
            key={item.id}
            item={item}
            disabled={!isOpen || busy}
            onToggle={(one) => mark([one], ({ status }) => toggled(status))}
          />
        ))}
      </div>
      <MarksFoot
        date={place.date}
        absent={absent}
        submitLabel="Submit attendance"
        isOpen={isOpen && total > 0}
        isWaiting={isWaiting && !isRefused}
        busy={busy}
        onSave={() => void send(false)}
        onSubmit={submit}
      >
        {isRefused && <RefusedMarks items={sheet.items} refused={refused} isFinal={isFinal} onDiscard={discard} />}
      </MarksFoot>
      {typed !== NO_MARKS && <LeaveWarning isKept isSending={busy} onLeave={forgetTyped} />}
      {isAsking && (
        <SubmitQuestion
          scope={scope}
          date={place.date}
          sheet={sheet}
          items={items}
          onConfirm={() => void send(true)}
          onClose={() => setIsAsking(false)}
        />
      )}
    </Card>
  )
}

function stateBadge({ register, isWaiting }: AttendanceSheet) {
  if (isWaiting) return <Badge tone="warning">Not sent</Badge>
  if (!register) return <Badge>Not taken</Badge>
  return register.status === 'submitted' ? <Badge tone="success">Submitted</Badge> : <Badge tone="warning">Draft</Badge>
}
