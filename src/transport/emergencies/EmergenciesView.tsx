import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isListKnown } from '../../core/listState.ts'
import { useTransportEmergenciesQuery } from '../../data/transport/transportEmergencies.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { isUpToDate, LiveNotice } from '../LiveNotice.tsx'
import { useLiveRows } from '../useLiveRows.ts'
import { useNow } from '../useNow.ts'
import { CaseDetail } from './CaseDetail.tsx'
import { CaseList } from './CaseList.tsx'
import { CASES, type CaseTab, casesOf } from './emergencyWords.ts'
import { useResolveNote } from './useResolve.ts'
import '../transport.css'
import './emergencies.css'

const TEXTS = {
  loading: 'Loading emergencies…',
  needsInstitute: 'Select an institute to load emergencies.',
  forbidden: 'You do not have access to transport emergencies for this institute.',
  error: 'Failed to load emergencies',
}

const TABS = Object.keys(CASES) as CaseTab[]

export const component = institutePage({ cases: 'active', id: '' }, function EmergenciesView(page) {
  const { instituteId, filters, setFilters } = page
  const query = useTransportEmergenciesQuery(instituteId)
  const now = useNow()
  const list = useLiveRows(query)
  const tab = filters.cases === 'history' ? 'history' : 'active'
  const cases = casesOf(list.items, tab)
  const open = casesOf(list.items, 'active')

  // New emergencies come first in the list. Keep the current one open, so that a note being written is not saved for
  // another emergency.
  const [heldId, setHeldId] = useState<Uuid>()
  const held = list.items.find(({ id }) => id === heldId)
  const [heldNote] = useResolveNote(heldId)
  const shown =
    list.items.find(({ id }) => id === filters.id) ??
    cases.find(({ id }) => id === heldId) ??
    cases[0] ??
    // If a colleague resolves the emergency while the user is writing a note, keep it open so that the user notices.
    (heldNote.trim() ? held : undefined)
  if (shown && shown.id !== heldId) setHeldId(shown.id)
  const around = useMovedRows<HTMLDivElement>(shown ? [shown.id] : [])

  if (!isListKnown(list))
    return (
      <Card>
        <ListPanel list={list} things="emergencies" texts={TEXTS} />
      </Card>
    )

  return (
    <PageStack>
      <LiveNotice queries={[query]} now={now} />
      <div className="tv-emergencies">
        <Card>
          <PageToolbar>
            <SegmentedControl
              label="Cases"
              value={tab}
              onChange={(value) => setFilters({ cases: value })}
              options={TABS.map((value) => ({
                value,
                label: `${CASES[value].label} (${casesOf(list.items, value).length})`,
              }))}
            />
            <ToolbarSpacer />
            <span role="status">
              <Badge tone={open.length > 0 ? 'danger' : 'neutral'}>
                {open.length > 0 ? `${open.length} open` : isUpToDate([query], now) ? 'All clear' : '…'}
              </Badge>
            </span>
          </PageToolbar>
          {cases.length > 0 ? (
            <CaseList cases={cases} shownId={shown?.id} onOpen={(id) => setFilters({ id })} />
          ) : (
            <EmptyState {...CASES[tab].empty} />
          )}
        </Card>
        {shown && (
          <div ref={around}>
            <CaseDetail key={shown.id} emergency={shown} mayAct={tab === 'active'} />
          </div>
        )}
      </div>
    </PageStack>
  )
})
