import { useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { Button } from '../kit/Button.tsx'
import { useFailureToast } from '../toast/useFailureToast.ts'

/** A button for each institute of the user, for pages that have nothing to show until an institute is chosen. */
export function InstituteChoice() {
  const { institutes, selectInstitute } = useInstituteContext()
  const toastFailure = useFailureToast()
  const [chosenId, setChosenId] = useState<string | null>(null)

  async function choose(instituteId: string) {
    setChosenId(instituteId)
    try {
      await selectInstitute(instituteId)
    } catch (error) {
      toastFailure(error, 'Selection failed')
    } finally {
      setChosenId(null)
    }
  }

  return institutes.map(({ id, name }) => (
    <Button
      key={id}
      type="button"
      className="tv-institute-choice"
      loading={id === chosenId}
      disabled={chosenId !== null}
      onClick={() => void choose(id)}
    >
      {name}
    </Button>
  ))
}
