import { expect, test } from 'vitest'
import { loadMessageRecipients, type MessageRecipient } from '../../data/notifications/messages.ts'
import { loadParentAccounts, type ParentAccount } from '../../data/people/families.ts'
import { openSchool } from '../../data/testing.ts'
import { findOptions } from '../../shell/kit/fields/searchOptions.ts'
import { recipientOptions } from './recipientOptions.ts'

test('a parent is found by the name and the class of a child who has no account', async () => {
  const { world, instituteId } = await openSchool()
  const child = world.students
    .where({ instituteId, classLabel: 'Class 7', sectionLabel: 'A', userProfileId: null })
    .find(({ id }) => world.parents.get(world.parentLinks.where({ studentId: id })[0]!.parentId)?.userProfileId)!
  const parent = world.parents.get(world.parentLinks.where({ studentId: child.id })[0]!.parentId)!

  const [people, parents] = await Promise.all([loadMessageRecipients(instituteId), loadParentAccounts(instituteId)])
  const options = recipientOptions(people.items, parents.items)
  expect(findOptions(options, `${child.displayName} 7a`)).toContainEqual(
    expect.objectContaining({
      value: parent.userProfileId,
      label: expect.stringContaining(`${parent.name} · Parent · `),
    }),
  )
})

test('a person with the typed name comes before the parent of a child with that name', () => {
  const parent = (userId: string, displayName: string) => ({ userId, displayName, role: 'parent' }) as MessageRecipient
  const children = [{ userId: 'mother', children: ['Leela Gupta, Class 10-A'] }] as ParentAccount[]
  const options = recipientOptions([parent('mother', 'Ananya Gupta'), parent('leela', 'Leela Gupta')], children)
  expect(findOptions(options, ' leela  gupta').map(({ value }) => value)).toEqual(['leela', 'mother'])
})
