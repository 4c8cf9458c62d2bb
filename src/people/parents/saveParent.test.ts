import { afterAll, expect, test, vi } from 'vitest'
import { loadParentDetail } from '../../data/people/parents.ts'
import { openSchool } from '../../data/testing.ts'
import { saveParent } from './saveParent.ts'

afterAll(() => vi.unstubAllGlobals())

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
