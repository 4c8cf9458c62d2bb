import { CalendarDays, Plus } from 'lucide-react'
import { useState } from 'react'
import { isListKnown } from '../core/listState.ts'
import { type EventListItem, useEventsListQuery } from '../data/events.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { ListSkeleton } from '../shell/kit/lists/ListSkeleton.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { PageButtonLink } from '../shell/links/PageLink.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { EventCard } from './events/EventCard.tsx'
import { EventDialog } from './events/EventDialog.tsx'
import { RemoveEventDialog } from './events/RemoveEventDialog.tsx'
import { UpcomingEvents } from './events/UpcomingEvents.tsx'
import './events/events.css'

type OpenDialog = { kind: 'edit'; event?: EventListItem } | { kind: 'remove'; event: EventListItem }

export const component = institutePage({}, function EventsPage({ instituteId }) {
  const list = useListRows(useEventsListQuery(instituteId))
  const [dialog, setDialog] = useState<OpenDialog | null>(null)
  const close = () => setDialog(null)
  const create = instituteId && (
    <WriteButton variant="primary" onClick={() => setDialog({ kind: 'edit' })}>
      <Plus aria-hidden="true" /> New Event
    </WriteButton>
  )
  const events = (
    <ListPanel
      list={list}
      things="events"
      empty={{ icon: <CalendarDays />, title: 'No admin-owned institute events yet', action: create }}
      skeleton={<ListSkeleton label="Loading events…" rowHeight={72} cardHeight={112} />}
    >
      {(rows) => (
        <div className="tv-stack tv-stack--tight">
          {rows.map((event) => (
            <EventCard
              key={event.id}
              event={event}
              canWrite={instituteId !== null}
              onEdit={() => setDialog({ kind: 'edit', event })}
              onRemove={() => setDialog({ kind: 'remove', event })}
            />
          ))}
        </div>
      )}
    </ListPanel>
  )

  return (
    <AppShell
      eyebrow="Institute"
      title="Events"
      subtitle="Create / publish / cancel events"
      actions={
        <>
          <PageButtonLink to="/calendar">
            <CalendarDays aria-hidden="true" /> Calendar view
          </PageButtonLink>
          {create}
        </>
      }
    >
      <div className="tv-split">
        {list.status === 'ready' ? events : <Card>{events}</Card>}
        <UpcomingEvents events={isListKnown(list) ? list.items : null} />
      </div>
      {instituteId && dialog?.kind === 'edit' && (
        <EventDialog instituteId={instituteId} event={dialog.event} onClose={close} />
      )}
      {dialog?.kind === 'remove' && <RemoveEventDialog event={dialog.event} onClose={close} />}
    </AppShell>
  )
})
