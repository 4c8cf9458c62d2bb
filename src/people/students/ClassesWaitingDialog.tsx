import type { ClassOptions } from '../../data/classes/useClassOptions.ts'
import { WaitingDialog } from '../../shell/kit/panels/WaitingDialog.tsx'

interface ClassesWaitingDialogProps {
  title: string
  options: Pick<ClassOptions, 'hasFailed' | 'retry'>
  onClose: () => void
}

const TEXTS = {
  loading: 'Loading classes and sections…',
  error: 'Could not load class and section options',
}

/** Shown until the institute's classes have loaded, which the form and the import need. */
export function ClassesWaitingDialog({ options, ...dialog }: ClassesWaitingDialogProps) {
  return <WaitingDialog {...dialog} size="xl" hasFailed={options.hasFailed} texts={TEXTS} onRetry={options.retry} />
}
