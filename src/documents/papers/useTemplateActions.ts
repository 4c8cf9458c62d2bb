import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DocumentTemplateItem } from '../../data/documents/documentTemplates.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'

/** Runs the row actions for templates, one at a time. */
export function useTemplateActions() {
  const { busy, write } = useWrite('documents')
  const [actingId, setActingId] = useState<Uuid | null>(null)

  /** `done` starts the success message, such as "Archived". */
  function act({ id, name }: DocumentTemplateItem, done: string, send: (id: Uuid) => Promise<unknown>) {
    if (busy) return
    setActingId(id)
    void write(() => send(id), { done: `${done} "${name}"`, failed: 'Action failed' })
  }

  return { busyId: busy ? actingId : null, act }
}
