/*
 * Adds administration data for one institute: two unusual members, a public profile, files and a
 * recycle bin. It builds on records that must already exist, namely the settings of the institute
 * and its students, both active and inactive. A file consists of two records, the content in files
 * and its description in assets, joined by objectPath. Items in the bin carry full copies of the
 * deleted records, which are no longer found in their own tables.
 */
import type { InstituteProfile } from '../../src/core/institute/profile.ts'
import { writeCsv } from '../kit/csv.ts'
import { idFor } from '../kit/ids.ts'
import { drawPdf } from '../kit/pdf.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import type { SharedSecrets } from './accounts.ts'
import { drawLeaf } from './drawing.ts'
import { NEEMGROVE as place } from './place.ts'

const { instituteId } = place
const HOUR = 3_600_000

/**
 * Both accounts are active; being invited is a state of the membership alone. Unlike the people of
 * addAccounts, these two get no staff login here.
 */
function addMembers(world: World, secrets: SharedSecrets) {
  const people = [
    // Invited by phone number, so neither the e-mail address nor the name is known yet.
    { key: 'invited', name: '', email: `${idFor('invited')}@accounts.invalid`, status: 'invited', role: 'staff' },
    // Has a role that the platform no longer offers.
    {
      key: 'librarian',
      name: 'Rekha Iyer',
      email: 'rekha.iyer.library@neemgrove.example',
      status: 'active',
      role: 'librarian',
    },
  ] as const
  const time = timeOn(addDays(today(), -20))
  for (const { key, name, email, status, role } of people) {
    const id = idFor(`account/${key}`)
    const profile = { phone: null, avatarUrl: null, operator: false }
    world.accounts.add({ id, email, displayName: name, status: 'active', ...profile, ...secrets })
    world.memberships.add({
      id: place.id(`membership/${key}`),
      instituteId,
      userId: id,
      status,
      roles: [role],
      createdAt: time,
      updatedAt: time,
    })
  }
}

/**
 * The drawing is embedded as a data URL. It has to be encoded, because a raw "#" in the SVG would
 * end the URL early.
 */
const profile = (): InstituteProfile => ({
  name: 'Neemgrove School',
  founded: '1987',
  founder: 'Sharada Hegde',
  principal: 'Vidya Hegde',
  vision: 'Every child of Ashapur learns to think, to make and to care.',
  mission: 'Small classes, open doors and a garden that the pupils look after themselves.',
  ranking: 'Among the ten best schools of the district',
  logo: '',
  profilePhoto: `data:image/svg+xml,${encodeURIComponent(drawLeaf())}`,
  phone: '+91 90000 00001',
  email: 'office@neemgrove.example',
  address: '12 Garden Street, Ashapur',
  history: [
    { year: '1987', event: 'Opened with 40 children in two rooms.' },
    { year: '2004', event: 'The science wing was built.' },
    { year: '2019', event: 'First school of the town that runs on the sun.' },
  ],
  awards: [
    { title: 'Green School', year: '2020', body: 'District Council' },
    { title: 'Best School Library', year: '2023', body: 'Readers of Ashapur' },
  ],
  achievements: ['Three pupils in the national mathematics final', 'Winners of the district football cup'],
  customFields: [
    {
      id: 'clubs',
      title: 'Clubs',
      entries: [
        {
          id: 'chess',
          heading: 'Chess club',
          year: '1995',
          subheading: 'Every Saturday',
          fields: [{ id: 'room', label: 'Room', value: 'Library' }],
        },
      ],
    },
  ],
})

interface FilePlan {
  name: string
  category?: string
  bucket?: string
  content?: string
}

/**
 * Runs while the files are being added, so the list shows the active students of that moment and
 * does not follow later changes.
 */
const csvOfStudents = (world: World) =>
  writeCsv([
    ['Name', 'Class', 'Section', 'Admission number'],
    ...world.students
      .where({ instituteId, status: 'active' })
      .map((student) => [student.displayName, student.classLabel, student.sectionLabel, student.admissionNumber]),
  ])

