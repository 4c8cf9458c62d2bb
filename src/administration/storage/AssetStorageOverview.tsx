import { HardDrive } from 'lucide-react'
import { wordLabel } from '../../core/format/words.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { isListKnown } from '../../core/listState.ts'
import { useStorageUsageQuery } from '../../data/administration/storedFiles.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ListPanel } from '../../shell/kit/lists/ListPanel.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { useRecord } from '../../shell/kit/useRecord.ts'
import { RefreshButton } from '../../shell/refresh/RefreshButton.tsx'
import { AssetList } from './AssetList.tsx'
import { AssetUpload } from './AssetUpload.tsx'
import { UsageFigures, UsageFiguresSkeleton, UsageShares } from './usage.tsx'
import './storage.css'

const TEXTS = {
  loading: 'Loading asset usage…',
  needsInstitute: 'Select an institute to load storage usage.',
  forbidden: 'Access denied.',
  error: 'Failed to load assets.',
}

export const AssetStorageOverview = institutePage({}, function AssetStorageOverview({ instituteId }) {
  const query = useStorageUsageQuery(instituteId)
  const { status, errorMessage, summary, assets = [] } = useRecord(query)
  const isLoadingInstitute = useInstituteContext().status === 'loading'

  return (
    <PageStack>
      <Card>
        <CardHeader
          title="Asset storage"
          hint="Real usage from stored files · upload via Logo or General"
          action={
            <>
              <Badge>Live data</Badge>
              {instituteId && <AssetUpload instituteId={instituteId} />}
              <RefreshButton onRefresh={query.refetch} disabled={isLoadingInstitute || !instituteId} />
            </>
          }
        />
        <CardBody className="tv-stack">
          <p className="tv-muted tv-text-small">
            Files upload through the backend (service role only). Buckets are private; download uses short-lived signed
            URLs after auth checks. Object paths are institute-scoped (
            <code className="tv-mono">{'{instituteId}/{assetId}/{file}'}</code>).
          </p>
          <ListPanel
            list={{ status, errorMessage, items: summary ? [summary] : [], refetch: query.refetch }}
            things="assets"
            texts={TEXTS}
            empty={{ icon: <HardDrive />, title: 'Storage usage', hint: 'No assets stored for this institute yet.' }}
            skeleton={<UsageFiguresSkeleton label={TEXTS.loading} />}
          >
            {([usage]) => usage && <UsageFigures usage={usage} />}
          </ListPanel>
        </CardBody>
      </Card>
      {summary && (
        <div className="tv-grid tv-grid--fit">
          <UsageShares
            title="By bucket"
            hint="Internal storage grouping"
            shares={summary.byBucket.map(({ bucket, ...share }) => ({ ...share, name: bucket.replaceAll('-', ' ') }))}
          />
          <UsageShares
            title="By category"
            hint="Aggregated from institute assets"
            shares={summary.byCategory.map(({ category, ...share }) => ({
              ...share,
              name: wordLabel(category),
            }))}
          />
        </div>
      )}
      {isListKnown({ status }) && <AssetList assets={assets} />}
    </PageStack>
  )
})
