import type { ClassOptions } from '../../data/useClassOptions.ts'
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

/** Without the classes of the institute a new student could not be placed, nor a file be checked. */
export function ClassesWaitingDialog({ options, ...dialog }: ClassesWaitingDialogProps) {
  return <WaitingDialog {...dialog} size="xl" hasFailed={options.hasFailed} texts={TEXTS} onRetry={options.retry} />
}
