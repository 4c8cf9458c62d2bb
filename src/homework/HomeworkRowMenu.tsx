/*
 * Builds the menu of one homework row. Viewing is passed up to the parent, while expiring and
 * deleting start writes through the shared actions; expiring is offered only for published
 * homework.
 */
import type { HomeworkItem } from '../data/homework.ts'
import { RowMenu } from '../shell/kit/lists/RowMenu.tsx'
import type { HomeworkActions } from './useHomeworkActions.ts'

interface HomeworkRowMenuProps {
  homework: HomeworkItem
  actions: HomeworkActions
  onView: (homework: HomeworkItem) => void
}

export function HomeworkRowMenu({ homework, actions, onView }: HomeworkRowMenuProps) {
  const { busyId } = actions
  // A running write disables Expire and Delete in the other rows too, but only the row being
  // changed is marked as busy. View stays usable.
  const disabled = busyId !== null
  return (
    <RowMenu
      label="Homework actions"
      busy={busyId === homework.id}
      items={[
        { label: 'View', onSelect: () => onView(homework) },
        homework.status === 'published' && { label: 'Expire', disabled, onSelect: () => actions.expire(homework) },
        'divider',
        { label: 'Delete', danger: true, disabled, onSelect: () => actions.remove(homework) },
      ]}
    />
  )
}
