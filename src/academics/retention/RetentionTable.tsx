import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import type { RetentionReviewDto } from '../../data/retention.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/DataTable.tsx'
import { retentionStatusTone, retentionStudentName } from './retentionWording.ts'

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
    width: '28%',
    phone: 'badge',
  },
]

const tickColumn = (
  selectedId: string | null,
  onSelect: (reviewId: string) => void,
): DataColumn<RetentionReviewDto> => ({
  head: 'Student',
  cell: (review) => (
    <label className="tv-retention__choice">
      <input
        type="radio"
        name="retention-row"
        checked={review.id === selectedId}
        onChange={() => onSelect(review.id)}
      />
      <span className="tv-truncate">{retentionStudentName(review)}</span>
    </label>
  ),
})

const nameColumn: DataColumn<RetentionReviewDto> = { head: 'Student', cell: retentionStudentName }

interface RetentionTableProps {
  rows: RetentionReviewDto[]
  selectedId: string | null
  /** Absent where nothing may be decided. */
  onSelect?: (reviewId: string) => void
}

export function RetentionTable({ rows, selectedId, onSelect }: RetentionTableProps) {
  return (
    <DataTable
      label="Retention reviews"
      rows={rows}
      columns={[onSelect ? tickColumn(selectedId, onSelect) : nameColumn, ...columns]}
      rowHeight={40}
      onOpen={onSelect && ((review: RetentionReviewDto) => onSelect(review.id))}
    />
  )
}
