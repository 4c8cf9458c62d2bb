import { beforeAll, expect, test } from 'vitest'
import { NEEMGROVE } from './firstData/place.ts'
import { startStandin, type TestClient } from './testing.ts'

const { as, fetch } = startStandin()
const { instituteId } = NEEMGROVE
const query = `?institute_id=${instituteId}`
let vidya: TestClient

beforeAll(async () => {
  vidya = await as('vidya.hegde')
})

/**
 * Builds the multipart body of an upload. Only the purpose and the file vary, so the same file can
 * be sent once as a logo and once as a general file.
 */
function fileForm(purpose: string, file: File) {
  const form = new FormData()
  for (const [name, value] of Object.entries({ institute_id: instituteId, purpose, visibility: 'institute' }))
    form.append(name, value)
  form.append('file', file)
  return form
}

test('a stored file counts as usage, can be deleted and restored, and is gone after a purge', async () => {
  const usage = async () => (await vidya.get(`/storage/usage${query}`)).data
  const before = await usage()
  // Both the content and the name are hostile on purpose: a script in HTML, and a name that climbs
  // out of its folder.
  const page = new File(['<script>alert(1)</script>'], '../../page.html', { type: 'text/html' })
  // The purpose `logo` requires picture content, so the same HTML that is accepted as `general`
  // below is refused here.
  expect(await vidya.post('/assets/upload', fileForm('logo', page))).toMatchObject({ status: 400 })
  const { data: asset } = await vidya.post('/assets/upload', fileForm('general', page))
  const { totalBytes, totalAssets, byCategory } = await usage()
  expect([totalAssets, totalBytes]).toEqual([before.totalAssets + 1, before.totalBytes + page.size])
  // Each asset falls into exactly one category, so the shares must add up to the total.
  expect(byCategory.reduce((sum: number, { bytes }: { bytes: number }) => sum + bytes, 0)).toBe(totalBytes)

  const { signedUrl } = (await vidya.get(`/assets/${asset.id}/signed-url`)).data
  // The request carries nothing but the URL, so the link alone has to be enough to open the file.
  const open = () => fetch(new Request(signedUrl))
  const { headers } = await open()
  // An uploaded HTML file is downloaded, never shown as a page of this origin.
  expect(headers.get('content-disposition')).toMatch(/^attachment; .*\.\._\.\._page\.html$/)
  expect(headers.get('x-content-type-options')).toBe('nosniff')

  const bin = async () => (await vidya.get(`/recycle/items${query}`)).data
  await vidya.delete(`/assets/${asset.id}`)
  // An asset in the recycle bin does not count as usage, though its content is still stored for a
  // restore.
  expect(await usage()).toEqual(before)
  await vidya.post(`/recycle/items/${(await bin())[0].id}/restore`)
  expect((await usage()).totalAssets).toBe(before.totalAssets + 1)
  await vidya.delete(`/assets/${asset.id}`)
  // The bin lists the newest deletion first, so the first entry is the asset deleted just before.
  const [entry] = await bin()
  await vidya.post(`/recycle/items/${entry.id}/purge`)
  // The link was signed before the purge, yet it finds nothing, because purging removes the
  // content and not just the record.
  expect((await open()).status).toBe(404)
  expect(await vidya.post(`/recycle/items/${entry.id}/purge`)).toMatchObject({ status: 404 })
})

test('a restored notice is unchanged', async () => {
  const notices = async () => (await vidya.get(`/announcements${query}`)).data
  const before = await notices()
  await vidya.delete(`/announcements/${before[0].id}`)
  // Only the first notice may disappear; the rest must keep their content and order.
  expect(await notices()).toEqual(before.slice(1))
  const { data: bin } = await vidya.get(`/recycle/items${query}`)
  expect(bin[0]).toMatchObject({ module: 'Announcements', title: before[0].title })
  await vidya.post(`/recycle/items/${bin[0].id}/restore`)
  // Comparing the whole list also proves that the notice returns to its old position with its
  // fields untouched.
  expect(await notices()).toEqual(before)
})

test('a role removed from the catalogue stays with its holder and cannot be given to others', async () => {
  const { data: members } = await vidya.get(`/memberships${query}`)
  const codes = new Set((await vidya.get('/roles')).data.map(({ code }: { code: string }) => code))
  // Relies on the first data having a member whose first role is missing from the catalogue.
  const old = members.find(({ roles }: { roles: string[] }) => !codes.has(roles[0]!))
  const change = (id: string) => vidya.patch(`/memberships/${id}`, { roles: ['staff', old.roles[0]] })
  expect(await change(old.id)).toMatchObject({ status: 200, data: { roles: ['staff', old.roles[0]] } })
  // The same roles are refused here because this member does not hold the old one already.
  expect(await change(members[0].id)).toMatchObject({ status: 400 })
})

test('people change their own profile, and everybody sees the new name', async () => {
  const ravi = await as('ravi.das')
  const { data: me } = await ravi.get('/me')
  expect(await vidya.patch(`/profiles/${me.user.id}`, { display_name: 'X' })).toMatchObject({ status: 403 })
  await ravi.patch(`/profiles/${me.user.id}`, { display_name: 'Ravi K. Das' })
  expect((await ravi.get('/me')).data.profile.displayName).toBe('Ravi K. Das')
  // Memberships look the name up in the account at each request, so the change shows here without
  // touching the membership.
  expect((await vidya.get(`/memberships${query}&user_id=${me.user.id}`)).data).toMatchObject([
    { displayName: 'Ravi K. Das' },
  ])
})
