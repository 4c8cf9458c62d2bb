import { ListPanel } from '../lists/ListPanel.tsx'
import { Modal, type ModalProps } from './Modal.tsx'

interface WaitingDialogProps extends Pick<ModalProps, 'size' | 'onClose'> {
  title: string
  hasFailed: boolean
  texts: { loading: string; error: string }
  onRetry: () => void
}

/** Shown in place of a big dialog until its data is loaded. */
export function WaitingDialog({ title, hasFailed, texts, onRetry, ...dialog }: WaitingDialogProps) {
  return (
    <Modal {...dialog} open title={title}>
      <ListPanel
        list={{ status: hasFailed ? 'error' : 'loading', items: [], errorMessage: null }}
        things={title}
        texts={texts}
        onRetry={onRetry}
      />
    </Modal>
  )
}
