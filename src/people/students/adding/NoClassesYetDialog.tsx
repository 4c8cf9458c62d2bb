import { Button } from '../../../shell/kit/Button.tsx'
import { ButtonLink } from '../../../shell/kit/ButtonLink.tsx'
import { Modal } from '../../../shell/kit/panels/Modal.tsx'
import { AcademicYearsLink } from '../../../shell/links/AcademicYearsLink.tsx'
import { PageButtonLink } from '../../../shell/links/PageLink.tsx'
import './add-student.css'

/** Shown instead of the form for a new student when there is no class to put the student in. */
export function NoClassesYetDialog({ onClose }: { onClose: () => void }) {
  return (
    <Modal
      open
      onClose={onClose}
      size="xl"
      title="Add student"
      subtitle="Students need a class and section from setup before they can be enrolled."
      footer={
        <>
          <Button type="button" onClick={onClose}>
            Cancel
          </Button>
          <ButtonLink to="/setup" variant="primary" onClick={onClose}>
            Open setup checklist
          </ButtonLink>
        </>
      }
    >
      <div className="tv-stack">
        <p>Finish these steps first — students cannot be added without enrollment.</p>
        <ol className="tv-add-student__steps">
          <li>Create (and activate) an academic year</li>
          <li>Add a class with at least one section</li>
          <li>Then return here to add students</li>
        </ol>
        <div className="tv-row">
          <AcademicYearsLink onClick={onClose}>Academic year</AcademicYearsLink>
          <PageButtonLink to="/classes" size="sm" onClick={onClose}>
            Classes & sections
          </PageButtonLink>
          <ButtonLink to="/setup" variant="primary" size="sm" onClick={onClose}>
            Setup checklist
          </ButtonLink>
        </div>
      </div>
    </Modal>
  )
}
