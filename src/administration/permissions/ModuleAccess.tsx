import type { RoutePermissionLevel } from '../../core/access/permissions.ts'
import type { AccessRoleRecord, PermissionChanges } from '../../data/administration/accessRoles.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Checkbox } from '../../shell/kit/fields/Checkbox.tsx'
import { FieldGroup } from '../../shell/kit/fields/FieldGroup.tsx'
import { ACCESS_MODULE_GROUPS, levelForAllPages, openPageCount } from './pageLevels.ts'

interface ModuleAccessProps {
  permissions: AccessRoleRecord['permissions']
  onChange: (changes: PermissionChanges) => void
  error?: string | false | null
}

/** The access level of a role for each page. */
export function ModuleAccess({ permissions, onChange, error }: ModuleAccessProps) {
  return (
    <FieldGroup
      label="Module access"
      required
      hint={`${openPageCount(permissions)} selected · unselected modules stay hidden`}
      error={error}
    >
      <div className="tv-stack tv-stack--tight">
        <div className="tv-row">
          <Button type="button" size="sm" onClick={() => onChange(levelForAllPages(permissions, 'full'))}>
            Select all
          </Button>
          <Button type="button" size="sm" onClick={() => onChange(levelForAllPages(permissions, 'none'))}>
            Clear
          </Button>
        </div>
        <div className="tv-module-access">
          {ACCESS_MODULE_GROUPS.map(([group, pages]) => (
            <section key={group} aria-label={group}>
              <h3 className="tv-module-access__group">{group}</h3>
              {pages.map(({ route, label }) => (
                <PageLine
                  key={route}
                  label={label}
                  level={permissions[route] ?? 'none'}
                  onChange={(level) => onChange({ [route]: level })}
                />
              ))}
            </section>
          ))}
        </div>
      </div>
    </FieldGroup>
  )
}

interface PageLineProps {
  label: string
  level: RoutePermissionLevel
  onChange: (level: RoutePermissionLevel) => void
}

function PageLine({ label, level, onChange }: PageLineProps) {
  const isOpen = level !== 'none'
  return (
    <div className="tv-module-access__page">
      <Checkbox
        label={label}
        checked={isOpen}
        onChange={(isTicked) => onChange(isTicked ? 'full' : 'none')}
        className="tv-grow"
      />
      {isOpen && <AccessLevelToggle label={`${label} access level`} level={level} onChange={onChange} />}
    </div>
  )
}

const LEVELS = [
  { value: 'full', label: 'Full' },
  { value: 'read', label: 'Read' },
] as const

function AccessLevelToggle({ label, level, onChange }: PageLineProps) {
  return (
    <div role="group" aria-label={label} className="tv-segmented">
      {LEVELS.map((option) => (
        <button
          key={option.value}
          type="button"
          aria-pressed={option.value === level}
          className="tv-segmented__option"
          onClick={() => onChange(option.value)}
        >
          {option.label}
        </button>
      ))}
    </div>
  )
}
