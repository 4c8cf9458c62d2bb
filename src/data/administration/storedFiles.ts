import { getAdminApiClient } from '../../core/api/admin.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { type AdminLoadResult, loadForInstitute } from '../loading.ts'

export interface StoredAssetDto {
  id: Uuid
  instituteId: Uuid
  /** "institute-files" */
  bucket: string
  objectPath: string
  fileName: string | null
  byteSize: number | null
  /** "institute_logo", "general" */
  category: string
  /** "institute" */
  visibility: string
}

interface UsageShare {
  count: number
  bytes: number
}

export interface StorageUsageDto {
  totalAssets: number
  totalBytes: number
  byCategory: (UsageShare & { key: string })[]
  byBucket: (UsageShare & { key: string })[]
}

export interface StorageUsageSummary {
  totalAssets: number
  totalBytes: number
  byCategory: (UsageShare & { category: string })[]
  byBucket: (UsageShare & { bucket: string })[]
}

async function listAssets(
  { instituteId, category, bucket }: { instituteId: Uuid; category?: string; bucket?: string },
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<StoredAssetDto[]>(withQuery('/api/v1/assets', { institute_id, category, bucket }))
}

/** URL for downloading the file, valid for a few minutes. */
export async function getAssetSignedUrl(assetId: Uuid, client = getAdminApiClient()) {
  const path = `/api/v1/assets/${requireUuid(assetId, 'asset id')}/signed-url`
  return client.get<{ signedUrl: string }>(path)
}

async function getStorageUsage(instituteId: Uuid, client = getAdminApiClient()) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  return client.get<StorageUsageDto>(withQuery('/api/v1/storage/usage', { institute_id }))
}

function storageUsageDtoToSummary({ byCategory, byBucket, ...totals }: StorageUsageDto): StorageUsageSummary {
  return {
    ...totals,
    byCategory: byCategory.map(({ key: category, ...share }) => ({ category, ...share })),
    byBucket: byBucket.map(({ key: bucket, ...share }) => ({ bucket, ...share })),
  }
}

type StorageUsageResult = AdminLoadResult<
  { summary: StorageUsageSummary; assets: StoredAssetDto[] },
  { summary: null; assets: StoredAssetDto[] }
>

export async function loadStorageUsage(instituteId: Uuid | null): Promise<StorageUsageResult> {
  const load = async (id: Uuid) => {
    const [assets, usage] = await Promise.all([listAssets({ instituteId: id }), getStorageUsage(id)])
    return assets.length > 0 ? { summary: storageUsageDtoToSummary(usage), assets } : null
  }
  return loadForInstitute(instituteId, { summary: null, assets: [] }, load, 'Failed to load assets')
}

export const storageUsageQuery = instituteQuery(adminQueryKeys.storage, loadStorageUsage)
export const useStorageUsageQuery = adminQueryHook(storageUsageQuery)
