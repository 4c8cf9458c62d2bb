import { Download, Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatBytes } from '../../core/files/fileSize.ts'
import { wordLabel } from '../../core/format/words.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../../core/listState.ts'
import { deleteAsset } from '../../data/administration/assetWrites.ts'
import { getAssetSignedUrl, type StoredAssetDto } from '../../data/administration/storedFiles.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { openFile } from '../../shell/links/openInNewWindow.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'

const nameOf = ({ fileName, objectPath }: StoredAssetDto) => fileName || objectPath

const columns: DataColumn<StoredAssetDto>[] = [
  { head: 'File', cell: fileCell },
  {
    head: 'Category',
    cell: ({ category, visibility }) => (
      <div className="tv-row tv-row--nowrap">
        <Badge>{wordLabel(category)}</Badge>
        <Badge tone="info">{visibility}</Badge>
      </div>
    ),
    width: '15rem',
    phone: 'plain',
  },
]

function fileCell(asset: StoredAssetDto) {
  const { bucket, objectPath, byteSize } = asset
  return (
    <>
      <div className="tv-truncate">{nameOf(asset)}</div>
      <div className="tv-asset-place" title={`${bucket}/${objectPath}`}>
        <span className="tv-truncate">
          {bucket}/{objectPath}
        </span>
        {byteSize != null && <span> · {formatBytes(byteSize)}</span>}
      </div>
    </>
  )
}

export function AssetList({ assets }: { assets: readonly StoredAssetDto[] }) {
  const mayDelete = resolveWritesEnabled(useInstituteContext())
  const { busy, write } = useWrite('storage')
  const [deletingId, setDeletingId] = useState<Uuid | null>(null)

  function remove(asset: StoredAssetDto) {
    setDeletingId(asset.id)
    void write(() => deleteAsset(asset.id), { done: `Deleted ${nameOf(asset)}`, failed: 'Failed to delete asset' })
  }

  const actions = (asset: StoredAssetDto) => (
    <div className="tv-row tv-row--nowrap tv-row--end">
      <DownloadButton asset={asset} />
      {mayDelete && (
        <Button
          type="button"
          size="sm"
          variant="ghost"
          aria-label={`Delete ${asset.fileName || asset.id}`}
          title="Delete"
          loading={busy && asset.id === deletingId}
          disabled={busy && asset.id !== deletingId}
          onClick={() => remove(asset)}
        >
          {!(busy && asset.id === deletingId) && <Trash2 aria-hidden="true" />}
        </Button>
      )}
    </div>
  )

  return (
    <Card className="tv-assets">
      <CardHeader title="Assets" hint="Files for this institute · deleted items go to recycle bin" />
      {assets.length === 0 ? (
        <CardBody className="tv-muted">No asset metadata rows for this institute.</CardBody>
      ) : (
        <DataTable label="Assets" rows={assets} columns={columns} actions={actions} rowHeight={56} cardHeight={96} />
      )}
    </Card>
  )
}

function DownloadButton({ asset: { id, fileName } }: { asset: StoredAssetDto }) {
  const download = () => openFile(async () => (await getAssetSignedUrl(id)).signedUrl)
  return (
    <TaskButton
      size="sm"
      variant="ghost"
      aria-label={`Download ${fileName || id}`}
      title="Download"
      icon={<Download aria-hidden="true" />}
      run={download}
      failed="Download failed"
    />
  )
}
