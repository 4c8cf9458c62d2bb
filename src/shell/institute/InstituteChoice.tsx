import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { Button } from '../kit/Button.tsx'
import { useFailureToast } from '../toast/useFailureToast.ts'

/** The institutes to choose from, where a page has nothing to show without one. */
export function InstituteChoice() {
  const { institutes, selectInstitute } = useInstituteContext()
  const toastFailure = useFailureToast()
  return institutes.map(({ id, name }) => (
    <Button
      key={id}
      type="button"
      className="tv-institute-choice"
      onClick={() => void selectInstitute(id).catch((error: unknown) => toastFailure(error, 'Selection failed'))}
    >
      {name}
    </Button>
  ))
}
