import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import { isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useDraft } from '../../core/storage/drafts.ts'
import { shownMessages, showSentMessage } from '../../data/notifications/messages.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { sendReply } from './messageWrites.ts'
import { getSending, setSending, useSending } from './sending.ts'

interface ReplyProps {
  instituteId: Uuid
  threadId: Uuid
}

export function Reply({ instituteId, threadId }: ReplyProps) {
  const sending = useSending(threadId)
  // Replies being sent stay in the draft, so that they are restored if the user leaves the page or the request fails.
  const [draft, changeDraft] = useDraft<string>(`reply ${threadId}`, '')
  const sent = sending.join('')
  const text = draft.slice(sent.length)
  const { write } = useWrite('messages')
  const cache = useQueryClient()
  // Enter sends the reply only on devices with a mouse. On-screen keyboards have no Shift + Enter, so their Enter key
  // starts a new line.
  const enterSends = useMediaQuery('(pointer: fine)')
  const isBlank = text.trim() === ''

  async function send() {
    if (isBlank) return
    const next = `${text}\n`
    changeDraft(() => sent + next)
    setSending(threadId, [...sending, next])
    // The `sendAll` already running sends this reply too.
    if (sending.length > 0) return
    // With `close`, `write` does not wait for the refetch, so the next reply can be sent sooner.
    await write(sendAll, { done: 'Message sent', failed: 'Failed to send message', close: () => {} })
    changeDraft((all) => all.trimEnd())
    setSending(threadId, [])
  }

  /** Sends the replies one after the other, including those added in the meantime. */
  async function sendAll() {
    let waits: unknown = null
    while (getSending(threadId).length > 0) {
      const own = getSending(threadId)[0]!
      try {
        const message = await sendReply(threadId, own.trim(), shownMessages(cache, instituteId, threadId))
        showSentMessage(cache, instituteId, threadId, message)
      } catch (error) {
        if (!isQueuedOffline(error)) throw error
        waits = error
      }
      changeDraft((all) => (all.startsWith(own) ? all.slice(own.length) : all))
      setSending(threadId, getSending(threadId).slice(1))
    }
    if (waits) throw waits
  }

  function onKeyDown(event: KeyboardEvent) {
    // While an input method is composing a word, Enter only accepts it.
    const sends = event.key === 'Enter' && !event.shiftKey && !event.nativeEvent.isComposing && enterSends
    if (!sends) return
    event.preventDefault()
    void send()
  }

  return (
    <form
      className="tv-thread__reply"
      onSubmit={(event) => {
        event.preventDefault()
        void send()
      }}
    >
      <Field label="Reply" hint={enterSends && 'Enter sends · Shift + Enter for a new line'} className="tv-grow">
        <TextareaInput
          // Focus the field, except on phones, where the keyboard would cover the messages.
          ref={enterSends ? takeFocus : undefined}
          rows={3}
          value={text}
          placeholder="Type your reply…"
          onChange={({ target }) => changeDraft(() => sent + target.value)}
          onKeyDown={onKeyDown}
        />
      </Field>
      <Button type="submit" variant="primary" disabled={isBlank}>
        <SendHorizontal aria-hidden="true" /> Send reply
      </Button>
    </form>
  )
}
