/*
 * Plays a conversation through the messages page, with a separate page for each signed-in user,
 * and checks both what is shown and which requests go out. The steps of the first test build on
 * each other: one side composes the thread that the other opens, and the last list of messages
 * depends on all replies before it. `comeBack` makes a side fetch what the other has written
 * meanwhile. The second test creates a role and its user through the service, then signs in as
 * that user.
 */
import { expect, type Page } from '@playwright/test'
import { expectAccessible, holdBack, press, secrets, serviceOf, test, untilQuiet } from './support.ts'

const openThread = (page: Page, name: string) =>
  page.getByRole('navigation', { name: 'Conversations' }).getByRole('link', { name }).click()
/** Simulates the user's return from another window. */
async function comeBack(page: Page) {
  // While the messages are just being fetched, the return would not fetch them again.
  await untilQuiet(page)
  // Only the event is simulated. The real visibility of the page stays as it is, so just the
  // listeners for this event react.
  await page.evaluate(() => window.dispatchEvent(new Event('visibilitychange')))
}

test('two colleagues write to each other, and nothing gets lost on a bad line', async ({ openAs }) => {
  const subject = 'Key of the laboratory'
  const [arjun, vidya] = [await openAs('arjun.menon', '/messages'), await openAs('vidya.hegde', '/messages')]
  const dialog = arjun.getByRole('dialog')
  const [reply, messages] = [vidya.getByLabel('Reply'), vidya.getByRole('log')]
  await press(arjun, 'Neemgrove School')
  await press(arjun, 'Compose')
  await press(arjun, 'Send')
  await expect(dialog.getByText('Choose a recipient and write a message')).toBeVisible()
  await dialog.getByRole('combobox', { name: 'To' }).fill('vidya hegde')
  await expect(arjun.getByRole('option', { name: 'Vidya Hegde' })).toBeVisible()
  // Enter takes the suggested person, so the option has to be on show before the key is pressed.
  await arjun.keyboard.press('Enter')
  await dialog.getByLabel('Subject').fill(subject)
  await dialog.getByLabel('Message').fill('Where is it?\nThe bell has rung.')
  await expectAccessible(arjun)
  await press(arjun, 'Send')
  await expect(arjun.getByRole('log')).toContainText('The bell has rung.')

  await comeBack(vidya)
  // The wait starts before the click, because it notices only requests made after it began.
  // Awaiting it right here would hold up the very click that causes the request.
  const marked = vidya.waitForRequest((request) => request.method() === 'PATCH')
  await openThread(vidya, subject)
  expect((await marked).postDataJSON()).toEqual({ read: true })
  await expect(messages).toContainText('Arjun Menon')
  await expectAccessible(vidya)

  // A half-written answer stays with its conversation, and goes to nobody else.
  await reply.fill('In the')
  await openThread(vidya, 'The school bus')
  await expect(reply).toHaveValue('')
  await openThread(vidya, subject)
  await expect(reply).toHaveValue('In the')
  await vidya.reload()
  await expect(reply).toHaveValue('In the')
  await reply.fill('In the office.')
  await reply.press('Enter')
  await expect(messages.getByText('In the office.')).toBeVisible()
  await expect(reply).toHaveValue('')

  await vidya.context().setOffline(true)
  await reply.fill('Second drawer.')
  await reply.press('Enter')
  // A string must match the whole text of the item, so the mark follows the message directly and
  // nothing else stands there.
  await expect(messages.getByRole('listitem').last()).toHaveText('Second drawer.Not sent yet')
  await vidya.context().setOffline(false)
  // This check alone would also pass if the message had vanished. The next one proves that it is
  // still there, and only once.
  await expect(messages.getByText('Not sent yet')).toHaveCount(0)
  await expect(messages.getByText('Second drawer.')).toHaveCount(1)

  // The response is lost, but the message has arrived: it is shown once, and the user can write the next one meanwhile.
  await vidya.route('**/messages/threads/*/messages', async (route) => {
    if (!route.request().postData()?.includes('Left side.')) return route.fallback()
    await route.fetch()
    await reply.pressSequentially('Behind the maps.')
    await route.abort()
  })
  // The lists are still reloading when the next message is sent.
  const reload = await holdBack(vidya, '**/messages/threads?*')
  await reply.fill('Left side.')
  await reply.press('Enter')
  // The field holds just the text typed during the request, so the failed answer has not put the
  // sent message back.
  await expect(reply).toHaveValue('Behind the maps.')
  await reply.press('Enter')
  // The lookahead refuses only an item where "Sending" follows the full stop directly. Any other
  // ending passes.
  await expect(messages.getByRole('listitem').last()).toHaveText(/^Behind the maps\.(?!Sending)/)
  reload()

  await comeBack(arjun)
  // The array demands exactly five items in this order, so a lost, repeated or swapped message
  // fails. The `s` flag lets the dot match a line break too.
  await expect(arjun.getByRole('log').getByRole('listitem')).toHaveText([
    /^Where is it\?.* · read$/s,
    /^Vidya HegdeIn the office\./,
    /^Vidya HegdeSecond drawer\./,
    /^Vidya HegdeLeft side\./,
    /^Vidya HegdeBehind the maps\./,
  ])
  await press(arjun, 'Close')
  await expect(arjun.getByText('Thread closed')).toBeVisible()
  await expect(arjun.getByLabel('Reply')).toHaveCount(0)
  await press(arjun, 'Reopen')
  await expect(arjun.getByLabel('Reply')).toBeVisible()
})

test('conversations are marked as read even for a user with read access only', async ({ openAs }) => {
  const { create } = await serviceOf(await openAs('vidya.hegde'))
  const email = 'front.desk@neemgrove.example'
  // The inner `create` runs first, and the id it returns links the new user to the role.
  await create('/access-assignees', {
    access_role_id: await create('/access-roles', {
      name: 'Front desk',
      scope: '',
      description: null,
      permissions: { '/messages': 'read' },
    }),
    display_name: 'Front Desk',
    email,
    phone: null,
    username: 'front.desk',
    ...secrets,
  })
  const page = await openAs(email, '/messages')
  // The response is awaited, not just the request, because the service has to accept this PATCH
  // from a role that may only read.
  const marked = page.waitForResponse((answer) => answer.request().method() === 'PATCH')
  await openThread(page, 'The school bus')
  expect((await marked).ok()).toBe(true)
  await page.reload()
  await expect(page.getByRole('log').getByText('· read').first()).toBeVisible()
})
