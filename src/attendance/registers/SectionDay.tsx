import { CloudAlert } from 'lucide-react'
import { useState } from 'react'
import { isOpenToRole } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { useDrafts } from '../../core/storage/drafts.ts'
import { useAttendanceDaySlotsQuery } from '../../data/attendance/attendanceDay.ts'
import { attendanceOwnerLabel } from '../../data/attendance/attendanceWords.ts'
import {
  useMovedStudentsQuery,
  useSectionRegistersQuery,
  useSectionRosterQuery,
} from '../../data/attendance/sectionAttendance.ts'
import type { ClassDto, SectionDto } from '../../data/classes/classes.ts'
import { studentsOnLeave, useApprovedStudentLeaveQuery } from '../../data/leave.ts'
import { useSectionProfilesQuery } from '../../data/people/students.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useOfflineSnapshot } from '../../shell/offline/OfflineSyncProvider.tsx'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import { draftOfSection, RegisterSheet } from './RegisterSheet.tsx'
import { attendanceSheets, movedStudents, useWaitingRegisters } from './sheets.ts'

interface SectionDayProps {
  instituteId: Uuid
  level: ClassDto
  section: SectionDto
  /** "Class 10 · Sec A" */
  scope: string
  date: DateKey
  search: string
  /** False if the user may view this section's registers but not mark them. */
  isOwn: boolean
}

/** The section's registers of one day, both existing ones and those still to be taken. */
export function SectionDay({ instituteId, level, section, scope, date, search, isOwn }: SectionDayProps) {
  const { isReadOnly } = useWriteGuard()
  const { phase } = useOfflineSnapshot('admin')
  const waiting = useWaitingRegisters()
  const registersQuery = useSectionRegistersQuery(instituteId, section.id, date)
  const registers = useListRows(registersQuery)
  const roster = useListRows(useSectionRosterQuery(instituteId, section.id))
  const day = useAttendanceDaySlotsQuery(instituteId, level, section, date)
  const profiles = useSectionProfilesQuery(instituteId, level, section)
  const moved = useMovedStudentsQuery(instituteId, movedStudents(registers.items, roster.items))
  const leave = useApprovedStudentLeaveQuery(instituteId, isOpenToRole('/leave'))
  // Start with a slot that has unsaved marks, otherwise they would be out of sight.
  const draftStart = `${draftOfSection(section.id, date)} `
  const unsaved = Object.keys(useDrafts()).find((name) => name.startsWith(draftStart))
  const [chosenSlot, setChosenSlot] = useState(unsaved?.slice(draftStart.length) ?? '')

  // Show no slots before the registers have loaded: a slot could look as if its attendance still had to be taken.
  const unread = [registers, roster].find(({ status }) => status !== 'ready' && status !== 'empty')
  const config = day.data?.config
  const isLoading = !unread && (day.isPending || profiles.isLoading || moved.isLoading)
  if (unread || isLoading) {
    return (
      <Card>
        <ListPanel
          list={{ status: 'loading', errorMessage: null, ...unread, items: [] }}
          things="attendance registers"
          onRetry={() => void Promise.all([registers.refetch(), roster.refetch()])}
        />
      </Card>
    )
  }

  const sheets = attendanceSheets({
    sectionId: section.id,
    date,
    registers: registers.items,
    slots: config?.owner === 'attendance_incharge' ? (day.data?.slots ?? []) : [],
    roster: roster.items,
    profiles: [...(profiles.data?.items ?? []), ...(moved.data ?? [])],
    onLeave: studentsOnLeave(leave.data?.items ?? [], date),
    waiting,
  })
  const sheet = sheets.find(({ slot }) => slot.slotCode === chosenSlot) ?? sheets[0]
  const owner = [config?.owner, sheet?.register?.owner].find((one) => one && one !== 'attendance_incharge')
  // Whether queued marks may just have been sent. Until the registers are refetched, their slot looks unmarked.
  const isArriving = !sheet?.register && !sheet?.isWaiting && phase !== 'idle' && registersQuery.isFetching

  const lacksRules = !day.isError && !config

  function emptyText() {
    if (day.isError) return day.error.message
    if (!config) return 'No attendance configuration covers this date for the section.'
    if (owner) return 'No attendance registers for this class · section · date.'
    if (config.method !== 'period_wise') return 'No attendance slots available for this date.'
    return 'No timetable periods for this date. Publish a timetable for this section first.'
  }

  return (
    <>
      {owner && (
        <Card>
          <CardBody>
            Taken By is <strong>{attendanceOwnerLabel(owner)}</strong>. Mark attendance in the Harbelle app for this
            class · section.
          </CardBody>
        </Card>
      )}
      {!isOwn && !owner && (
        <Card>
          <CardBody>This section is not assigned to you. You can view its attendance but not mark it.</CardBody>
        </Card>
      )}
      {sheets.length > 1 && (
        <div role="group" aria-label="Attendance slots" className="tv-row">
          {sheets.map(({ slot: { slotCode, slotLabel }, register, isWaiting }) => (
            <Button
              key={slotCode}
              type="button"
              variant={slotCode === sheet?.slot.slotCode ? 'default' : 'ghost'}
              aria-pressed={slotCode === sheet?.slot.slotCode}
              className={register || isWaiting ? undefined : 'tv-register-open'}
              onClick={() => setChosenSlot(slotCode)}
            >
              {register || isWaiting ? slotLabel : `+ ${slotLabel}`}
            </Button>
          ))}
        </div>
      )}
      {sheet ? (
        <RegisterSheet
          key={sheet.slot.slotCode}
          sheet={sheet}
          scope={scope}
          search={search}
          canMark={isOwn && !owner && !isArriving}
          place={{ instituteId, section, date, configId: config?.id }}
          slot={day.data?.slots.find(({ slotCode }) => slotCode === sheet.slot.slotCode)}
        />
      ) : (
        <Card>
          <EmptyState
            icon={day.isError ? <CloudAlert /> : undefined}
            title={emptyText()}
            hint={lacksRules && isReadOnly && 'Your principal or administrator can set the attendance rules.'}
            action={
              day.isError ? (
                <Button type="button" onClick={() => void day.refetch()}>
                  Try again
                </Button>
              ) : (
                lacksRules &&
                !isReadOnly && (
                  <ButtonLink to="/student-attendance" search={(filters) => ({ ...filters, tab: 'settings' })}>
                    Open attendance settings
                  </ButtonLink>
                )
              )
            }
          />
        </Card>
      )}
    </>
  )
}
