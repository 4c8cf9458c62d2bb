import { Building2, Check, ChevronDown } from 'lucide-react'
import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import type { StaffLoginInstitute } from '../../core/auth/staffSignIn.ts'
import { AuthButton } from '../kit/AuthButton.tsx'
import { AuthFormError } from '../kit/AuthFormError.tsx'
import { StepForm } from '../kit/StepForm.tsx'
import type { StaffSignIn } from './useStaffSignIn.ts'

/** null while they are on their way. */
export type LoginInstitutes = StaffLoginInstitute[] | null

export function InstituteStep({
  institutes,
  state,
  change,
  submitInstitute,
}: StaffSignIn & { institutes: LoginInstitutes }) {
  const chosen = institutes?.find((institute) => institute.id === state.instituteId)
  return (
    <StepForm onSubmit={submitInstitute}>
      <div className="tv-auth-field">
        <span id="institute-label" className="tv-auth-field__head">
          Institute
        </span>
        <InstitutePicker
          institutes={institutes}
          chosen={chosen}
          onChoose={(institute) => change({ instituteId: institute.id })}
        />
        {chosen && (
          <p className="tv-auth-field__hint">
            {chosen.kind} · code {chosen.code}
          </p>
        )}
      </div>
      <AuthFormError message={state.message} />
      <AuthButton type="submit" disabled={!institutes || !state.instituteId}>
        Continue
      </AuthButton>
    </StepForm>
  )
}

function InstitutePicker({
  institutes,
  chosen,
  onChoose,
}: {
  institutes: LoginInstitutes
  chosen: StaffLoginInstitute | undefined
  onChoose: (institute: StaffLoginInstitute) => void
}) {
  const [open, setOpen] = useState(false)
  const picker = useRef<HTMLDivElement>(null)
  const button = useRef<HTMLButtonElement>(null)

  useEffect(() => {
    if (!open) return
    const list = picker.current?.querySelector<HTMLElement>('[aria-selected="true"], [role="option"]')
    list?.focus()
    const closeOutside = (event: MouseEvent) => {
      if (!picker.current?.contains(event.target as Node)) setOpen(false)
    }
    document.addEventListener('mousedown', closeOutside)
    return () => document.removeEventListener('mousedown', closeOutside)
  }, [open])

  const close = () => {
    setOpen(false)
    button.current?.focus()
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (!open) return
    const options = [...(picker.current?.querySelectorAll<HTMLElement>('[role="option"]') ?? [])]
    const at = options.indexOf(document.activeElement as HTMLElement)
    const target = { ArrowDown: at + 1, ArrowUp: at - 1, Home: 0, End: options.length - 1 }[event.key]
    if (event.key === 'Escape') close()
    else if (target !== undefined) options[Math.min(Math.max(target, 0), options.length - 1)]?.focus()
    else return
    event.preventDefault()
  }

  return (
    <div ref={picker} role="presentation" className="tv-institute-picker" onKeyDown={onKeyDown}>
      <button
        ref={button}
        type="button"
        className="tv-institute-picker__button"
        aria-labelledby="institute-label institute-chosen"
        aria-haspopup="listbox"
        aria-expanded={open}
        disabled={!institutes}
        onClick={() => setOpen(!open)}
      >
        {chosen && <LoginInstituteLogo institute={chosen} size="sm" />}
        <span id="institute-chosen" className="tv-truncate tv-grow">
          {chosen ? `${chosen.name} · ${chosen.code}` : institutes ? 'Select institute' : 'Loading institutes…'}
        </span>
        <ChevronDown aria-hidden className="tv-institute-picker__chevron" />
      </button>
      {open && (
        <div role="listbox" aria-label="Institutes" className="tv-institute-picker__list">
          {institutes?.length === 0 && <p className="tv-institute-picker__none">No institutes available</p>}
          {institutes?.map((institute) => (
            <button
              key={institute.id}
              type="button"
              role="option"
              aria-selected={institute === chosen}
              className="tv-institute-picker__option"
              onClick={() => {
                onChoose(institute)
                close()
              }}
            >
              <LoginInstituteLogo institute={institute} size="md" />
              <span className="tv-grow">
                <span className="tv-institute-picker__name">{institute.name}</span>
                <span className="tv-institute-picker__code">{institute.code}</span>
              </span>
              {institute === chosen && <Check aria-hidden />}
            </button>
          ))}
        </div>
      )}
    </div>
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
