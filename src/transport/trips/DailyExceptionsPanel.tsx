import type { UseQueryResult } from '@tanstack/react-query'
import { Undo2 } from 'lucide-react'
import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useTransportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import {
  cancelTransportDailyException,
  type TransportDailyException,
} from '../../data/transport/transportExceptions.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { useLiveRows } from '../useLiveRows.ts'

const TEXTS = {
  loading: 'Loading…',
  needsInstitute: 'Select an institute to load daily exceptions.',
  forbidden: 'You do not have access to daily exceptions for this institute.',
  error: 'Failed to load daily exceptions',
}

interface DailyExceptionsPanelProps {
  instituteId: Uuid | null
  query: UseQueryResult<TransportDailyException[]>
}

/** Students who do not ride today. */
export function DailyExceptionsPanel({ instituteId, query }: DailyExceptionsPanelProps) {
  const list = useLiveRows(query)
  const { data: enrollments, isLoading } = useTransportEnrollmentsQuery(instituteId)
  const names = useMemo(
    () => new Map(enrollments?.items.map(({ studentId, studentName }) => [studentId, studentName.trim()])),
    [enrollments],
  )
  const around = useMovedRows<HTMLUListElement>(list.items.map(({ id }) => id))

  return (
    <Card>
      <CardHeader
        title="Daily exceptions"
        hint={
          <>
            Today's Not Riding exceptions. Permanent assignments stay intact.
            <br />
            Parent/Admin Not Riding Today · date-scoped only
          </>
        }
        action={<Badge>{list.countText} today</Badge>}
      />
      <ListPanel
        list={list}
        things="daily exceptions"
        texts={TEXTS}
        // Show a single line while loading, because there are usually only one or two exceptions.
        skeleton={
          <div role="status">
            <CardBody className="tv-text-small tv-muted">{TEXTS.loading}</CardBody>
          </div>
        }
        empty={{
          title: 'No exceptions today',
          hint: 'When a parent marks Not Riding Today, it appears here.',
        }}
      >
        {(rows) => (
          <ul ref={around} className="tv-trip-students tv-trip-students--wide">
            {rows.map((exception) => (
              <li key={exception.id} className="tv-trip-student">
                <ExceptionRow
                  exception={exception}
                  name={names.get(exception.studentId) || (isLoading ? '…' : exception.studentId.slice(0, 8))}
                  mayWrite={instituteId !== null}
                />
              </li>
            ))}
          </ul>
        )}
      </ListPanel>
    </Card>
  )
}

interface ExceptionRowProps {
  exception: TransportDailyException
  name: string
  mayWrite: boolean
}

function ExceptionRow({ exception, name, mayWrite }: ExceptionRowProps) {
  const { id, exceptionType, reason, serviceDate } = exception
  const { busy, write } = useWrite('transport')
  const cancel = () =>
    void write(() => cancelTransportDailyException(id), {
      done: "Cancelled today's exception — permanent enrollment unchanged",
      failed: 'Could not cancel exception',
    })
  return (
    <>
      <div className="tv-grow">
        <p className="tv-strong">Student {name}</p>
        <p className="tv-text-small tv-muted">
          {[exceptionType.replace('_', ' '), reason && `reason ${reason}`, serviceDate].filter(Boolean).join(' · ')}
        </p>
        <p className="tv-text-tiny tv-muted">Permanent enrollment unchanged · effective participant: excluded today</p>
      </div>
      {mayWrite && (
        <Button type="button" size="sm" variant="outline" loading={busy} onClick={cancel}>
          <Undo2 aria-hidden="true" /> Cancel today
        </Button>
      )}
    </>
  )
}
