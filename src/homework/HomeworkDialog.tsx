/*
 * Shows one homework in a modal and lets the admin refresh, expire or delete it. It starts from
 * the row passed in and moves to the separately loaded detail once that is newer, so there is
 * something to read from the first render. Expiring and deleting go through the actions object
 * that the row menus use too, while closing is left to the parent.
 */
import { shortMoment } from '../core/format/dateFormat.ts'
import { formatShortDate } from '../core/format/dates.ts'
import { wordLabel } from '../core/format/words.ts'
import { type HomeworkItem, useHomeworkDetailQuery } from '../data/homework.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { FactList } from '../shell/kit/FactList.tsx'
import { Modal } from '../shell/kit/panels/Modal.tsx'
import { HomeworkStatusBadge } from './HomeworkStatusBadge.tsx'
import type { HomeworkActions } from './useHomeworkActions.ts'

interface HomeworkDialogProps {
  /** The row from the list, shown until the homework itself has loaded. */
  listed: HomeworkItem
  /**
   * Must be the page's own instance, so that a write started in a row menu also blocks the buttons
   * here.
   */
  actions: HomeworkActions
  /**
   * Also handed to `remove` as its `close` callback. `expire` gets no such callback.
   */
  onClose: () => void
}

export function HomeworkDialog({ listed, actions, onClose }: HomeworkDialogProps) {
  // A failed load only adds the alert above the facts: without `data` the listed row is used, so
  // the dialog never turns blank.
  const { data, error, isFetching, refetch } = useHomeworkDetailQuery(listed.instituteId, listed.id)
  // The cached homework can be older than the row from the list.
  const homework = data?.item && data.item.updatedAt > listed.updatedAt ? data.item : listed
  // All fields come from the one chosen record, never a mix of both. With equal `updatedAt` values
  // the listed row wins, since only a strictly later one switches over.
  const { teacherName, classLabel, subjectLabel, description, instructions, publishedAt } = homework
  // True during a change to any homework, not just this one, because the page runs one write at a
  // time.
  const isBusy = actions.busyId !== null

  return (
    <Modal
      open
      onClose={onClose}
      title={homework.title}
      subtitle={[teacherName, classLabel, subjectLabel].join(' · ')}
      footer={
        <>
          <Button type="button" variant="outline" disabled={isFetching} onClick={() => void refetch()}>
            Refresh
          </Button>
          {homework.status === 'published' && (
            <Button type="button" disabled={isBusy} onClick={() => actions.expire(homework)}>
              Expire
            </Button>
          )}
          <Button type="button" variant="danger" disabled={isBusy} onClick={() => actions.remove(homework, onClose)}>
            Delete
          </Button>
          <Button type="button" onClick={onClose}>
            Close
          </Button>
        </>
      }
    >
      {error && (
        <p role="alert" className="tv-danger-text">
          {error.message}
        </p>
      )}
      <div className="tv-row">
        <HomeworkStatusBadge status={homework.status} />
        <Badge>{wordLabel(homework.kind)}</Badge>
        <span>Due {formatShortDate(homework.dueDate)}</span>
      </div>
      <FactList
        facts={[['Description', description], ...(instructions ? [['Instructions', instructions] as const] : [])]}
      />
      <p className="tv-text-small tv-muted">
        Updated {shortMoment(homework.updatedAt)}
        {publishedAt && ` · Published ${shortMoment(publishedAt)}`}
      </p>
    </Modal>
  )
}
