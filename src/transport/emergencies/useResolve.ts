import type { Uuid } from '../../core/api/wireTypes.ts'
import { useDraft } from '../../core/drafts.ts'
import { resolveTransportEmergencyApi, type TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import { useWrite } from '../../shell/useWrite.ts'

/** Closes a driver's call for help, with what was done about it. */
export function useResolve() {
  const { busy, write } = useWrite('transport')
  const resolve = ({ id }: Pick<TransportEmergency, 'id'>, typed: string) => {
    const note = typed.trim() || null
    return write(() => resolveTransportEmergencyApi(id, note), {
      // Whoever comes second changes nothing: the note of the first one stands.
      done: ({ timeline }) =>
        !note || timeline.some((entry) => entry.note === note)
          ? 'Emergency resolved'
          : 'A colleague had already resolved this emergency. Your note was not added.',
      failed: 'Resolve failed',
    })
  }
  return { busy, resolve }
}

/** What is written about one: it outlasts the call to the driver, for which a phone may drop the page. */
export function useResolveNote(emergencyId: Uuid | undefined) {
  const [note, change] = useDraft<string>(emergencyId && `emergency ${emergencyId}`, '')
  return [note, (text: string) => change(() => text)] as const
}
