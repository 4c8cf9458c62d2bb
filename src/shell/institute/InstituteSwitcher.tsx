/*
 * Shows the active institute on a button that opens a popover list of the user's institutes. A
 * click on an option goes through `ask`, which either starts the switch at once or first puts the
 * question about unsaved changes. `choose` then awaits the context's `selectInstitute`, and closes
 * the list on success or shows the failure inside it. Statuses without a usable list are handed to
 * `InstituteStatus`.
 */
import { Building2, Check, ChevronsUpDown } from 'lucide-react'
import { useRef, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { LeaveQuestion } from '../form/LeaveQuestion.tsx'
import { unsavedForms } from '../form/unsaved.ts'
import { Popover } from '../frame/Popover.tsx'
import { moveFocusByKey } from '../kit/panels/moveFocus.ts'
import { Spinner } from '../kit/Spinner.tsx'
import { InstituteLogoMark } from './InstituteLogoMark.tsx'
import { InstituteStatus } from './InstituteStatus.tsx'
import { useActiveInstituteLogo } from './useActiveInstituteLogo.ts'
import { useShownInstitute } from './useShownInstitute.ts'

/** Shows the active institute, and lets a user with several institutes switch to another. */
export function InstituteSwitcher() {
  const { status, institutes, errorMessage, selectInstitute } = useInstituteContext()
  const active = useShownInstitute()
  const logo = useActiveInstituteLogo()
  const list = useRef<HTMLDivElement>(null)
  // Set only while a selection is running: it places the spinner, hides the check mark and blocks
  // a second choice.
  const [chosenId, setChosenId] = useState<string | null>(null)
  const [failure, setFailure] = useState<string | null>(null)
  /** The institute chosen while a form has unsaved changes, until the user confirms the switch. */
  const [askedId, setAskedId] = useState<string | null>(null)

  // Stays below the hooks, because React needs the same hooks to run in every render.
  if (status !== 'ready' && status !== 'needs_selection') {
    return <InstituteStatus status={status} errorMessage={errorMessage} />
  }

  // With an active institute, a list of one offers no alternative, so the button is disabled and
  // the popover is not rendered. Without an active one, even a single institute can be picked.
  const canOpen = !active || institutes.length > 1

  function ask(instituteId: string) {
    // Choosing the institute that is already active never asks about unsaved forms.
    if (instituteId === active?.id || unsavedForms.get() === 0) return void choose(instituteId)
    // The list closes before the question appears. The switch then waits in `askedId` until the
    // user leaves, which goes on to `choose`, or stays, which drops it.
    list.current?.togglePopover(false)
    setAskedId(instituteId)
  }

  async function choose(instituteId: string) {
    // Ignores further clicks until the running selection has ended.
    if (chosenId) return
    setChosenId(instituteId)
    setFailure(null)
    try {
      await selectInstitute(instituteId)
      // Reached only if the selection succeeded, so a failure does not close the list. Does
      // nothing if the list was already closed for the question.
      list.current?.togglePopover(false)
    } catch (error) {
      // A thrown value that is no `Error`, or one with an empty message, gives the general text.
      setFailure((error instanceof Error && error.message) || 'Selection failed')
    } finally {
      // Runs after success and failure alike; otherwise the guard at the top would refuse every
      // later choice.
      setChosenId(null)
    }
  }

  return (
    <div className="tv-switcher">
      <button
        type="button"
        className="tv-switcher__button"
        disabled={!canOpen}
        popoverTarget="tv-institute-list"
        title={active ? [active.name, active.code].filter(Boolean).join(' · ') : 'Select an institute to continue'}
      >
        {active ? (
          <span className="tv-switcher__text">
            <span className="tv-switcher__name">{active.name}</span>
            <span className="tv-switcher__code">{active.code}</span>
          </span>
        ) : (
          <>
            <Building2 aria-hidden className="tv-switcher__icon" />
            <strong className="tv-switcher__name">Select institute…</strong>
          </>
        )}
        {canOpen && <ChevronsUpDown aria-hidden className="tv-switcher__chevron" />}
      </button>
      {canOpen && (
        <Popover ref={list} id="tv-institute-list" label="Choose an institute" className="tv-switcher__popover">
          <div
            role="listbox"
            tabIndex={-1}
            aria-label="Institutes"
            className="tv-switcher__list"
            onKeyDown={moveFocusByKey}
          >
            {institutes.map((institute) => {
              // Also decides the focus: on opening, `Popover` focuses the option with
              // `aria-selected` true, or the first one if none is active. Only the selected option
              // gets the logo; the others show their letters.
              const selected = institute.id === active?.id
              return (
                <button
                  key={institute.id}
                  type="button"
                  role="option"
                  aria-selected={selected}
                  className="tv-switcher__option"
                  onClick={() => ask(institute.id)}
                >
                  <InstituteLogoMark
                    size="md"
                    name={institute.name}
                    imageUrl={selected ? logo : null}
                    instituteId={institute.id}
                  />
                  <span className="tv-switcher__text">
                    <span className="tv-switcher__name">{institute.name}</span>
                    <span className="tv-switcher__code">{institute.code}</span>
                  </span>
                  {institute.id === chosenId && <Spinner />}
                  {selected && !chosenId && <Check aria-hidden className="tv-switcher__check" />}
                </button>
              )
            })}
          </div>
          {failure && (
            <p role="alert" className="tv-switcher__failure">
              {failure}
            </p>
          )}
        </Popover>
      )}
      {askedId && (
        <LeaveQuestion
          onLeave={() => {
            // `askedId` is a constant of this render, so it still holds the chosen id in the next
            // line.
            setAskedId(null)
            void choose(askedId)
          }}
          onStay={() => setAskedId(null)}
        />
      )}
    </div>
  )
}
