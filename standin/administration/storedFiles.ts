/*
 * Stores uploaded files, hands out temporary links to them and sums up the storage in use. An
 * upload becomes two records: the content in `world.files` and the description in `world.assets`,
 * joined by `objectPath`. Deleting moves only the description to the recycle bin, so a restore
 * finds the content still there.
 */
import type { StorageUsageDto, StoredAssetDto } from '../../src/data/administration/storedFiles.ts'
import type { Api, Call } from '../kit/api.ts'
import { newId } from '../kit/ids.ts'
import { isPicture } from '../kit/images.ts'
import { groupedBy } from '../kit/lists.ts'
import { invalid, tooLarge } from '../kit/refusal.ts'
import { recycle } from './recycleBin.ts'

const MOST_BYTES = 25 * 1024 * 1024
const LINK_SECONDS = 5 * 60

/**
 * Maps the purpose sent by the client to the stored category; a purpose without an entry is
 * refused.
 */
const CATEGORIES: Record<string, string> = { logo: 'institute_logo', general: 'general' }

async function upload(call: Call) {
  // A body that cannot be read as a form becomes null, and its fields then read as undefined.
  const form = await call.request.formData().catch(() => null)
  const instituteId = call.enter(call.instituteOf(form?.get('institute_id')))
  const file = form?.get('file')
  const category = CATEGORIES[String(form?.get('purpose'))]
  if (!(file instanceof File)) throw invalid({ file: 'is missing' })
  if (!category) throw invalid({ purpose: 'must be one of logo, general' })
  // Exactly 25 MB, or 26,214,400 bytes, is still accepted. The check comes before the content is
  // copied into an array.
  if (file.size > MOST_BYTES) throw tooLarge('A file may have at most 25 MB.')
  const content = new Uint8Array(await file.arrayBuffer())
  if (category === 'institute_logo' && !isPicture(content))
    throw invalid('A logo must be a PNG, JPEG, WebP or SVG image.')

  const id = newId()
  // Replace slashes, because the client chooses the name and must not reach another folder.
  const fileName = file.name.replace(/[/\\]/g, '_') || 'file'
  // The new id in the path keeps two uploads with the same file name apart.
  const objectPath = `${instituteId}/${id}/${fileName}`
  const type = file.type || 'application/octet-stream'
  // The path serves as the id, which is how signing and purging find the content again.
  call.world.files.save({ id: objectPath, type, content, downloadName: fileName })
  return call.world.assets.save({
    id,
    instituteId,
    bucket: 'institute-files',
    objectPath,
    fileName,
    byteSize: content.length,
    category,
    visibility: 'institute',
  })
}

function usageOf(assets: StoredAssetDto[]): StorageUsageDto {
  const bytesOf = (files: StoredAssetDto[]) => files.reduce((sum, { byteSize }) => sum + (byteSize ?? 0), 0)
  // Groups the assets by one key. Two general files of 100 and 50 bytes and a logo of 30 give
  // `general` with count 2 and 150 bytes, and `institute_logo` with count 1 and 30 bytes.
  const shares = (keyOf: (asset: StoredAssetDto) => string) =>
    Array.from(groupedBy(assets, keyOf), ([key, files]) => ({ key, count: files.length, bytes: bytesOf(files) }))
  return {
    totalAssets: assets.length,
    totalBytes: bytesOf(assets),
    byCategory: shares(({ category }) => category),
    byBucket: shares(({ bucket }) => bucket),
  }
}

export function storedFiles(api: Api) {
  api.get('/assets', (call) => call.records(call.world.assets, 'category', 'bucket'))
  api.post('/assets/upload', upload)
  api.get('/assets/:id/signed-url', async (call) => {
    const { objectPath } = call.record(call.world.assets)
    return { signedUrl: (await call.signedUrl(objectPath, LINK_SECONDS)).url }
  })
  api.delete('/assets/:id', (call) => {
    const asset = call.recordToDelete(call.world.assets)
    // With no asset to delete, the request ends here without adding an entry to the bin.
    if (!asset) return
    const { instituteId, fileName, category } = asset
    const entry = { instituteId, module: 'Storage', title: fileName ?? '', subtitle: category }
    recycle(call, entry, { assets: [asset] })
  })
  api.get('/storage/usage', (call) => usageOf(call.records(call.world.assets)))
}
