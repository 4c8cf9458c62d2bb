/*
 * Puts short lists of open work from transport, leave, attendance, marks and diary on Home. Apart
 * from the card for pending stops, a panel here runs its own query and passes it to `RowsPanel`
 * with a `rowsOf` function that turns the loaded result into rows. `RowsPanel` then decides
 * between loading, failure, empty text and rows, cuts the list to its first 6 and hides itself on
 * a 403. The panels share no state, so one slow or failed query leaves the others alone.
 */
import { useRoutePermission } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { counted } from '../../core/format/counted.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { type DateKey, daysBefore, formatShortDate } from '../../core/format/dates.ts'
import { useSubmittedMarksQuery } from '../../data/assessment/marks.ts'
import { useAttendanceRegistersQuery } from '../../data/attendance/attendance.ts'
import { byId } from '../../data/byId.ts'
import { NO_CLASSES, sectionDtoToListItem, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useMissingDiariesQuery, useSubmittedDiariesQuery } from '../../data/diary.ts'
import { usePendingTeacherLeaveQuery } from '../../data/leave.ts'
import { PendingStopsCard } from '../../data/transport/PendingStopsCard.tsx'
import { useTransportEmergenciesQuery } from '../../data/transport/transportEmergencies.ts'
import { attendanceOf } from './attendanceToday.ts'
import { RowsPanel } from './RowsPanel.tsx'
import { useOpenPages } from './useOpenPages.ts'

/**
 * `today` comes in as a prop, so the attendance and diary panels reckon from the same day instead
 * of each reading the clock.
 */
interface OperationsProps {
  instituteId: Uuid
  today: DateKey
}

/** The first rows behind the figures above, each with a link to the full list. */
function HomeOperationsPanels(props: OperationsProps) {
  // The page check decides whether a panel is mounted at all. Since the queries are hooks inside
  // the panels, a user who can't open a page doesn't start that panel's query either.
  const openPages = useOpenPages()
  // Users with full access to Home may still have read-only access to transport.
  const mayDecideStops = useRoutePermission(useAuth().user, '/transport') === 'full'
  return (
    <div className="tv-home-operations">
      {openPages.has('/transport') && <Emergencies {...props} />}
      {openPages.has('/transport') && mayDecideStops && (
        <PendingStopsCard instituteId={props.instituteId} maxItems={4} hideWhenEmpty />
      )}
      {openPages.has('/leave') && <PendingLeave {...props} />}
      {openPages.has('/student-attendance') && <AttendanceDrafts {...props} />}
      {openPages.has('/marks') && <MarkReviews {...props} />}
      {openPages.has('/diary') && <DiarySubmissions {...props} />}
    </div>
  )
}

/**
 * Without an `empty` text the panel stays hidden while loading and when no emergency is active; it
 * appears only with rows or a failure. The names use `||` after `trim()`, so a blank route name
 * falls through to the vehicle number, and a blank one there to 'Emergency'. `??` would let the
 * blank text through.
 */
function Emergencies({ instituteId }: OperationsProps) {
  return (
    <RowsPanel
      title="Transport emergencies"
      query={useTransportEmergenciesQuery(instituteId)}
      rowsOf={(emergencies) =>
        emergencies
          .filter(({ status }) => status === 'active')
          .map(({ id, routeName, vehicleNumber, driverName, emergencyType, createdAt }) => ({
            id,
            title: routeName?.trim() || vehicleNumber?.trim() || 'Emergency',
            detail: `${driverName?.trim() || 'Driver'} · ${emergencyType} · ${shortMoment(createdAt)}`,
            link: { to: '/transport', search: { view: 'emergencies', id } },
          }))
      }
      link={{ to: '/transport', search: { view: 'emergencies' } }}
      badgeTone="danger"
    />
  )
}

/**
 * The `empty` text keeps this panel visible with no requests. Leave of a single day shows one date
 * instead of a range, and `filter(Boolean)` drops a missing reason so that no separator is left
 * dangling. These rows have no link of their own and open the pending list.
 */
