import { FileText, HardDrive, Trash2 } from 'lucide-react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { Badge } from '../shell/kit/Badge.tsx'
import { OfflineSyncStatusBar } from '../shell/offline/OfflineSyncStatusBar.tsx'
import { AssetStorageOverview } from './storage/AssetStorageOverview.tsx'
import { DocumentRegistryMovedNotice } from './storage/DocumentRegistryMovedNotice.tsx'
import { RecycleBinPanel } from './storage/RecycleBinPanel.tsx'
import { type PageTab, TabbedPage } from './TabbedPage.tsx'

const TABS: readonly PageTab[] = [
  {
    id: 'overview',
    label: 'Overview',
    icon: HardDrive,
    subtitle: 'Unlimited storage · usage by data type',
    content: AssetStorageOverview,
  },
  {
    id: 'documents',
    label: 'Documents',
    icon: FileText,
    subtitle: 'Document registry · verification & expiry',
    content: DocumentRegistryMovedNotice,
  },
  {
    id: 'recycle',
    label: 'Recycle Bin',
    icon: Trash2,
    subtitle: 'Soft delete · Recycle Bin · 90-day retention',
    content: RecycleBinPanel,
  },
]

function StoragePage() {
  return (
    <TabbedPage
      eyebrow="Operations"
      title={MODULE_LABELS.storage}
      tabs={TABS}
      above={<OfflineSyncStatusBar />}
      beside={<Badge tone="info">No storage limit</Badge>}
    />
  )
}

export { StoragePage as component }
