/*
 * Offers the actions on one enrollment: ending it, while it is active, and deleting it. Both run
 * through the same useWrite, so they share one busy flag, and both pass the same callback to take
 * the row out of the cached enrollments list.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CircleStop, Trash2 } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { showRow } from '../../data/showRow.ts'
import { type TransportEnrollmentItem, transportEnrollmentsQuery } from '../../data/transport/transportEnrollments.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { deleteTransportEnrollment, updateTransportEnrollment } from '../transportWrites.ts'

interface RiderMenuProps {
  instituteId: Uuid
  rider: TransportEnrollmentItem
}

/** Ending a seat keeps its record, deleting it does not. Either way, the student leaves the list. */
export function RiderMenu({ instituteId, rider: { id, status, studentName } }: RiderMenuProps) {
  const cache = useQueryClient()
  const { busy, write } = useWrite('transport')
  // Passes null in place of a row, which takes this enrollment out of the cached list. The query
  // must be the one for the same institute as the page, or the visible list would keep the row.
  const leaveList = () => showRow(cache, transportEnrollmentsQuery(instituteId), id, null)
  return (
    <RowMenu
      label={`Actions for ${studentName}`}
      busy={busy}
      items={[
        status === 'active' && {
          label: 'End',
          icon: <CircleStop />,
          // The handler returns nothing: void drops the promise, and the messages for both
          // outcomes are handed to write.
          onSelect: () =>
            void write(() => updateTransportEnrollment(id, { status: 'ended' }), {
              done: 'Enrollment ended',
              failed: 'Failed to update enrollment',
              close: leaveList,
            }),
        },
        {
          label: 'Delete',
          icon: <Trash2 />,
          danger: true,
          onSelect: () =>
            void write(() => deleteTransportEnrollment(id), {
              done: 'Enrollment deleted',
              failed: 'Failed to delete enrollment',
              close: leaveList,
            }),
        },
      ]}
    />
  )
}
