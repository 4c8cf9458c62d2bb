import type { Uuid } from '../../core/api/wireTypes.ts'
import { useDraft } from '../../core/storage/drafts.ts'
import { resolveTransportEmergencyApi, type TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'

/** Resolves an emergency, with a note on what was done. */
export function useResolve() {
  const { busy, write } = useWrite('transport')
  const resolve = ({ id }: Pick<TransportEmergency, 'id'>, typed: string) => {
    const note = typed.trim() || null
    return write(() => resolveTransportEmergencyApi(id, note), {
      // If a colleague has already resolved the emergency, the service keeps the colleague's note and ignores the
      // user's.
      done: ({ timeline }) =>
        !note || timeline.some((entry) => entry.note === note)
          ? 'Emergency resolved'
          : 'A colleague had already resolved this emergency. Your note was not added.',
      failed: 'Resolve failed',
    })
  }
  return { busy, resolve }
}

/** The note as a draft. It survives a reload, because a phone may discard the page during a call to the driver. */
export function useResolveNote(emergencyId: Uuid | undefined) {
  const [note, change] = useDraft<string>(emergencyId && `emergency ${emergencyId}`, '')
  return [note, (text: string) => change(() => text)] as const
}
