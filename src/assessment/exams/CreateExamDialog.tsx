import type { Uuid } from '../../core/api/wireTypes.ts'
import { WaitingDialog } from '../../shell/kit/panels/WaitingDialog.tsx'
import { CreateExamForm } from './CreateExamForm.tsx'
import { useExamCatalogue } from './useExamCatalogue.ts'

const TEXTS = { loading: 'Loading academic catalogs…', error: 'Failed to load exam catalogs' }

interface CreateExamDialogProps {
  instituteId: Uuid
  onClose: () => void
}

export function CreateExamDialog({ instituteId, onClose }: CreateExamDialogProps) {
  const { catalogue, hasFailed, retry } = useExamCatalogue(instituteId)
  if (catalogue) return <CreateExamForm instituteId={instituteId} catalogue={catalogue} onClose={onClose} />
  return <WaitingDialog title="Create exam" hasFailed={hasFailed} texts={TEXTS} onRetry={retry} onClose={onClose} />
}
