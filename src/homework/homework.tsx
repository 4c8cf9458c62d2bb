/*
 * Draws the homework page: a list with the latest change first, a menu on each row and a dialog
 * for the opened homework. The page holds the actions object and the id of the opened homework,
 * and menu and dialog work on these. Opening a row, directly or from its menu, sets the id, and
 * closing the dialog clears it.
 */
import { NotebookText } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { type HomeworkItem, useHomeworkListQuery } from '../data/homework.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { HomeworkDialog } from './HomeworkDialog.tsx'
import { HomeworkRowMenu } from './HomeworkRowMenu.tsx'
import { HOMEWORK_COLUMNS } from './homeworkColumns.tsx'
import { useHomeworkActions } from './useHomeworkActions.ts'

/**
 * `toSorted` returns a new array, so the one passed in keeps its order. Comparing `other` with
 * `one` reverses the text order: '2024-05-02' comes before '2024-05-01'.
 */
const lastChangedFirst = (items: HomeworkItem[]) =>
  items.toSorted((one, other) => other.updatedAt.localeCompare(one.updatedAt))

export const component = institutePage({}, function HomeworkPage({ instituteId }) {
  const homework = useListRows(useHomeworkListQuery(instituteId), lastChangedFirst)
  // Created once here and passed down, so that one busy state covers the row menus and the dialog.
  const actions = useHomeworkActions()
  const [openId, setOpenId] = useState<Uuid | null>(null)
  // Looked up on each render instead of being stored, so the dialog gets the current row after a
  // refetch. If the homework leaves the list, nothing is found and the dialog disappears.
  const open = homework.items.find(({ id }) => id === openId)
  const view = ({ id }: HomeworkItem) => setOpenId(id)
  const rowMenu = (item: HomeworkItem) => <HomeworkRowMenu homework={item} actions={actions} onView={view} />
  const subtitle = instituteId
    ? 'Teacher-owned create/edit/publish · Admin can view, expire, or delete'
    : 'Read-only · select an institute to govern items'

  return (
    <AppShell eyebrow="Academics" title={MODULE_LABELS.homework} subtitle={subtitle}>
      <Card>
        <DataList
          list={homework}
          things="homework"
          texts={{ needsInstitute: 'Select an institute to load homework.' }}
          columns={HOMEWORK_COLUMNS}
          rowHeight={48}
          cardHeight={75}
          onOpen={view}
          actions={rowMenu}
          empty={{
            icon: <NotebookText />,
            title: 'No homework yet',
            hint: 'Teachers create and publish homework in Harbelle. Items appear here for Admin governance.',
          }}
        />
      </Card>
      {open && <HomeworkDialog key={open.id} listed={open} actions={actions} onClose={() => setOpenId(null)} />}
    </AppShell>
  )
})
