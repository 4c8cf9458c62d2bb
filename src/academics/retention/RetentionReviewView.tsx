import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type RetentionReviewDto, useRetentionReviewsQuery } from '../../data/academics/retention.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { unlessAll } from '../../shell/search/useAddressFilters.ts'
import { RetentionDecisionForm } from './RetentionDecisionForm.tsx'
import { RETENTION_STATUS_OPTIONS, retentionStatusTone, retentionStudentName } from './retentionWording.ts'
import './retention.css'

const columns: DataColumn<RetentionReviewDto>[] = [
  {
    head: 'Graduated',
    cell: ({ graduatedOn }) => (graduatedOn ? formatShortDate(graduatedOn) : 'Unknown — needs review'),
    width: '24%',
  },
  { head: 'Review eligible', cell: ({ reviewEligibleOn }) => formatShortDate(reviewEligibleOn), width: '20%' },
  {
    head: 'Status',
    cell: ({ status, legalHold }) => (
      <span className="tv-row">
        <Badge tone={retentionStatusTone(status)}>{wordLabel(status)}</Badge>
        {legalHold && <Badge tone="danger">Hold</Badge>}
      </span>
    ),
    width: '31%',
    phone: 'badge',
  },
]

const studentColumn = (tickedId: Uuid | null, tick: (id: Uuid) => void): DataColumn<RetentionReviewDto> => ({
  head: 'Student',
  cell: (review) => (
    <label className="tv-retention__choice">
      <input
        type="radio"
        name="retention-row"
        className="tv-radio"
        checked={review.id === tickedId}
        onChange={() => tick(review.id)}
      />
      <span className="tv-truncate">{retentionStudentName(review)}</span>
    </label>
  ),
})

/** The page for deciding whether the records of former students are kept longer. */
export const component = institutePage({ status: 'all' }, function RetentionReviewView(page) {
  const { instituteId, filters, setFilters } = page
  const [tickedId, setTickedId] = useState<Uuid | null>(null)
  const list = useListRows(useRetentionReviewsQuery(instituteId, unlessAll(filters.status)))
  // Filtering keeps the tick, but a review can only be decided while it is visible.
  const ticked = list.isChanging ? undefined : list.items.find(({ id }) => id === tickedId)

  return (
    <Card className="tv-retention-card">
      <CardHeader
        title="Five-year retention review"
        hint="Eligibility is five calendar years after the graduation date. Expiry means review — never automatic permanent deletion."
        action={
          <Field label="Status filter" className="tv-w-lg">
            <Select value={filters.status} onChange={({ target }) => setFilters({ status: target.value })}>
              {optionsOf(RETENTION_STATUS_OPTIONS)}
            </Select>
          </Field>
        }
      />
      <div className="tv-retention">
        <DataList
          list={list}
          things="retention reviews"
          columns={[studentColumn(tickedId, setTickedId), ...columns]}
          rowHeight={48}
          cardHeight={88}
          onOpen={({ id }) => setTickedId(id)}
          empty={{ title: 'No retention reviews yet.' }}
        />
        {instituteId && <RetentionDecisionForm review={ticked} />}
      </div>
    </Card>
  )
})
