import { createStore } from '../core/store.ts'
import type { ComplaintDto } from './complaints.ts'

/** How many complaints wait for the principal or the office. A new object each time: who follows it hears of every count. */
const pending = createStore({ count: 0 })

const isOpen = ({ status }: Pick<ComplaintDto, 'status'>) => ['pending', 'review', 'forwarded'].includes(status)

export const countPendingPrincipalComplaints = (complaints: readonly Pick<ComplaintDto, 'destination' | 'status'>[]) =>
  complaints.filter((complaint) => complaint.destination === 'principal_admin' && isOpen(complaint)).length

export const setPendingComplaintsCount = (count: number) => pending.set({ count })
export const getPendingComplaintsCount = () => pending.get().count
export const subscribePendingComplaintsCount = (onRefresh: () => void) => pending.subscribe(() => onRefresh())
