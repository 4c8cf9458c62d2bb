import { GraduationCap, Plus } from 'lucide-react'
import { useState } from 'react'
import { useSectionTeachersQuery } from '../../data/academics/teacherAssignments.ts'
import type { ClassSectionDetailItem } from '../../data/classes/classes.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { AssignTeacherDialog } from './AssignTeacherDialog.tsx'

export function SectionTeachersPanel({ section }: { section: ClassSectionDetailItem }) {
  const [isAssigning, setIsAssigning] = useState(false)
  const assignments = useListRows(useSectionTeachersQuery(section.instituteId, section.id))
  return (
    <Card>
      <CardHeader
        title="Section teachers"
        hint="Subject teachers assigned via timetable"
        action={
          <WriteButton size="sm" onClick={() => setIsAssigning(true)}>
            <Plus aria-hidden="true" /> Assign teacher
          </WriteButton>
        }
      />
      <ListPanel
        list={assignments}
        things="assignments"
        empty={{ icon: <GraduationCap />, title: 'No teachers assigned to this section yet.' }}
      >
        {(rows) => (
          <ul className="tv-section-teachers">
            {rows.map(({ id, label }) => (
              <li key={id}>{label}</li>
            ))}
          </ul>
        )}
      </ListPanel>
      {isAssigning && <AssignTeacherDialog section={section} onClose={() => setIsAssigning(false)} />}
    </Card>
  )
}
