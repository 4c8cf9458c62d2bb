/*
 * Lists people with links to their photos and takes uploads. A person's record holds only the path
 * of a file in `world.files`; the link and its expiry are made anew for each answer and never
 * stored. An upload is checked, saved under a new path and entered in the record, and only then is
 * the former file deleted.
 */
import type { PersonPhotoDto, PhotoUploadResultDto, SignedPhotoDto } from '../../src/data/people/photos.ts'
import type { Api, Call } from '../kit/api.ts'
import { newId } from '../kit/ids.ts'
import { readImage } from '../kit/images.ts'
import { matches, sortedBy } from '../kit/lists.ts'
import { invalid, notFound, tooLarge } from '../kit/refusal.ts'
import type { Table } from '../kit/table.ts'
import type { World } from '../world.ts'

/**
 * Equals 819,200 bytes. A file of exactly this size is still accepted.
 */
const MOST_BYTES = 800 * 1024
const LONGEST_SIDE = 1200

interface Photographed {
  id: string
  instituteId: string
  displayName: string
  /**
   * Optional because students are shown with their emergency contact instead.
   */
  phone?: string | null
  photoAssetPath: string | null
}

async function signed(call: Call, path: string): Promise<SignedPhotoDto> {
  const { url, expiresAt } = await call.signedUrl(path)
  return { photoSignedUrl: url, photoExpiresAt: expiresAt }
}

async function entry(call: Call, person: Photographed): Promise<PersonPhotoDto> {
  const { id, displayName, phone = null, photoAssetPath } = person
  // People without a photo stay in the list, with null for both link fields.
  const link = photoAssetPath ? await signed(call, photoAssetPath) : { photoSignedUrl: null, photoExpiresAt: null }
  return { id, displayName, phone, photoAssetPath, ...link }
}

async function storePhoto(call: Call, folder: string, personId: string): Promise<string> {
  // A body that cannot be read as a form ends in the same refusal as a form without a file.
  const file = (await call.request.formData().catch(() => null))?.get('file')
  if (!(file instanceof Blob)) throw invalid({ file: 'is missing' })
  // The size is checked before the content is copied into memory and examined.
  if (file.size > MOST_BYTES) throw tooLarge('A photo may have at most 800 KB.')
  const content = new Uint8Array(await file.arrayBuffer())
  // The content decides the type, which is also the one stored. The type declared by the client is
  // not used.
  const image = readImage(content)
  if (!image) throw invalid('A photo must be a JPEG or WebP image.')
  if (Math.max(image.width, image.height) > LONGEST_SIDE)
    throw invalid(`A photo may be at most ${LONGEST_SIDE} pixels wide and high.`)
  // The new ID gives each upload its own path, so a link to the former photo never shows the new
  // one.
  const path = `${folder}/${personId}/${newId()}`
  return call.world.files.save({ id: path, type: image.type, content }).id
}

/** The tables of people with photos, by the word that names them in the URL. */
const photographed = ({ students, teachers, transportDrivers: drivers }: World) =>
  ({ students, teachers, drivers }) as unknown as Record<'students' | 'teachers' | 'drivers', Table<Photographed>>

/** The teachers or drivers whose name matches the search. `tell` adds further fields to each. */
async function listed<T extends Photographed>(
  call: Call,
  people: Table<T>,
  tell: (person: T) => Partial<PersonPhotoDto>,
) {
  const ofHere = { instituteId: call.institute() } as Partial<T>
  const found = people.where(ofHere).filter(({ displayName }) => matches(call.query('q') ?? '', [displayName]))
  const inOrder = sortedBy(found, ({ displayName }) => [displayName])
  // The links are signed side by side, but the result keeps the sorted order.
  return Promise.all(inOrder.map(async (person) => ({ ...(await entry(call, person)), ...tell(person) })))
}

export function photos(api: Api) {
  api.get('/photos/teachers', (call) => listed(call, call.world.teachers, ({ department }) => ({ department })))
  api.get('/photos/drivers', (call) =>
    listed(call, call.world.transportDrivers, ({ licenseNumber }) => ({ licenseNumber })),
  )

  api.get('/photos/students', async (call) => {
    const instituteId = call.institute()
    const [classId, sectionId] = [call.queryId('class_id'), call.queryId('section_id')]
    const seats = call.world.enrollments.where({ instituteId, classId, sectionId, status: 'active' })
    // Sorts by number first, so "2" comes before "10", and then by the text. A roll number that is
    // missing or not a number, such as "A1", counts as 0 and comes first.
    const seated = sortedBy(seats, ({ rollNo }) => [Number(rollNo) || 0, rollNo])
      .map(({ studentId, rollNo }) => ({ student: call.world.students.get(studentId)!, rollNo }))
      .filter(({ student }) => matches(call.query('q') ?? '', [student.displayName]))
    return Promise.all(
      seated.map(async ({ student, rollNo }) => ({
        ...(await entry(call, { ...student, phone: student.emergencyContact })),
        classLabel: call.world.classes.get(classId)?.name ?? null,
        sectionLabel: call.world.sections.get(sectionId)?.name ?? null,
        rollNo,
      })),
    )
  })

  api.get('/photos/signed-url', async (call) => {
    const people: Record<string, Table<Photographed>> = photographed(call.world)
    // The word in the URL is singular: "student" finds the table `students`. A missing or unknown
    // kind finds no table and is refused.
    const ofKind = people[`${call.query('kind')}s`]
    if (!ofKind) throw invalid({ kind: 'must be one of student, teacher, driver' })
    const person = ofKind.get(call.queryId('id'))
    if (!person) throw notFound('This person')
    // The URL names no institute, so it is taken from the person. This has to happen before the
    // answer tells whether there is a photo.
    call.enter(person.instituteId)
    if (!person.photoAssetPath) throw notFound('A photo of this person')
    return signed(call, person.photoAssetPath)
  })

  for (const kind of ['students', 'teachers', 'drivers'] as const)
    api.post(`/photos/${kind}/:id`, async (call): Promise<PhotoUploadResultDto> => {
      const people = photographed(call.world)[kind]
      const { id, photoAssetPath: old } = call.record(people)
      // A refused upload throws here, before the record or the former file is touched, so the
      // person keeps the old photo.
      const photoAssetPath = await storePhoto(call, kind, id)
      people.change(id, { photoAssetPath })
      // Comes last, so the record never points to a file that is already deleted.
      if (old) call.world.files.delete(old)
      return { person: { id }, photoAssetPath, ...(await signed(call, photoAssetPath)) }
    })
}
