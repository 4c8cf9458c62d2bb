import { formatBytes } from '../../core/files/fileSize.ts'
import { counted } from '../../core/format/counted.ts'
import type { StorageUsageSummary } from '../../data/administration/storedFiles.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'

export function UsageFigures({
  usage,
}: {
  usage: Pick<StorageUsageSummary, 'totalAssets' | 'totalBytes' | 'byCategory'>
}) {
  return <Figures values={[usage.totalAssets, formatBytes(usage.totalBytes), usage.byCategory.length]} />
}

export const UsageFiguresSkeleton = ({ label }: { label: string }) => (
  <div role="status">
    <span className="tv-visually-hidden">{label}</span>
    <Figures values={[]} />
  </div>
)

const Figures = ({ values: [assets, size, categories] }: { values: (string | number)[] }) => (
  <KpiGrid className="tv-kpi-grid--3">
    <KpiCard label="Total assets" value={assets} />
    <KpiCard label="Total size" value={size} />
    <KpiCard label="Categories" value={categories} />
  </KpiGrid>
)

interface UsageSharesProps {
  title: string
  hint: string
  shares: readonly { name: string; count: number; bytes: number }[]
}

export function UsageShares({ title, hint, shares }: UsageSharesProps) {
  if (shares.length === 0) return null
  return (
    <Card>
      <CardHeader title={title} hint={hint} />
      <dl className="tv-usage">
        {shares.map(({ name, count, bytes }) => (
          <div key={name} className="tv-usage__line">
            <dt className="tv-truncate">{name}</dt>
            <dd className="tv-muted tv-number">
              {counted(count, 'file')} · {formatBytes(bytes)}
            </dd>
          </div>
        ))}
      </dl>
    </Card>
  )
}
