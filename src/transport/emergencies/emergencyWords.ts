import type { TransportEmergency } from '../../data/transport/transportEmergencies.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'
import { isOpenEmergency } from '../trips/tripStates.ts'

export const emergencyStatusTone = (status: string): BadgeTone =>
  status === 'resolved' ? 'success' : status === 'acknowledged' ? 'warning' : 'danger'

/** Open emergencies on one tab, resolved ones on the other. */
export const CASES = {
  active: {
    holds: isOpenEmergency,
    label: 'Active',
    empty: { title: 'No active emergencies', hint: 'SOS alerts from drivers appear here in real time.' },
  },
  history: {
    holds: ({ status }: TransportEmergency) => status === 'resolved',
    label: 'History',
    empty: { title: 'No resolved cases', hint: 'Resolved emergencies are listed here for audit.' },
  },
}
export type CaseTab = keyof typeof CASES

export const casesOf = (emergencies: readonly TransportEmergency[], tab: CaseTab) =>
  emergencies.filter(CASES[tab].holds)
