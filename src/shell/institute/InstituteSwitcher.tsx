import { Building2, Check, ChevronsUpDown } from 'lucide-react'
import { useRef, useState } from 'react'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { Popover } from '../frame/Popover.tsx'
import { moveFocusByKey } from '../kit/moveFocus.ts'
import { InstituteLogoMark } from './InstituteLogoMark.tsx'
import { InstituteStatus } from './InstituteStatus.tsx'
import { useActiveInstituteLogo } from './useActiveInstituteLogo.ts'

interface InstituteSwitcherProps {
  className?: string
  /** Where the large mark already stands beside it. */
  hideMark?: boolean
}

/** Names the active institute, and lets a user with several change it. */
export function InstituteSwitcher({ className = '', hideMark = false }: InstituteSwitcherProps) {
  const { status, institutes, activeInstitute, errorMessage, selectInstitute } = useInstituteContext()
  const logo = useActiveInstituteLogo()
  const list = useRef<HTMLDivElement>(null)
  const [failure, setFailure] = useState<string | null>(null)

  if (status !== 'ready' && status !== 'needs_selection') {
    return <InstituteStatus status={status} errorMessage={errorMessage} />
  }

  const undecided = status === 'needs_selection'
  const canOpen = undecided || institutes.length > 1
  const name = activeInstitute?.name.trim() || 'Institute'
  const code = activeInstitute?.code.trim()

  async function choose(instituteId: string) {
    setFailure(null)
    try {
      await selectInstitute(instituteId)
      list.current?.hidePopover()
    } catch (error) {
      setFailure((error instanceof Error && error.message) || 'Selection failed')
    }
  }

  return (
    <div className={`tv-switcher ${className}`}>
      <button
        type="button"
        className="tv-switcher__button"
        disabled={!canOpen}
        popoverTarget="tv-institute-list"
        title={undecided ? 'Select an institute to continue' : code ? `${name} · ${code}` : name}
      >
        {!hideMark &&
          (activeInstitute && !undecided ? (
            <InstituteLogoMark name={name} imageUrl={logo} instituteId={activeInstitute.id} />
          ) : (
            <Building2 aria-hidden />
          ))}
        {undecided ? (
          <strong className="tv-switcher__name">Select institute…</strong>
        ) : (
          <span className="tv-switcher__text">
            <span className="tv-switcher__name">{name}</span>
            {code && <span className="tv-switcher__code">{code}</span>}
          </span>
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
              const selected = institute.id === activeInstitute?.id
              return (
                <button
                  key={institute.id}
                  type="button"
                  role="option"
                  aria-selected={selected}
                  className="tv-switcher__option"
                  onClick={() => void choose(institute.id)}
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
                  {selected && <Check aria-hidden className="tv-switcher__check" />}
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
    </div>
  )
}
