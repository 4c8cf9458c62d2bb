/*
 * Keeps parents and their links to students. Links are rows of their own and are joined to the
 * parent only when an answer is built. The general resource handles the parents, and separate
 * routes handle single links. Creating a parent can also create links and a portal account in the
 * same request.
 */
import type { ParentDto, ParentLinkDto } from '../../src/data/people/parents.ts'
import type { Api, Call } from '../kit/api.ts'
import {
  email,
  fixed,
  flag,
  id,
  idOf,
  list,
  nullable,
  object,
  oneOf,
  optional,
  orElse,
  phone,
  text,
} from '../kit/body.ts'
import { newId } from '../kit/ids.ts'
import { groupedBy } from '../kit/lists.ts'
import { conflict, invalid, notFound } from '../kit/refusal.ts'
import { resource } from '../kit/resource.ts'
import type { World } from '../world.ts'
import type { Parent, ParentLink } from './rows.ts'

/**
 * Shared by the link routes and by the links sent along with a new parent. The status is left out
 * because links of a new parent start as active.
 */
const linkFields = {
  studentId: fixed(idOf('students')),
  relationship: oneOf('mother', 'father', 'guardian'),
  isPrimary: orElse(flag, false),
  isEmergencyContact: orElse(flag, false),
}
const linkBody = { ...linkFields, status: orElse(oneOf('active', 'inactive'), 'active') }

/**
 * Names the fields singly so that `instituteId` and `parentId`, which the stored link also has,
 * stay out of the answer.
 */
const linkAnswer = (link: ParentLink): ParentLinkDto => ({
  id: link.id,
  studentId: link.studentId,
  relationship: link.relationship,
  isPrimary: link.isPrimary,
  isEmergencyContact: link.isEmergencyContact,
  status: link.status,
})

function answer(parents: Parent[], world: World): ParentDto[] {
  // Groups the links once for the whole list instead of searching them again for each parent. A
  // parent without links gets an empty list.
  const links = groupedBy(world.parentLinks.all(), ({ parentId }) => parentId)
  return parents.map((parent) => ({ ...parent, links: (links.get(parent.id) ?? []).map(linkAnswer) }))
}

/** The parent and the link in the URL. `link` is undefined if it does not exist. */
function linkOf(call: Call) {
  const parent = call.record(call.world.parents)
  const link = call.world.parentLinks.get(call.id('linkId'))
  // A link is reachable only through its own parent. Otherwise the URL of one parent could change
  // the link of another.
  if (link && link.parentId !== parent.id) throw notFound('This link')
  return { parent, link }
}

/** Creates a parent's portal account. Parents sign in with their phone number, so the e-mail address can be made up. */
export function openPortal(world: World, parent: Parent): string {
  const profile = { avatarUrl: null, status: 'active' as const, operator: false, pin: null }
  const userId = newId()
  // The ID makes the address unique, and the reserved ending `.invalid` never belongs to a real
  // mailbox.
  const address = `${userId}@accounts.invalid`
  const { name: displayName, phone: number } = parent
  // No password matches an empty hash: the first sign-in sets one.
  world.accounts.save({ id: userId, email: address, displayName, phone: number, password: ':', ...profile })
  // The parent is not changed here. The caller has to store this ID as `userProfileId`.
  return userId
}

export function parents(api: Api) {
  api.post('/parents/:id/links', (call) => {
    const { id: parentId, instituteId } = call.record(call.world.parents)
    const body = call.body(linkBody, instituteId)
    // The status is not compared, so an inactive link blocks a second one too. It has to be set to
    // active again instead.
    if (call.world.parentLinks.where({ parentId, studentId: body.studentId })[0])
      throw conflict('This parent is already linked with the student.')
    call.world.parents.change(parentId, {})
    return linkAnswer(call.world.parentLinks.save({ id: newId(), instituteId, parentId, ...body }))
  })

  api.patch('/parents/:id/links/:linkId', (call) => {
    const { parent, link } = linkOf(call)
    if (!link) throw notFound('This link')
    const change = call.change(linkBody, parent.instituteId)
    // The parent's answer contains its links, so a changed link is passed on to the parent as an
    // empty change. A request without any field leaves the parent alone.
    if (Object.keys(change).length > 0) call.world.parents.change(parent.id, {})
    return linkAnswer(call.world.parentLinks.change(link.id, change))
  })

  api.delete('/parents/:id/links/:linkId', (call) => {
    const { parent, link } = linkOf(call)
    // A link that was deleted earlier counts as success, so the request can be repeated. Only an
    // ID that never was a link is refused.
    if (!link && !call.world.parentLinks.deleted(call.id('linkId'))) throw notFound('This link')
    if (!link) return
    call.world.parentLinks.delete(link.id)
    call.world.parents.change(parent.id, {})
  })

  resource(api, {
    path: '/parents',
    records: 'parents',
    body: {
      name: text({ max: 200 }),
      phone,
      email: nullable(email),
      address: nullable(text({ min: 0 })),
      legacyCode: nullable(text({ min: 0 })),
      inviteStatus: orElse(oneOf('pending', 'active'), 'pending'),
      accessStatus: orElse(oneOf('active', 'hold', 'suspended'), 'active'),
      userProfileId: fixed(nullable(id)),
    },
    besides: {
      provisionAccess: fixed(optional(flag)),
      initialLinks: fixed(optional(list(object(linkFields)))),
    },
    fresh: () => ({ updatedAt: '' }),
    filters: ['inviteStatus', 'accessStatus'],
    order: ({ name }) => [name],
    search: ({ name, email: address, legacyCode, phone: number }) => [name, address, legacyCode, number],
    unique: [{ fields: ['phone'], message: 'A parent with this phone number already exists.' }],
    settle: (next, _, { world }, { provisionAccess, initialLinks = [] }) => {
      // Two links to the same student give a set of size 1, which is less than 2, and are refused.
      // This keeps one link per parent and student.
      if (new Set(initialLinks.map(({ studentId }) => studentId)).size < initialLinks.length)
        throw invalid('A student is named twice.')
      return provisionAccess && !next.userProfileId ? { ...next, userProfileId: openPortal(world, next) } : next
    },
    // The links need the parent's ID, so they are saved after the parent.
    saved: ({ id: parentId, instituteId }, _, { world }, { initialLinks = [] }) => {
      for (const link of initialLinks)
        world.parentLinks.save({ id: newId(), instituteId, parentId, ...link, status: 'active' })
    },
    answer,
    // The links go with the parent. The guardians route of students relies on finding a parent for
    // each link it reads.
    remove: ({ id: parentId }, { world }) => {
      for (const link of world.parentLinks.where({ parentId })) world.parentLinks.delete(link.id)
    },
  })
}
