import { Plus, School } from 'lucide-react'
import { Fragment, useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { useCatalogYearsQuery } from '../data/academics/academicYears.ts'
import { useClassesListQuery } from '../data/classes/classes.ts'
import { useDemoProfile } from '../data/device/useDemoProfile.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Badge } from '../shell/kit/Badge.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { CardsSkeleton } from '../shell/kit/lists/CardsSkeleton.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { ClassCards } from './classes/ClassCards.tsx'
import { NewSectionDialog } from './classes/NewSectionDialog.tsx'
import './classes/classes.css'

export const component = institutePage({}, function ClassesPage({ instituteId }) {
  const [isCreating, setIsCreating] = useState(false)
  const { mode, departments } = useDemoProfile().profile.academic
  const isCollege = mode === 'college'
  const sections = useListRows(useClassesListQuery(instituteId))
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  // Classes are shown as cards, so only the empty and error texts need a card around them.
  const Frame = sections.status === 'ready' || sections.status === 'loading' ? Fragment : Card

  const create = instituteId && (
    <WriteButton variant="primary" onClick={() => setIsCreating(true)}>
      <Plus aria-hidden="true" /> {isCollege ? 'New Batch' : 'New Class'}
    </WriteButton>
  )

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.classes}
      subtitle={counted(sections.countText, 'section')}
      actions={create}
    >
      {isCollege && instituteId && (
        <div className="tv-row">
          {departments.map(({ id, code, name }) => (
            <Badge key={id}>
              {code} {name}
            </Badge>
          ))}
        </div>
      )}
      <Frame>
        <ListPanel
          list={sections}
          things="classes"
          empty={{
            icon: <School />,
            title: 'No classes found',
            hint: 'Create a class section to get started.',
            action: create,
          }}
          skeleton={<CardsSkeleton label="Loading classes…" className="tv-classes" height="7rem" />}
        >
          {(rows) => (
            <ClassCards
              instituteId={instituteId}
              sections={rows}
              years={years}
              teacherTitle={isCollege ? 'Faculty advisor' : 'Class teacher'}
            />
          )}
        </ListPanel>
      </Frame>
      {instituteId && isCreating && (
        <NewSectionDialog instituteId={instituteId} sections={sections.items} onClose={() => setIsCreating(false)} />
      )}
    </AppShell>
  )
})
