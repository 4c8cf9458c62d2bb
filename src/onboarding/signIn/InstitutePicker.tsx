import { Building2, Check, ChevronDown } from 'lucide-react'
import { type RefObject, useEffect, useRef, useState } from 'react'
import type { StaffLoginInstitute } from '../../core/auth/staffSignIn.ts'
import { FloatingPanel } from '../../shell/kit/panels/FloatingPanel.tsx'
import { opensPanel } from '../../shell/kit/panels/floating.ts'
import { focusChosen } from '../../shell/kit/panels/moveFocus.ts'
import { walkOptions } from '../../shell/kit/panels/typeAhead.ts'
import type { LoginInstitutes } from './useLoginInstitutes.ts'

interface InstitutePickerProps extends LoginInstitutes {
  chosen: StaffLoginInstitute | undefined
  onChoose: (institute: StaffLoginInstitute) => void
}

/** Labelled by the element with the id `institute-label`. */
export function InstitutePicker({ institutes, loadInstitutes, chosen, onChoose }: InstitutePickerProps) {
  const [isAsked, setAsked] = useState(false)
  const known = Array.isArray(institutes) ? institutes : null
  // If the list is still missing when the user opens it, it opens as soon as it arrives.
  const open = isAsked && known !== null
  const button = useRef<HTMLButtonElement>(null)
  const close = () => setAsked(false)

  return (
    <>
      <button
        {...opensPanel('institute-list', open)}
        ref={button}
        type="button"
        className="tv-institute-picker__button"
        aria-labelledby="institute-label institute-chosen"
        aria-haspopup="listbox"
        data-remembered={chosen ? true : undefined}
        disabled={institutes === 'loading'}
        onClick={() => {
          setAsked(!open)
          if (!open) void loadInstitutes()
        }}
      >
        {chosen && <LoginInstituteLogo institute={chosen} size="sm" />}
        <span id="institute-chosen" className="tv-truncate tv-grow">
          {chosen
            ? `${chosen.name} · ${chosen.code}`
            : institutes === 'loading'
              ? 'Loading institutes…'
              : 'Select institute'}
        </span>
        <ChevronDown aria-hidden className="tv-institute-picker__chevron" />
      </button>
      {open && (
        <InstituteList
          button={button}
          institutes={known}
          chosen={chosen}
          onChoose={(institute) => {
            onChoose(institute)
            close()
          }}
          onLeave={close}
        />
      )}
    </>
  )
}

interface InstituteListProps extends Pick<InstitutePickerProps, 'chosen' | 'onChoose'> {
  button: RefObject<HTMLButtonElement | null>
  institutes: StaffLoginInstitute[]
  onLeave: () => void
}

function InstituteList({ button, institutes, chosen, onChoose, onLeave }: InstituteListProps) {
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => focusChosen(list.current), [])

  return (
    <FloatingPanel
      id="institute-list"
      ref={list}
      anchor={button}
      limit={272}
      role="listbox"
      tabIndex={-1}
      aria-label="Institutes"
      className="tv-institute-picker__list"
      onKeyDown={walkOptions}
      onClose={onLeave}
    >
      {institutes.length === 0 && <p className="tv-institute-picker__none">No institutes available</p>}
      {institutes.map((institute) => (
        <button
          key={institute.id}
          type="button"
          role="option"
          aria-selected={institute === chosen}
          className="tv-institute-picker__option"
          onClick={() => onChoose(institute)}
        >
          <LoginInstituteLogo institute={institute} size="md" />
          <span className="tv-grow">
            <span className="tv-institute-picker__name">{institute.name}</span>
            <span className="tv-institute-picker__code">{institute.code}</span>
          </span>
          {institute === chosen && <Check aria-hidden />}
        </button>
      ))}
    </FloatingPanel>
  )
}

function LoginInstituteLogo({ institute, size }: { institute: StaffLoginInstitute; size: 'sm' | 'md' }) {
  const url = institute.logoUrl?.trim() ?? ''
  const className = `tv-institute-logo tv-institute-logo--${size}`
  if (/^(data:image\/|https?:\/\/)/.test(url)) return <img src={url} alt="" className={className} />
  return (
    <span className={className} title={institute.name}>
      <Building2 aria-hidden />
    </span>
  )
}
