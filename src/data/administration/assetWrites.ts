import { getAdminApiClient } from '../../core/api/admin.ts'
import { UPLOAD_TIMEOUT_MS } from '../../core/api/client.ts'
import { requireUuid } from '../../core/api/ids.ts'
import { withQuery } from '../../core/api/lists.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { StoredAssetDto } from './storedFiles.ts'

interface AssetUpload {
  instituteId: Uuid
  purpose: 'logo' | 'general'
  file: File
  visibility?: string
}

/** Puts a file into the institute's storage. */
export async function uploadAsset(
  { instituteId, purpose, file, visibility }: AssetUpload,
  client = getAdminApiClient(),
) {
  const institute_id = requireUuid(instituteId, 'institute_id')
  const form = new FormData()
  form.append('institute_id', institute_id)
  form.append('purpose', purpose)
  form.append('file', file)
  if (visibility) form.append('visibility', visibility)
  const recognise = {
    in: withQuery('/api/v1/assets', { institute_id }),
    like: { fileName: file.name, byteSize: file.size },
  }
  return client.uploadForm<StoredAssetDto>('/api/v1/assets/upload', form, { recognise, timeoutMs: UPLOAD_TIMEOUT_MS })
}

/** Moves a file to the recycle bin. */
export async function deleteAsset(assetId: Uuid, client = getAdminApiClient()) {
  await client.delete(`/api/v1/assets/${requireUuid(assetId, 'asset_id')}`)
}
