import { type ComponentType, lazy, Suspense } from 'react'
import { Modal } from '../../shell/kit/Modal.tsx'
import { LoadingPlaceholder } from '../../shell/LoadingPlaceholder.tsx'

/** An import with its dialog, fetched when it is first opened. */
export function lazyImport<Props extends { onClose: () => void }>(
  title: string,
  load: () => Promise<ComponentType<Props>>,
) {
  const Import = lazy(() => load().then((component) => ({ default: component })))
  return function LazyImport(props: Props) {
    return (
      <Suspense
        fallback={
          <Modal open title={title} size="xl" onClose={props.onClose}>
            <LoadingPlaceholder label="Loading import…" />
          </Modal>
        }
      >
        <Import {...props} />
      </Suspense>
    )
  }
}
