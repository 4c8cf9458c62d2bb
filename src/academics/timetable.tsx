import { useNavigate, useSearch } from '@tanstack/react-router'
import { Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useCatalogClassesQuery } from '../data/classes/classes.ts'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { useToast } from '../shell/toast/useToast.ts'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { CreateTimetableDialog } from './timetable/CreateTimetableDialog.tsx'
import { SectionTimetable } from './timetable/SectionTimetable.tsx'
import { TimetableFrame } from './timetable/TimetableFrame.tsx'
import { TimetableSectionsPanel } from './timetable/TimetableSectionsPanel.tsx'
import './timetable/timetable.css'

export const component = institutePage({ id: '', q: '' }, function TimetablePage(page): ReactNode {
  const { instituteId, filters, setFilters } = page
  const { id: sectionId, q } = filters
  const { openCreate }: { openCreate?: true } = useSearch({ strict: false })
  const navigate = useNavigate()
  const toast = useToast()
  const { guardWriteAction } = useWriteGuard()
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const [isAsked, setIsAsked] = useState(false)
  /**
   * Number of timetables created on this page. Part of the `key` below, so that a new schedule for the open section
   * shows immediately.
   */
  const [tablesMade, setTablesMade] = useState(0)
  const isCreating = isAsked || (openCreate === true && !sectionId)
  const create = () => guardWriteAction(() => setIsAsked(true))

  function closeDialog() {
    setIsAsked(false)
    if (openCreate) void navigate({ to: '/timetable', search: {}, replace: true })
  }

  function openNew(id: Uuid) {
    setIsAsked(false)
    setTablesMade(tablesMade + 1)
    toast('Table created — assign subjects for each period, then publish', 'success')
    void navigate({ to: '/timetable', search: { id } })
  }

  return (
    <>
      {sectionId ? (
        <SectionTimetable
          key={`${sectionId} ${tablesMade}`}
          instituteId={instituteId}
          sectionId={sectionId}
          onCreate={create}
        />
      ) : (
        <TimetableFrame
          instituteId={instituteId}
          title="Timetables"
          actions={
            <Button type="button" variant="primary" onClick={create}>
              <Plus aria-hidden="true" /> Create timetable
            </Button>
          }
        >
          {(timetables) => (
            <TimetableSectionsPanel
              {...timetables}
              q={q}
              onSearch={(text) => setFilters({ q: text })}
              onCreate={create}
            />
          )}
        </TimetableFrame>
      )}
      {instituteId && isCreating && (
        <CreateTimetableDialog
          instituteId={instituteId}
          classes={catalogue?.classes ?? []}
          sections={catalogue?.sections ?? []}
          sectionId={sectionId}
          onCreated={openNew}
          onClose={closeDialog}
        />
      )}
    </>
  )
})
