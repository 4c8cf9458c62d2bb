/*
 * Fills the document pages with templates, generated documents, certificates from the ledger and
 * recommendations for certificates. Templates come first because the documents and certificates
 * take their ids and names from them. Students are picked by one generator with a fixed seed that
 * is shared by all three loops, so an extra draw in one loop changes the picks in those after it.
 * Active students and teachers must already be in the world.
 */
import type { DocumentWorkflowState } from '../../src/data/documents/documents.ts'
import type { DocumentTemplateDto } from '../../src/data/documents/documentTemplates.ts'
import { idFor } from '../kit/ids.ts'
import { addDays, timeOn, today } from '../kit/time.ts'
import type { World } from '../world.ts'
import { NEEMGROVE, PEEPAL_BANK, type Place } from './place.ts'
import { Random } from './random.ts'

const principal = idFor('account/vidya.hegde')
/**
 * The time is worked out on each call, so it follows the current day.
 */
const daysAgo = (days: number, clock = '11:00') => timeOn(addDays(today(), -days), clock)

type TemplatePlan = Pick<DocumentTemplateDto, 'name' | 'type' | 'category' | 'description'> &
  Partial<Pick<DocumentTemplateDto, 'status' | 'source' | 'tags'>>

const TEMPLATES: TemplatePlan[] = [
  {
    name: 'Transfer Certificate',
    type: 'document',
    category: 'official',
    description: 'Given to a student who leaves for another school.',
  },
  {
    name: 'Bonafide Letter',
    type: 'document',
    category: 'official',
    description: 'States that somebody studies here, for banks and passport offices.',
  },
  { name: 'Term Report', type: 'report', category: 'academic', description: 'Marks and attendance of one term.' },
  {
    name: 'Fee Statement',
    type: 'document',
    category: null,
    description: null,
    status: 'draft',
  },
  {
    name: 'Hostel Letter',
    type: 'document',
    category: 'official',
    description: 'From the time when the school had a hostel.',
    status: 'archived',
  },
  {
    name: 'Winner of Sports Day',
    type: 'certificate',
    category: 'sports_winner',
    description: 'For the first three places.',
    source: 'custom',
    tags: ['korvo-hybrid-ledger'],
  },
  {
    name: 'Certificate of Merit',
    type: 'certificate',
    category: 'academic',
    description: 'For the best of each class.',
    source: 'custom',
    tags: ['korvo-hybrid-ledger'],
  },
]

/**
 * Stores one template for a place. The index only sets the age: the first is 190 days old and each
 * later one is a day younger, which keeps the creation times apart.
 */
function addTemplate(world: World, place: Place, plan: TemplatePlan, index: number) {
  const time = daysAgo(190 - index)
  const blocks = [
    { id: 'heading', type: 'heading', text: plan.name },
    { id: 'body', type: 'text', text: 'This is to certify that {{studentName}} of {{classLabel}} …' },
  ]
  // The plan is spread after `source`, `status` and `tags`, so these three are defaults that a
  // plan may replace. The fields below the spread are the same for all templates.
  return world.documentTemplates.add({
    id: place.id(`document-template/${plan.name}`),
    instituteId: place.instituteId,
    source: 'institute',
    status: 'active',
    tags: [],
    ...plan,
    version: 1,
    blocks,
    previewAspect: 'a4',
    layoutMode: 'visual',
    visualTheme: null,
    visualFields: null,
    createdAt: time,
    updatedAt: time,
  })
}

