import { useQueryClient } from '@tanstack/react-query'
import { SendHorizontal } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { shownMessages, showSentMessage } from '../../data/messages.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Field } from '../../shell/kit/Field.tsx'
import { TextareaInput } from '../../shell/kit/TextareaInput.tsx'
import { takeFocus } from '../../shell/kit/takeFocus.ts'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { useWrite } from '../../shell/useWrite.ts'
import { useDraft } from './drafts.ts'
import { sendReply } from './messageWrites.ts'

interface ReplyProps {
  instituteId: Uuid
  threadId: Uuid
}

export function Reply({ instituteId, threadId }: ReplyProps) {
  const [text, setText] = useDraft(threadId)
  const { busy, write } = useWrite('messages')
  const cache = useQueryClient()
  // Keyboards on a screen have no other way to begin a line.
  const enterSends = useMediaQuery('(pointer: fine)')
  const body = text.trim()

  function send() {
    if (!body) return
    void write(() => sendReply(threadId, body, shownMessages(cache, instituteId, threadId)), {
      done: 'Message sent',
      failed: 'Failed to send message',
      close: (message) => {
        if (message) showSentMessage(cache, instituteId, threadId, message)
        setText('')
      },
    })
  }

  function onKeyDown(event: KeyboardEvent) {
    // While a word is being put together, Enter only accepts it.
    const sends = event.key === 'Enter' && !event.shiftKey && !event.nativeEvent.isComposing && enterSends
    if (!sends) return
    event.preventDefault()
    send()
  }

  return (
    <form
      className="tv-thread__reply"
      onSubmit={(event) => {
        event.preventDefault()
        send()
      }}
    >
      <Field label="Reply" hint={enterSends && 'Enter sends · Shift + Enter for a new line'} className="tv-grow">
        <TextareaInput
          // Whoever opens a conversation can type at once. On phones the keyboard would cover what there is to read.
          ref={enterSends ? takeFocus : undefined}
          rows={3}
          value={text}
          // Not disabled: whoever goes on writing keeps the cursor.
          readOnly={busy}
          placeholder="Type your reply…"
          onChange={({ target }) => setText(target.value)}
          onKeyDown={onKeyDown}
        />
      </Field>
      <Button type="submit" variant="primary" disabled={!body} loading={busy}>
        <SendHorizontal aria-hidden="true" /> Send reply
      </Button>
    </form>
  )
}
