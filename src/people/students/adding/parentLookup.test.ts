import { afterEach, expect, test, vi } from 'vitest'
import { getParent } from '../../../data/people/parents.ts'
import { openSchool } from '../../../data/testing.ts'
import { resolveParentAddress } from './parentLookup.ts'

afterEach(() => vi.unstubAllGlobals())

test('a parent without an address gets that of the first active child', async () => {
  const { world, instituteId } = await openSchool()
  const [gone, present] = world.students.where({ instituteId })
  world.students.change(gone!.id, { address: 'Moved away' })
  world.students.change(present!.id, { address: ' 4 Temple Road ' })
  const parent = world.parents.where({ instituteId })[0]!
  for (const { id } of world.parentLinks.where({ parentId: parent.id })) world.parentLinks.delete(id)
  const link = { instituteId, parentId: parent.id, relationship: 'mother' as const, isPrimary: false }
  for (const [index, { id: studentId }] of [gone!, present!].entries())
    world.parentLinks.save({
      ...link,
      id: `link-${index}`,
      studentId,
      isEmergencyContact: false,
      status: index === 0 ? 'inactive' : 'active',
    })

  const addressOf = async (address: string | null) => {
    world.parents.change(parent.id, { address })
    return resolveParentAddress(await getParent(parent.id))
  }
  expect(await addressOf('12 Lake View')).toBe('12 Lake View')
  expect(await addressOf('—')).toBe('4 Temple Road')
})
