import type { UseQueryResult } from '@tanstack/react-query'
import { CloudAlert } from 'lucide-react'
import { CautionNotice } from '../../shell/kit/CautionNotice.tsx'

/**
 * Warns when a refetch has failed, so that cached figures are not taken for current ones, especially after a payment.
 */
export function OldFees({ queries }: { queries: UseQueryResult[] }) {
  const failed = queries.filter(({ isError }) => isError)
  if (failed.length === 0) return null
  return (
    <CautionNotice
      icon={<CloudAlert aria-hidden="true" />}
      action="Try again"
      busy={failed.some(({ isFetching }) => isFetching)}
      onAction={() => failed.forEach((query) => void query.refetch())}
    >
      This account could not be updated. Its figures and payments may be out of date.
    </CautionNotice>
  )
}
