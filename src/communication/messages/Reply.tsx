import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useDraft } from '../../core/drafts.ts'
import { shownMessages, showSentMessage } from '../../data/messages.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { TextareaInput } from '../../shell/kit/fields/TextareaInput.tsx'
import { takeFocus } from '../../shell/kit/panels/takeFocus.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { sendReply } from './messageWrites.ts'
import { setSending, useSending } from './sending.ts'

interface ReplyProps {
  instituteId: Uuid
  threadId: Uuid
}

export function Reply({ instituteId, threadId }: ReplyProps) {
  const sending = useSending(threadId)
  // What is on its way stays in the draft: it is there again when the page is left or the service refuses it.
  const [draft, changeDraft] = useDraft<string>(`reply ${threadId}`, '')
  const text = draft.slice(sending.length)
  const { write } = useWrite('messages')
  const cache = useQueryClient()
  // Keyboards on a screen have no other way to begin a line.
  const enterSends = useMediaQuery('(pointer: fine)')
  const body = text.trim()

  async function send() {
    if (!body || sending) return
    const sent = `${text}\n`
    changeDraft(() => sent)
    setSending(threadId, sent)
    const isDone = await write(() => sendReply(threadId, body, shownMessages(cache, instituteId, threadId)), {
      done: 'Message sent',
      failed: 'Failed to send message',
      close: (message) => message && showSentMessage(cache, instituteId, threadId, message),
    })
    changeDraft((all) => (isDone && all.startsWith(sent) ? all.slice(sent.length) : all.trimEnd()))
    setSending(threadId, '')
  }

  function onKeyDown(event: KeyboardEvent) {
    // While a word is being put together, Enter only accepts it.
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
          // Whoever opens a conversation can type at once. On phones the keyboard would cover what there is to read.
          ref={enterSends ? takeFocus : undefined}
          rows={3}
          value={text}
          placeholder="Type your reply…"
          onChange={({ target }) => changeDraft(() => sending + target.value)}
          onKeyDown={onKeyDown}
        />
      </Field>
      <Button type="submit" variant="primary" disabled={!body} loading={sending !== ''}>
        <SendHorizontal aria-hidden="true" /> Send reply
      </Button>
    </form>
  )
}
