import { fullMoment } from '../../core/format/dateFormat.ts'
import { useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { useSectionStudentsQuery } from '../../data/academics/enrollments.ts'
import type { ClassSectionDetailItem } from '../../data/classes/classes.ts'
import { useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'

const toneOf = (status: string) => (status === 'active' ? 'success' : 'neutral')

export function SectionRecordCard({ section }: { section: ClassSectionDetailItem }) {
  const { id, instituteId, sectionStatus, classStatus, academicYearId, classTeacherId } = section
  const { data: teachers } = useTeacherDirectoryQuery(instituteId)
  const { data: students } = useSectionStudentsQuery(instituteId, id)
  const { data: years } = useCatalogYearsQuery(instituteId)
  const subjectTeachers = new Set(Object.values(section.subjectTeacherAssignments))
  return (
    <Card>
      <CardHeader
        title={section.name}
        hint={`Class ${section.classCode} · Section ${section.section}`}
        action={
          <>
            <Badge tone={toneOf(sectionStatus)}>{sectionStatus}</Badge>
            <Badge tone={toneOf(classStatus)}>class {classStatus}</Badge>
          </>
        }
      />
      <CardBody>
        <FactList
          isShort
          facts={[
            ['Class teacher', teachers?.find((teacher) => teacher.id === classTeacherId)?.name],
            ['Subject teachers', subjectTeachers.size > 0 && String(subjectTeachers.size)],
            ['Students', students?.items.length.toString()],
            ['Capacity', String(section.capacity)],
            ['Room', section.room],
            ['Timetable grade', section.timetableGrade],
            ['Academic year', years?.find((year) => year.id === academicYearId)?.label],
            ['Last updated', fullMoment(section.updatedAt)],
          ]}
        />
      </CardBody>
    </Card>
  )
}