export function addDocuments(world: World) {
  const place = NEEMGROVE
  const { instituteId } = place
  // Peepal Bank gets just the bonafide letter, taken by its position in the list.
  addTemplate(world, PEEPAL_BANK, TEMPLATES[1]!, 0)
  const templates = TEMPLATES.map((plan, index) => addTemplate(world, place, plan, index))
  // The names are bound by position, and the gaps skip the term report, the fee statement and the
  // hostel letter. Moving an entry in `TEMPLATES` would attach documents and certificates to
  // another template.
  const [transfer, bonafide, , , , winner, merit] = templates

  const random = new Random('neemgrove/document')
  const students = world.students.where({ instituteId, status: 'active' })
  const states: DocumentWorkflowState[] = [
    ...Array.from({ length: 12 }, () => 'published' as const),
    'rejected',
    'admin_review',
    'teacher_review',
    'draft',
  ]
  // Counts the documents by the year of publication, so the numbers start again at 1 each year. If
  // four were published last year, the fifth is the first of this year and ends in 000001.
  const numbers = new Map<string, number>()
  for (const [index, workflowState] of states.entries()) {
    const template = index % 3 === 0 ? transfer! : bonafide!
    const student = random.pick(students)
    // The ages fall from 150 days for the first to 150 - 15 * 9 = 15 days for the last of the 16
    // documents. The published ones are the 12 oldest, and the one still in draft is the newest.
    const day = 150 - index * 9
    const published = workflowState === 'published'
    // Publication follows one day after creation: the first document was made 150 days ago and
    // published 149 days ago. The certificate number, the visibility in the portal and the time of
    // the last update depend on this state too.
    const publishedAt = published ? daysAgo(day - 1, '16:00') : null
    const year = publishedAt?.slice(0, 4) ?? ''
    numbers.set(year, (numbers.get(year) ?? 0) + 1)
    const { classLabel, sectionLabel, rollNo, admissionNumber } = student
    // The index keeps the key unique when the same student is picked twice for the same template.
    const generationKey = `first-data:${template.id}:${student.id}:${index}`
    world.generatedDocuments.add({
      id: place.id(`document/${index}`),
      instituteId,
      templateId: template.id,
      studentId: student.id,
      teacherId: null,
      title: template.name,
      type: template.type,
      recipientName: student.displayName,
      recipientRef: admissionNumber,
      payload: { generationKey, classLabel, sectionLabel, rollNo, admissionNumber },
      status: workflowState,
      workflowState,
      certificateNumber: published ? `DOC/${year}/${String(numbers.get(year)).padStart(6, '0')}` : null,
      publishedAt,
      portalVisibility: published ? 'visible' : null,
      rejectionReason: workflowState === 'rejected' ? 'The date of birth differs from the register.' : null,
      generatedByUserId: principal,
      createdAt: daysAgo(day),
      updatedAt: publishedAt ?? daysAgo(day),
    })
  }

  for (let sequence = 1; sequence <= 20; sequence++) {
    const template = sequence % 2 ? winner! : merit!
    const guest = sequence === 7
    // Drawn for the guest as well, although the result is not used there, so that the picks after
    // it do not depend on which certificate goes to the guest.
    const student = random.pick(students)
    // The first certificate was issued 162 days ago and the twentieth 10 days ago, so a higher
    // number always means a later issue.
    const issuedAt = daysAgo(170 - sequence * 8)
    // All of this year, so that the next number is always 21.
    const year = Number(today().slice(0, 4))
    // Single sequence numbers carry the special cases: 4 is revoked, 7 went to a club and has no
    // student, 9 is superseded and 12 has a stored file. The others are issued to students and
    // have no asset path.
    world.ledgerCertificates.add({
      id: place.id(`certificate/${sequence}`),
      instituteId,
      certificateNumber: `CERT/${year}/${String(sequence).padStart(6, '0')}`,
      sequence,
      year,
      studentId: guest ? null : student.id,
      recipientName: guest ? 'Town Football Club' : student.displayName,
      recipientRef: guest ? null : student.admissionNumber,
      category: template === winner ? 'Sports & activities' : 'Academic',
      templateId: template.id,
      templateVersion: 1,
      templateName: template.name,
      issuedAt,
      issuedByUserId: principal,
      fileKind: 'pptx',
      status: sequence === 4 ? 'revoked' : sequence === 9 ? 'superseded' : 'issued',
      assetPath: sequence === 12 ? `${instituteId}/certificates/${sequence}.pptx` : null,
    })
  }

  // `as const` keeps the statuses as literal types instead of plain strings, and each entry as a
  // tuple that can be taken apart by position.
  const achievements = [
    ['First place, 100 m sprint', 'pending', 2],
    ['Best model of the science fair', 'pending', 5],
    ['Second place, chess', 'dismissed', 40],
  ] as const
  for (const [index, [achievementTitle, status, days]] of achievements.entries()) {
    const { displayName, classLabel, sectionLabel } = random.pick(students)
    world.certificateRecommendations.add({
      id: place.id(`recommendation/${index}`),
      instituteId,
      achievementTitle,
      studentName: displayName,
      studentClassLabel: `${classLabel}-${sectionLabel}`,
      recommendedByName: random.pick(world.teachers.where({ instituteId })).displayName,
      createdAt: daysAgo(days),
      status,
      issuedCertificateId: null,
    })
  }
}
