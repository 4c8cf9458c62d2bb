import { linkOptions } from '@tanstack/react-router'
import { Plus, Users } from 'lucide-react'
import { useCallback, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { isYearOver, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { type EnrollmentDto, useSectionStudentsQuery } from '../../data/academics/enrollments.ts'
import { type ClassSectionDetailItem, NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useSectionProfilesQuery } from '../../data/people/students.ts'
import { EnrollDialog } from '../../people/enrollments/EnrollDialog.tsx'
import { type WithProfile, withProfiles } from '../../people/students/otherStatus.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageLink } from '../../shell/links/PageLink.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'

const studentLink = ({ studentId }: EnrollmentDto) => linkOptions({ to: '/students/$id', params: { id: studentId } })

const columns: DataColumn<WithProfile<EnrollmentDto>>[] = [
  { head: 'Roll', cell: ({ rollNo }) => rollNo, mono: true, width: '12%', phone: 'badge' },
  {
    head: 'Student',
    cell: (enrollment) => (
      <div className="tv-truncate">
        <PageLink {...studentLink(enrollment)}>{enrollment.studentName}</PageLink>
        {enrollment.profile && <span className="tv-muted tv-text-small"> · {enrollment.profile}</span>}
      </div>
    ),
    phone: 'title',
  },
  {
    head: 'Enrolled',
    cell: ({ enrolledOn }) => `since ${formatShortDate(enrolledOn)}`,
    width: '30%',
    phone: 'plain',
  },
]

export function SectionRosterPanel({ section }: { section: ClassSectionDetailItem }) {
  const { id, instituteId, academicYearId, classId, sectionStatus } = section
  const [isEnrolling, setIsEnrolling] = useState(false)
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const isOver = years.some((year) => year.id === academicYearId && isYearOver(year))
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  const { data: students } = useSectionProfilesQuery(
    instituteId,
    catalogue.classes.find((level) => level.id === classId),
    catalogue.sections.find((other) => other.id === id),
  )
  const rowsOf = useCallback((rows: EnrollmentDto[]) => withProfiles(rows, students?.items), [students])
  const enrollments = useListRows(useSectionStudentsQuery(instituteId, id), rowsOf)
  return (
    <Card>
      <CardHeader
        title="Student roster"
        hint={counted(enrollments.countText, 'active enrollment')}
        action={
          sectionStatus === 'active' &&
          !isOver && (
            <WriteButton size="sm" onClick={() => setIsEnrolling(true)}>
              <Plus aria-hidden="true" /> Add student
            </WriteButton>
          )
        }
      />
      <DataList
        list={enrollments}
        things="students"
        texts={{ loading: 'Loading roster…' }}
        columns={columns}
        rowHeight={48}
        cardHeight={64}
        link={studentLink}
        empty={{
          icon: <Users />,
          title: isOver ? 'This year’s students have moved on.' : 'No students enrolled in this section yet.',
        }}
      />
      <p className="tv-class-section__note">
        Institute-wide enrollments are also available on <PageLink to="/enrollments">Enrollments</PageLink>.
      </p>
      {isEnrolling && (
        <EnrollDialog
          title="Add student to section"
          subtitle={section.name}
          instituteId={instituteId}
          academicYearId={academicYearId}
          sections={[{ value: id, label: section.section, classId }]}
          sectionId={id}
          onClose={() => setIsEnrolling(false)}
        />
      )}
    </Card>
  )
}
