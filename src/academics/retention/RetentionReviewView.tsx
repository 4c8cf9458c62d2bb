import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfQuery, resolveWritesEnabled } from '../../core/listState.ts'
import { useRetentionReviewsQuery } from '../../data/retention.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ChangingRows } from '../../shell/kit/ChangingRows.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { optionsOf } from '../../shell/kit/optionsOf.tsx'
import { Select } from '../../shell/kit/Select.tsx'
import { unlessAll } from '../../shell/useAddressFilters.ts'
import { RetentionDecisionForm } from './RetentionDecisionForm.tsx'
import { RetentionTable } from './RetentionTable.tsx'
import { RETENTION_STATUS_OPTIONS } from './retentionWording.ts'
import './retention.css'

/** Which records of former students are kept any longer. */
function RetentionReviewView() {
  const institute = useInstituteContext()
  const [status, setStatus] = useState('all')
  const [selectedId, setSelectedId] = useState<string | null>(null)
  const query = useRetentionReviewsQuery(institute.activeInstituteId, unlessAll(status))
  const list = listViewOfQuery(institute, query)
  const canWrite = resolveWritesEnabled(institute)
  // The choice outlives a change of filter, but nothing is decided about a review that is not on the screen.
  const selected = query.isPlaceholderData ? undefined : list.items.find(({ id }) => id === selectedId)

  return (
    <Card className="tv-retention-card">
      <CardHeader
        title="Five-year retention review"
        hint="Eligibility is five calendar years after the graduation date. Expiry means review — never automatic permanent deletion."
        action={
          <Field label="Status filter" className="tv-w-lg">
            <Select value={status} onChange={({ target }) => setStatus(target.value)}>
              {optionsOf(RETENTION_STATUS_OPTIONS)}
            </Select>
          </Field>
        }
      />
      <div className={canWrite ? 'tv-retention' : undefined}>
        <ChangingRows isChanging={query.isPlaceholderData} label="Loading…">
          <ListPanel
            list={list}
            things="retention reviews"
            texts={{ loading: 'Loading…', empty: 'No retention reviews yet.' }}
            onRetry={() => void query.refetch()}
          >
            {(rows) => (
              <RetentionTable rows={rows} selectedId={selectedId} onSelect={canWrite ? setSelectedId : undefined} />
            )}
          </ListPanel>
        </ChangingRows>
        {canWrite && <RetentionDecisionForm review={selected} />}
      </div>
    </Card>
  )
}

export { RetentionReviewView as component }
