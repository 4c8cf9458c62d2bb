import { expect, test } from 'vitest'
import { loadParentAccounts } from '../../data/families.ts'
import { loadMessageRecipients } from '../../data/messages.ts'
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
