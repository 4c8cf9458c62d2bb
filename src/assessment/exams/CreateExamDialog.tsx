import type { Uuid } from '../../core/api/wireTypes.ts'
import { ListPanel } from '../../shell/kit/ListPanel.tsx'
import { Modal } from '../../shell/kit/Modal.tsx'
import { CreateExamForm } from './CreateExamForm.tsx'
import { useExamCatalogue } from './useExamCatalogue.ts'

const TEXTS = { loading: 'Loading academic catalogs…', error: 'Failed to load exam catalogs' }

interface CreateExamDialogProps {
  instituteId: Uuid
  onClose: () => void
}

/** Plans an exam with its whole timetable. */
export function CreateExamDialog({ instituteId, onClose }: CreateExamDialogProps) {
  const { catalogue, status, retry } = useExamCatalogue(instituteId)
  if (catalogue) return <CreateExamForm instituteId={instituteId} catalogue={catalogue} onClose={onClose} />
  return (
    <Modal open title="Create exam" size="lg" onClose={onClose}>
      <ListPanel list={{ status, items: [], errorMessage: null }} things="exams" texts={TEXTS} onRetry={retry}>
        {() => null}
      </ListPanel>
    </Modal>
  )
}
