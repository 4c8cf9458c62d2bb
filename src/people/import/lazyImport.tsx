import { useQuery } from '@tanstack/react-query'
import type { ComponentType } from 'react'
import { WaitingDialog } from '../../shell/kit/panels/WaitingDialog.tsx'

const TEXTS = {
  loading: 'Loading import…',
  error: 'The import could not be loaded. Check your connection and try again.',
}

/** An import dialog whose code loads when it is first opened. If that fails, the page itself keeps working. */
export function lazyImport<Props extends { onClose: () => void }>(
  title: string,
  load: () => Promise<ComponentType<Props>>,
) {
  return function LazyImport(props: Props) {
    const file = useQuery({ queryKey: ['file', title], queryFn: load, staleTime: Infinity, retry: false })
    const Import = file.data
    if (Import) return <Import {...props} />
    return (
      <WaitingDialog
        title={title}
        size="xl"
        hasFailed={!file.isFetching}
        texts={TEXTS}
        onRetry={() => void file.refetch()}
        onClose={props.onClose}
      />
    )
  }
}