function PendingLeave({ instituteId }: OperationsProps) {
  return (
    <RowsPanel
      title="Pending leave"
      query={usePendingTeacherLeaveQuery(instituteId)}
      rowsOf={({ items }) =>
        items.map(({ id, name, type, from, to, reason }) => ({
          id,
          title: `${name} · ${type}`,
          detail: [from === to ? formatShortDate(from) : `${formatShortDate(from)} → ${formatShortDate(to)}`, reason]
            .filter(Boolean)
            .join(' · '),
        }))
      }
      link={{ to: '/leave', search: { status: 'pending' } }}
      badgeTone="warning"
      empty="No pending leave requests. Teacher leave for approval appears here."
    />
  )
}

/**
 * Two queries meet here: the registers supply the rows, the class catalogue only their titles.
 * `NO_CLASSES` stands in until the catalogue has data, so drafts need not wait for it.
 */
function AttendanceDrafts({ instituteId, today }: OperationsProps) {
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const sections = byId(catalogue.sections)
  const nameOf = (sectionId: Uuid) => {
    // A register may name a section that the catalogue lacks or has not loaded yet, hence the
    // plain 'Section' as title.
    const section = sections.get(sectionId)
    return section ? sectionDtoToListItem(section, byId(catalogue.classes)).name : 'Section'
  }
  return (
    <RowsPanel
      title="Attendance drafts"
      query={useAttendanceRegistersQuery(instituteId, { attendanceDate: today })}
      rowsOf={({ items }) =>
        items
          .filter(({ status }) => status === 'draft')
          .map(({ id, classId, sectionId, slotLabel, totalMarks, attendanceDate: date }) => ({
            id,
            title: nameOf(sectionId),
            detail: `${slotLabel} · ${counted(totalMarks, 'student')} marked`,
            link: { to: '/student-attendance', search: { classId, sectionId, date } },
          }))
      }
      link={attendanceOf(today)}
      badgeTone="warning"
    />
  )
}

/**
 * Takes the submitted marks as the query returns them, without filtering or sorting. With none,
 * the panel is hidden.
 */
function MarkReviews({ instituteId }: OperationsProps) {
  return (
    <RowsPanel
      title="Pending mark reviews"
      query={useSubmittedMarksQuery(instituteId)}
      rowsOf={({ items }) =>
        items.map(({ id, subject, classGrade, section, examName, teacherName, submittedAt }) => ({
          id,
          title: `${subject} · ${classSectionLabel(classGrade, section)}`,
          detail: `${examName} · ${teacherName} · Submitted ${shortMoment(submittedAt)}`,
        }))
      }
      link={{ to: '/marks' }}
      badgeTone="warning"
    />
  )
}

const NAMES_SHOWN = 8
/**
 * With 11 names this gives the first 8, then "and 3 more"; with exactly 8 it lists them all and
 * adds nothing.
 */
const listed = (names: string[]) =>
  names.length > NAMES_SHOWN
    ? `${names.slice(0, NAMES_SHOWN).join(', ')} and ${names.length - NAMES_SHOWN} more`
    : names.join(', ')

function DiarySubmissions({ instituteId, today }: OperationsProps) {
  // The two queries cover different days: missing diaries are asked for yesterday, because today's
  // may still come in, while the submitted ones are asked for with the date six days back.
  const { data } = useMissingDiariesQuery(instituteId, daysBefore(today, 1))
  // Empty while loading or after a failure, so the badge and hint become `false`. `RowsPanel`
  // replaces only a null or undefined badge with the row count, so this panel then has no badge at
  // all. The rows are sorted with `toSorted`, which copies, because the query's cached array must
  // not be reordered in place.
  const missing = data?.items.map(({ name }) => name) ?? []
  return (
    <RowsPanel
      title="Diary submissions"
      query={useSubmittedDiariesQuery(instituteId, daysBefore(today, 6))}
      rowsOf={({ items }) =>
        items
          .toSorted((a, b) => b.submittedAt.localeCompare(a.submittedAt))
          .map(({ id, teacherName, date, rows, submittedAt }) => ({
            id,
            title: teacherName,
            detail: `${formatShortDate(date)} · ${counted(rows.length, 'entry', 'entries')} · ${shortMoment(submittedAt)}`,
          }))
      }
      badge={missing.length > 0 && `${missing.length} missing`}
      badgeTone="warning"
      hint={missing.length > 0 && `Missing yesterday: ${listed(missing)}`}
      link={{ to: '/diary' }}
      empty="No diary submissions yet. Teacher submissions appear here."
    />
  )
}

export { HomeOperationsPanels as component }
