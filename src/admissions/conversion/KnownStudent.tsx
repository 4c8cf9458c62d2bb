import type { Uuid } from '../../core/api/wireTypes.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { studentsQuery } from '../../data/people/students.ts'
import { PageLink } from '../../shell/links/PageLink.tsx'

interface KnownStudentProps {
  instituteId: Uuid
  name: string
  dateOfBirth: string
}

/** Warns about an existing student who may be the same child, added manually or from a second application. */
export function KnownStudent({ instituteId, name, dateOfBirth }: KnownStudentProps) {
  const { data } = useAdminQuery(studentsQuery(instituteId, { q: name }, dateOfBirth !== '', { staleTime: 0 }))
  const student = data?.items.find((each) => each.dateOfBirth === dateOfBirth)
  if (!student) return null
  return (
    <p role="status" className="tv-text-small tv-warning-text">
      <PageLink to="/students/$id" params={{ id: student.id }} target="_blank">
        {student.name}
      </PageLink>{' '}
      has the same date of birth and is already in {student.grade}.
    </p>
  )
}
