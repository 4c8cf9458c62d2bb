import { linkOptions } from '@tanstack/react-router'
import { BookOpen, Plus } from 'lucide-react'
import { useCallback, useState } from 'react'
import { counted } from '../core/format/counted.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { SUBJECT_CATEGORIES } from '../data/device/subjectOptions.ts'
import { useDemoProfile } from '../data/device/useDemoProfile.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import type { ButtonProps } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { Select } from '../shell/kit/fields/Select.tsx'
import { PageToolbar } from '../shell/kit/filters/PageToolbar.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import { AddressSearchInput } from '../shell/search/AddressSearchInput.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { NewSubjectDialog } from './subjects/NewSubjectDialog.tsx'
import { type SubjectForm, SubjectRowMenu } from './subjects/SubjectRowMenu.tsx'
import { COLLEGE_SUBJECT_COLUMNS, SCHOOL_SUBJECT_COLUMNS } from './subjects/subjectColumns.tsx'
import { type SubjectRow, useSubjectRows } from './subjects/useSubjectRows.ts'
import './subjects/subjects.css'

const subjectLink = ({ id }: SubjectRow) =>
  linkOptions({ to: '/subjects/$id', params: { id }, state: { fromList: true } })

export const component = institutePage({ q: '', category: 'all' }, function SubjectsPage(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const [isCreating, setIsCreating] = useState(false)
  const [open, setOpen] = useState<{ Form: SubjectForm; subject: SubjectRow } | null>(null)
  const rowMenu = useCallback(
    (subject: SubjectRow) => (
      <SubjectRowMenu subject={subject} link={subjectLink(subject)} onOpenForm={(Form) => setOpen({ Form, subject })} />
    ),
    [],
  )
  const { mode } = useDemoProfile().profile.academic
  const { all, found } = useSubjectRows(instituteId, filters)
  const hidesAll = isFiltered && all.items.length > 0

  const newButton = (variant: ButtonProps['variant']) =>
    instituteId && (
      <WriteButton variant={variant} onClick={() => setIsCreating(true)}>
        <Plus aria-hidden="true" /> New subject
      </WriteButton>
    )

  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.subjects}
      subtitle={`${counted(all.countText, 'subject')} · institute catalog`}
      actions={newButton('primary')}
    >
      <Card>
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search subject name or code…"
            value={filters.q}
            onSearch={(q) => setFilters({ q })}
          />
          <Select
            aria-label="Filter by category"
            className="tv-w-md"
            value={filters.category}
            onChange={({ target }) => setFilters({ category: target.value })}
          >
            <option value="all">All categories</option>
            {SUBJECT_CATEGORIES.map((name) => (
              <option key={name}>{name}</option>
            ))}
          </Select>
        </PageToolbar>
        <div className="tv-subjects">
          <DataList
            list={found}
            things="subjects"
            columns={mode === 'college' ? COLLEGE_SUBJECT_COLUMNS : SCHOOL_SUBJECT_COLUMNS}
            link={subjectLink}
            actions={rowMenu}
            empty={{
              icon: <BookOpen />,
              action: newButton('default'),
              ...(hidesAll ? { hint: 'Try another search term or category filter.' } : { title: 'No subjects yet' }),
            }}
          />
        </div>
      </Card>
      {instituteId && isCreating && (
        <NewSubjectDialog instituteId={instituteId} subjects={all.items} onClose={() => setIsCreating(false)} />
      )}
      {open && (
        <open.Form
          subject={found.items.find(({ id }) => id === open.subject.id) ?? open.subject}
          onClose={() => setOpen(null)}
        />
      )}
    </AppShell>
  )
})
