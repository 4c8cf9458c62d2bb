import { ListPanel } from '../shell/kit/ListPanel.tsx'
import { Modal } from '../shell/kit/Modal.tsx'

interface WaitingDialogProps {
  title: string
  hasFailed: boolean
  texts: { loading: string; error: string }
  onRetry: () => void
  onClose: () => void
}

/** Holds the place of a big dialog until what it needs is there. */
export function WaitingDialog({ title, hasFailed, texts, onRetry, onClose }: WaitingDialogProps) {
  return (
    <Modal open title={title} size="xl" onClose={onClose}>
      <ListPanel
        list={{ status: hasFailed ? 'error' : 'loading', items: [], errorMessage: null }}
        things={title}
        texts={texts}
        onRetry={onRetry}
      >
        {() => null}
      </ListPanel>
    </Modal>
  )
}
