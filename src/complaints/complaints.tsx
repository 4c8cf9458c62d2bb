import { FileDown, Plus } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { isListKnown } from '../core/listState.ts'
import { useMemberNames } from '../data/administration/useMemberNames.ts'
import {
  type ComplaintListItem,
  useComplaintsListQuery,
  usePeopleNamesQuery,
  withRequesters,
} from '../data/complaints.ts'
import { downloadTextToDevice } from '../shell/download.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { ListPanel } from '../shell/kit/lists/ListPanel.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { useToast } from '../shell/toast/useToast.ts'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { ComplaintBoard } from './ComplaintBoard.tsx'
import { ComplaintDialog } from './ComplaintDialog.tsx'
import { NewComplaintDialog } from './NewComplaintDialog.tsx'
import { privacyLog } from './privacyLog.ts'
import type { UnsentNotes } from './useComplaintActions.ts'
import './complaints.css'

export const component = institutePage({}, function ComplaintsPage({ instituteId }) {
  const toast = useToast()
  const { data: names } = usePeopleNamesQuery(instituteId)
  const members = useMemberNames(instituteId)
  const named = useCallback((rows: ComplaintListItem[]) => withRequesters(rows, names, members), [names, members])
  const complaints = useListRows(useComplaintsListQuery(instituteId), named)
  const { status, items } = complaints
  const isLoading = status === 'loading'
  const isKnown = isListKnown(complaints)
  const [openId, setOpenId] = useState<Uuid | null>(null)
  const [unsentNotes] = useState<UnsentNotes>(() => new Map())
  const [isCreating, setIsCreating] = useState(false)
  const view = useCallback(({ id }: ComplaintListItem) => setOpenId(id), [])
  const open = items.find(({ id }) => id === openId)

  function downloadLog() {
    downloadTextToDevice('complaints-privacy-log.csv', privacyLog(items), 'text/csv;charset=utf-8')
    toast('Privacy audit log downloaded', 'success')
  }

  const create = instituteId && (
    <WriteButton variant="primary" onClick={() => setIsCreating(true)}>
      <Plus aria-hidden="true" /> New complaint
    </WriteButton>
  )

  return (
    <AppShell
      eyebrow="Communications"
      title="Complaint Triage"
      subtitle="Create / transition / delete"
      actions={
        <>
          <Button type="button" disabled={!isKnown || !names} onClick={downloadLog}>
            <FileDown aria-hidden="true" /> Privacy log
          </Button>
          {create}
        </>
      }
    >
      {isLoading || (isKnown && items.length > 0) ? (
        <ComplaintBoard complaints={isLoading ? null : items} openId={openId} onOpen={view} />
      ) : (
        <Card>
          <ListPanel list={complaints} things="complaints" empty={{ action: create }} />
        </Card>
      )}
      {open && (
        <ComplaintDialog
          complaint={open}
          unsentNotes={unsentNotes}
          mayWrite={instituteId !== null}
          onClose={() => setOpenId(null)}
        />
      )}
      {instituteId && isCreating && (
        <NewComplaintDialog instituteId={instituteId} onClose={() => setIsCreating(false)} />
      )}
    </AppShell>
  )
})
