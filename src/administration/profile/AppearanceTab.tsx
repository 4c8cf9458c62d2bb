/*
 * Lays out four cards with the theme, accent color, density and a list of device sizes. The theme
 * is read from and written to `useThemeMode`, so no copy of it is kept here. Accent and density
 * live in the state of this component and return to their starting values when it is mounted
 * again. The choices come from constant lists, whose values must match that starting state.
 */
import { Check, Laptop, Monitor, Moon, Smartphone, Sun } from 'lucide-react'
import { useState } from 'react'
import { useThemeMode } from '../../shell/appearance/theme.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { SettingRow } from '../SettingRow.tsx'
import './appearance.css'

/**
 * `as const` keeps the values as the literal types "light" and "dark"; otherwise they would widen
 * to string and no longer tell which themes can be passed to `set`.
 */
const THEMES = [
  { value: 'light', label: 'Light', icon: <Sun aria-hidden="true" /> },
  { value: 'dark', label: 'Dark', icon: <Moon aria-hidden="true" /> },
] as const

/**
 * The label identifies a color: it is the key, the selected state and the spoken name. The value
 * only paints the swatch, so two colors may not share a label, or both would appear pressed.
 */
const ACCENT_COLORS = [
  { label: 'Indigo', value: '#6366f1' },
  { label: 'Blue', value: '#3b82f6' },
  { label: 'Emerald', value: '#10b981' },
  { label: 'Violet', value: '#8b5cf6' },
  { label: 'Rose', value: '#f43f5e' },
  { label: 'Amber', value: '#f59e0b' },
]

const DENSITIES = [
  { value: 'compact', label: 'Compact' },
  { value: 'default', label: 'Default' },
  { value: 'comfortable', label: 'Comfortable' },
]

/**
 * The widths are plain text for display; nothing is measured or compared with them.
 */
const DEVICES = [
  { name: 'Desktop', width: '1440px+', icon: Monitor },
  { name: 'Laptop', width: '1024-1440', icon: Laptop },
  { name: 'Mobile', width: '375-768', icon: Smartphone },
]

/** Only the theme takes effect. The other settings are a preview and change nothing yet. */
export function AppearanceTab() {
  const { theme, set } = useThemeMode()
  // Holds a label and not a color value. It must occur in `ACCENT_COLORS`, or no swatch would show
  // the check mark at first. After a click on "Rose", only that swatch has `label === accent`.
  const [accent, setAccent] = useState('Indigo')
  // Must be one of the values in `DENSITIES`, here the middle one, for the control to start with a
  // selection.
  const [density, setDensity] = useState('default')

  // In the device list, `icon` is renamed to `Icon` because JSX treats a lowercase tag as an HTML
  // element and not as a component.
  return (
    <div className="tv-grid tv-grid--fit tv-setting-cards">
      <Card>
        <CardHeader title="Theme" hint="Light or Dark · default Light · does not follow system" />
        <CardBody>
          <SegmentedControl label="Theme" value={theme} options={THEMES} onChange={set} />
        </CardBody>
      </Card>
      <Card>
        <CardHeader title="Accent Color" hint="Primary color used across the interface" />
        <CardBody className="tv-stack tv-stack--tight">
          <div role="group" aria-label="Accent Color" className="tv-swatches">
            {ACCENT_COLORS.map(({ label, value }) => (
              <button
                key={label}
                type="button"
                title={label}
                aria-label={label}
                aria-pressed={label === accent}
                className="tv-swatches__swatch"
                style={{ background: value }}
                onClick={() => setAccent(label)}
              >
                {label === accent && <Check aria-hidden="true" />}
              </button>
            ))}
          </div>
          <p className="tv-muted tv-text-small">Color changes apply after page refresh.</p>
        </CardBody>
      </Card>
      <Card>
        <CardHeader title="Layout & Density" hint="Control spacing and information density" />
        <CardBody>
          <SettingRow label="Interface density" hint="Compact fits more; comfortable gives more breathing room">
            <SegmentedControl label="Interface density" value={density} options={DENSITIES} onChange={setDensity} />
          </SettingRow>
          <SettingRow isField label="Sidebar" hint="Show or collapse the navigation sidebar">
            <PreferenceSelect options={['Always visible', 'Auto-collapse', 'Icon only']} />
          </SettingRow>
          <SettingRow isField label="Animations" hint="Page transitions and micro-interactions">
            <PreferenceSelect options={['Enabled', 'Reduced', 'Disabled']} />
          </SettingRow>
        </CardBody>
      </Card>
      <Card>
        <CardHeader title="Device Preview" hint="How the interface looks on different screens" />
        <CardBody className="tv-devices">
          {DEVICES.map(({ name, width, icon: Icon }) => (
            <div key={name} className="tv-devices__device">
              <Icon aria-hidden="true" />
              <p className="tv-strong">{name}</p>
              <p className="tv-muted tv-text-small">{width}</p>
              <Badge tone="success">Responsive</Badge>
            </div>
          ))}
        </CardBody>
      </Card>
    </div>
  )
}

/**
 * A select that starts with its first option. It gets `defaultValue` without a change handler, so
 * the choice stays in the field and the parent never learns of it. Each option has no value of its
 * own, so its text serves as value and key and must be unique within the list.
 */
function PreferenceSelect({ options }: { options: readonly string[] }) {
  return (
    <Select defaultValue={options[0]}>
      {options.map((option) => (
        <option key={option}>{option}</option>
      ))}
    </Select>
  )
}
