import { Check, ChevronDown } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import { Button } from '../shell/kit/Button.tsx'
import { FloatingPanel } from '../shell/kit/panels/FloatingPanel.tsx'
import { opensPanel } from '../shell/kit/panels/floating.ts'
import { moveFocusByKey } from '../shell/kit/panels/moveFocus.ts'
import { takeFocus } from '../shell/kit/panels/takeFocus.ts'
import { useToast } from '../shell/toast/useToast.ts'
import { HOLIDAY_RULE_CHECKLIST, saveHolidayRules, useHolidayRules } from './holidayRules.ts'

/** Selects the days that count as holidays automatically. Stays open, so that several can be changed. */
export function HolidayChecklistMenu({ canWrite }: { canWrite: boolean }) {
  const id = useId()
  const button = useRef<HTMLButtonElement>(null)
  const [isOpen, setIsOpen] = useState(false)
  const rules = useHolidayRules()
  const toast = useToast()

  function toggle({ id: rule, label }: (typeof HOLIDAY_RULE_CHECKLIST)[number]) {
    const isOn = !rules[rule]
    saveHolidayRules({ ...rules, [rule]: isOn })
    toast(isOn ? `${label} marked as holidays` : `${label} no longer holidays`, 'success')
  }

  return (
    <>
      <Button
        {...opensPanel(id, isOpen)}
        ref={button}
        type="button"
        size="sm"
        variant="outline"
        aria-haspopup="menu"
        onClick={() => setIsOpen(!isOpen)}
      >
        Holidays{' '}
        <span className="tv-number tv-muted">
          {Object.values(rules).filter(Boolean).length}/{HOLIDAY_RULE_CHECKLIST.length}
        </span>
        <ChevronDown aria-hidden="true" />
      </Button>
      {isOpen && (
        <FloatingPanel
          id={id}
          anchor={button}
          atEnd
          role="menu"
          tabIndex={-1}
          aria-label="Holiday checklist"
          className="tv-holiday-rules"
          onKeyDown={moveFocusByKey}
          onClose={() => setIsOpen(false)}
        >
          <p role="presentation" className="tv-menu-head">
            Holiday checklist
          </p>
          <hr className="tv-menu-divider" />
          {HOLIDAY_RULE_CHECKLIST.map((rule, index) => (
            <button
              key={rule.id}
              ref={index === 0 ? takeFocus : undefined}
              type="button"
              role="menuitemcheckbox"
              aria-checked={rules[rule.id]}
              disabled={!canWrite}
              className="tv-menu-item"
              onClick={() => toggle(rule)}
            >
              <Check aria-hidden="true" className="tv-holiday-rules__tick" />
              <span>
                {rule.label}
                <span className="tv-holiday-rules__hint">{rule.hint}</span>
              </span>
            </button>
          ))}
        </FloatingPanel>
      )}
    </>
  )
}