function addFile(world: World, { name, category = 'general', bucket = 'institute-files', content }: FilePlan) {
  // The id depends on the name alone, so two files with the same name would share an id and a
  // path.
  const id = place.id(`file/${name}`)
  const objectPath = `${instituteId}/${id}/${name}`
  // Without given content the file becomes a PDF titled with its own name, such as "House rules"
  // for "House rules.pdf".
  const text = content ?? drawPdf(name.replace('.pdf', ''), ['Neemgrove School', 'Ashapur'])
  // Looks at the part after the last dot: "Leaf.svg" gives image/svg+xml. An ending that is not in
  // the table falls back to PDF, so a new kind of file needs an entry here.
  const type = { svg: 'image/svg+xml', csv: 'text/csv' }[name.split('.').at(-1)!] ?? 'application/pdf'
  world.files.add({ id: objectPath, type, content: () => text, downloadName: name })
  const details = { fileName: name, byteSize: text.length, category, visibility: 'institute' }
  return world.assets.add({ id, instituteId, bucket, objectPath, ...details })
}

function addFiles(world: World) {
  const files: FilePlan[] = [
    { name: 'Leaf.svg', category: 'institute_logo', content: drawLeaf() },
    { name: 'House rules.pdf' },
    { name: 'Fire drill plan.pdf' },
    { name: 'Students of the year.csv', content: csvOfStudents(world) },
    { name: 'Canteen menu.pdf' },
    { name: 'Sports day programme.pdf', category: 'event', bucket: 'event-media' },
    { name: 'Science fair poster.svg', category: 'event', bucket: 'event-media', content: drawLeaf() },
  ]
  for (const file of files) addFile(world, file)
  // The second add repeats the id and the path, so the asset without name and size still points to
  // stored content.
  const nameless = addFile(world, { name: 'unnamed.pdf' })
  world.assets.add({ ...nameless, fileName: null, byteSize: null })
}

function addRecycleBin(world: World) {
  // Must stay equal to the key from which addAccounts derives the id of this account.
  const deletedByUserId = idFor('account/vidya.hegde')
  const deleted = (key: string, hoursAgo: number) => ({
    id: place.id(`recycled/${key}`),
    instituteId,
    deletedAt: new Date(Date.now() - hoursAgo * HOUR).toISOString(),
    deletedByUserId,
  })
  // An inactive student serves as the model. If there were none, the spread below would not fail
  // but would leave the record without most of its fields.
  const [model] = world.students.where({ instituteId, status: 'inactive' })
  // The copy gets its own id, name and admission number, so it cannot be confused with the student
  // it was made from.
  const student = { ...model!, id: place.id('student/recycled'), firstName: 'Omkar', surname: 'Sen' }
  const displayName = `${student.firstName} ${student.surname}`
  world.recycleItems.add({
    ...deleted('student', 48),
    module: 'Students',
    title: displayName,
    records: { students: [{ ...student, displayName, admissionNumber: 'NE-0000' }] },
  })
  for (const [key, hoursAgo, title] of [
    ['old', 83.5 * 24, 'Old bus plan.pdf'],
    ['untitled', 48, ''],
  ] as const) {
    // When the title is empty, the file still needs a name for its path, while the copy in the bin
    // has null as fileName.
    const asset = addFile(world, { name: title || 'scan.pdf' })
    // Just the asset goes. The content stays under objectPath, where the asset copied into the
    // item can still find it.
    world.assets.delete(asset.id)
    const records = { assets: [{ ...asset, fileName: title || null }] }
    world.recycleItems.add({ ...deleted(key, hoursAgo), module: 'Storage', title, records })
  }
}

export function addAdministration(world: World, secrets: SharedSecrets) {
  addMembers(world, secrets)
  // Keeps the other fields of the settings record but replaces the inner settings object as a
  // whole, so anything it held before is lost.
  world.settings.add({ ...world.settings.get(instituteId)!, settings: { profile: profile() } })
  addFiles(world)
  addRecycleBin(world)
}
