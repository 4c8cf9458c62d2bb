import { counted } from '../../core/format/counted.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { ImportErrors } from './ImportErrors.tsx'

/** Lists the rows that an import left out, so that the user can correct them one by one. */
export function ImportIssuesDialog({ issues, onClose }: { issues: string[]; onClose: () => void }) {
  return (
    <Modal
      open
      onClose={onClose}
      size="md"
      title={`Not imported: ${counted(issues.length, 'row')}`}
      subtitle="Correct your file and upload it again. Anyone already in the list will be skipped."
      footer={
        <Button type="button" variant="primary" onClick={onClose}>
          Close
        </Button>
      }
    >
      <ImportErrors errors={issues} />
    </Modal>
  )
}
