import { linkOptions } from '@tanstack/react-router'
import { BookOpen, Plus } from 'lucide-react'
import { useCallback, useState } from 'react'
import { MODULE_LABELS } from '../core/pageLabels.ts'
import { SUBJECT_CATEGORIES } from '../data/device/subjectOptions.ts'
import { useDemoProfile } from '../data/device/useDemoProfile.ts'
import { formatSubjectGrades, type SubjectListItem, useSubjectsListQuery } from '../data/subjects.ts'
import { AddressSearchInput } from '../shell/AddressSearchInput.tsx'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button, type ButtonProps } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { DataList } from '../shell/kit/DataList.tsx'
import type { DataColumn } from '../shell/kit/DataTable.tsx'
import { useListRows } from '../shell/kit/listRows.ts'
import { PageToolbar } from '../shell/kit/PageToolbar.tsx'
import { Select } from '../shell/kit/Select.tsx'
import { useWriteGuard } from '../shell/writeGuard.tsx'
import { NewSubjectDialog } from './subjects/NewSubjectDialog.tsx'
import { SubjectRowMenu } from './subjects/SubjectRowMenu.tsx'
import { SubjectStatusBadge } from './subjects/SubjectStatusBadge.tsx'
import { SubjectTeachers } from './subjects/SubjectTeachers.tsx'
import './subjects/subjects.css'

const subjectLink = ({ id }: SubjectListItem) =>
  linkOptions({ to: '/subjects/$id', params: { id }, state: { fromList: true } })

const columnsOf = (isCollege: boolean): DataColumn<SubjectListItem>[] => [
  {
    head: 'Subject',
    cell: ({ name, code }) => (
      <>
        <div className="tv-strong tv-truncate">{name}</div>
        <div className="tv-mono tv-muted tv-subject-code">{code}</div>
      </>
    ),
  },
  { head: 'Category', cell: ({ category }) => category, phone: 'plain' },
  {
    head: isCollege ? 'Years' : 'Grades',
    cell: ({ grades }) => formatSubjectGrades(grades, isCollege),
    width: '18%',
  },
  { head: 'Periods/wk', cell: ({ periodsPerWeek }) => periodsPerWeek, align: 'right', mono: true },
  { head: 'Teachers', cell: ({ id }) => <SubjectTeachers subjectId={id} /> },
  { head: 'Status', cell: ({ status }) => <SubjectStatusBadge status={status} />, phone: 'badge' },
]

const SCHOOL_COLUMNS = columnsOf(false)
const COLLEGE_COLUMNS = columnsOf(true)

export const component = institutePage({ q: '', category: 'all' }, function SubjectsPage(page) {
  const { instituteId, filters, setFilters, isFiltered } = page
  const { guardWriteAction } = useWriteGuard()
  const [isCreating, setIsCreating] = useState(false)
  const { mode, subjectsPageTitle } = useDemoProfile().profile.academic
  const query = useSubjectsListQuery(instituteId)
  const all = useListRows(query)
  const { q, category } = filters
  const found = useCallback((rows: SubjectListItem[]) => findSubjects(rows, { q, category }), [q, category])
  const subjects = useListRows(query, found)
  const hidesAll = isFiltered && all.items.length > 0

  const newButton = (variant: ButtonProps['variant']) =>
    instituteId && (
      <Button type="button" variant={variant} onClick={() => guardWriteAction(() => setIsCreating(true))}>
        <Plus aria-hidden="true" /> New subject
      </Button>
    )

  return (
    <AppShell title={subjectsPageTitle} actions={newButton('primary')}>
      <ModuleHero
        eyebrow="Academics"
        title={MODULE_LABELS.subjects}
        subtitle={`${all.countText} subjects · institute catalog`}
      />
      <Card>
        <PageToolbar>
          <AddressSearchInput
            placeholder="Search subject name or code…"
            value={q}
            onSearch={(text) => setFilters({ q: text })}
          />
          <Select
            aria-label="Filter by category"
            className="tv-w-md"
            value={category}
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
            list={subjects}
            things="subjects"
            columns={mode === 'college' ? COLLEGE_COLUMNS : SCHOOL_COLUMNS}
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
    </AppShell>
  )
})

const rowMenu = (subject: SubjectListItem) => <SubjectRowMenu subject={subject} link={subjectLink(subject)} />

function findSubjects(subjects: SubjectListItem[], wanted: { q: string; category: string }) {
  const text = wanted.q.trim().toLowerCase()
  return subjects.filter(
    ({ name, code, category }) =>
      (wanted.category === 'all' || category === wanted.category) &&
      `${name} ${code} ${category}`.toLowerCase().includes(text),
  )
}
