import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { NOTHING_KNOWN, setApiAccessState } from '../../core/access/permissions.ts'
import { loadParentDetail } from '../../data/people/parents.ts'
import { openSchool } from '../../data/testing.ts'
import { saveParent } from './saveParent.ts'

afterAll(() => vi.unstubAllGlobals())
afterEach(() => setApiAccessState(NOTHING_KNOWN))

test("a parent's new number replaces the children's emergency contact, unless a colleague has changed it", async () => {
  const { world, instituteId } = await openSchool()
  const childrenOf = (parentId: string) => world.parentLinks.where({ parentId }).map(({ studentId }) => studentId)
  const { id, phone } = world.parents.where({ instituteId }).find((parent) => childrenOf(parent.id).length === 2)!
  const [first, second] = childrenOf(id)
  world.students.change(first!, { emergencyContact: `+91 ${phone}` })
  const { parent } = await loadParentDetail(id, instituteId)
  world.students.change(second!, { emergencyContact: '9000000001' })

  await saveParent(parent!, { phone: '9886100217' })
  expect(world.parents.get(id)?.phone).toBe('9886100217')
  const contacts = [first, second].map((child) => world.students.get(child)?.emergencyContact)
  expect(contacts).toEqual(['9886100217', '9000000001'])
})

test('a user who may only view students saves the number, and is told who can correct the children’s contact', async () => {
  const { world, instituteId, requests } = await openSchool()
  const { id } = world.parents.where({ instituteId }).find(({ phone }) => phone.length === 10)!
  const { parent } = await loadParentDetail(id, instituteId)
  const [child] = parent!.emergencyContactOf
  const contact = world.students.get(child!)!.emergencyContact
  setApiAccessState({ ...NOTHING_KNOWN, instituteId, permissions: { '/parents': 'full', '/students': 'read' } })

  requests.length = 0
  expect(await saveParent(parent!, { phone: '9886100217' })).toContain('full access to Students')
  expect(requests).toEqual([`/parents/${id}`])
  expect(world.students.get(child!)!.emergencyContact).toBe(contact)
})
