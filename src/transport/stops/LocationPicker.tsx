import { ClipboardPaste, ExternalLink, MapPin } from 'lucide-react'
import { type ClipboardEvent, type ReactNode, useState } from 'react'
import { flushSync } from 'react-dom'
import { readText, writeText } from '../../core/storage/storage.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { ButtonAnchor } from '../../shell/kit/ButtonLink.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { LineInput } from '../../shell/kit/fields/LineInput.tsx'
import { SegmentedControl } from '../../shell/kit/fields/SegmentedControl.tsx'
import { useTypedText } from '../../shell/kit/fields/useTypedText.ts'
import {
  formatLatLng,
  googleMapsSearchUrl,
  type MapLocation,
  openStreetMapUrl,
  parseMapLocation,
} from './mapLocation.ts'
import './stops.css'

const PROVIDERS = [
  {
    value: 'google',
    label: 'Google Maps',
    tip: 'Tip: right‑click the pin → Copy coordinates.',
    address: (place: MapLocation | null, search: string) =>
      googleMapsSearchUrl(search || (place ? `${place.lat},${place.lng}` : '')),
  },
  {
    value: 'osm',
    label: 'OpenStreetMap',
    tip: 'Tip: copy the browser URL (includes #map=…).',
    address: (place: MapLocation | null) => openStreetMapUrl(place?.lat, place?.lng),
  },
] as const

const PROVIDER_KEY = 'tavrin.admin.transport.mapProvider'

interface LocationPickerProps {
  value: MapLocation | null
  onChange: (place: MapLocation | null) => void
  /** The text to search for in the map service. */
  searchHint?: string
  error?: ReactNode
}

/** Selects a place: the user finds it in a map service and pastes its link or coordinates. */
export function LocationPicker({ value, onChange, searchHint = '', error }: LocationPickerProps) {
  const [providerName, setProviderName] = useState(() => readText(PROVIDER_KEY))
  const provider = PROVIDERS.find((each) => each.value === providerName) ?? PROVIDERS[0]
  const coordinates = value ? `${value.lat}, ${value.lng}` : ''
  const pasted = useTypedText({
    value: coordinates,
    textOf: String,
    problemOf(text) {
      const place = parseMapLocation(text)
      return text.trim() && !place.ok ? place.error : ''
    },
  })

  function read(text: string) {
    // Reading unchanged coordinates again would lose the place's name.
    if (!text.trim() || text.trim() === coordinates) return
    const place = parseMapLocation(text)
    if (place.ok) {
      onChange(place.value)
      pasted.replace(`${place.value.lat}, ${place.value.lng}`)
      return
    }
    flushSync(() => pasted.type(text))
    // Makes the surrounding field show the error.
    pasted.input.current?.checkValidity()
  }

  function paste(event: ClipboardEvent) {
    const text = event.clipboardData.getData('text/plain').trim()
    if (!text) return
    event.preventDefault()
    read(text)
  }

  return (
    <div className="tv-stack">
      <div className="tv-row">
        <span className="tv-text-small tv-muted">Open map in:</span>
        <SegmentedControl
          label="Map service"
          options={PROVIDERS}
          value={provider.value}
          onChange={(name) => {
            writeText(PROVIDER_KEY, name)
            setProviderName(name)
          }}
        />
        <ButtonAnchor
          href={provider.address(value, searchHint)}
          target="_blank"
          rel="noopener noreferrer"
          variant="outline"
          size="sm"
        >
          <ExternalLink aria-hidden="true" /> Open {provider.label}
        </ButtonAnchor>
      </div>
      <p className="tv-text-small tv-muted">
        Find the place → copy the link or coordinates → paste below. {provider.tip}
      </p>
      <div className="tv-place-entry">
        <Field label="Paste link or coordinates" error={error}>
          <LineInput
            ref={pasted.input}
            leadingIcon={<ClipboardPaste />}
            autoComplete="off"
            placeholder="https://www.google.com/maps/…/@28.6139,77.2090,17z or 28.6139, 77.2090"
            value={pasted.text ?? coordinates}
            onChange={({ target }) => pasted.type(target.value)}
            onPaste={paste}
            onFocus={() => pasted.enter()}
            onBlur={({ target }) => {
              if (pasted.leave()) read(target.value)
            }}
            onKeyDown={(event) => {
              if (event.key !== 'Enter') return
              // Enter would submit the form.
              event.preventDefault()
              event.currentTarget.blur()
            }}
          />
        </Field>
        <Button
          type="button"
          disabled={!(pasted.text ?? coordinates).trim()}
          onClick={() => read(pasted.input.current!.value)}
        >
          Use this location
        </Button>
      </div>
      {value && (
        <div className="tv-place">
          <MapPin aria-hidden="true" />
          <LineInput
            fieldSize="compact"
            aria-label="Location label"
            placeholder="Location label"
            maxLength={300}
            value={value.locationLabel}
            onChange={({ target }) => onChange({ ...value, locationLabel: target.value })}
          />
          <span className="tv-mono tv-text-small">{formatLatLng(value.lat, value.lng)}</span>
          <Button type="button" variant="ghost" size="sm" onClick={() => onChange(null)}>
            Clear
          </Button>
        </div>
      )}
    </div>
  )
}
