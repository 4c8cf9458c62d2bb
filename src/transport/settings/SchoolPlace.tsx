/*
 * Lets the user set the school's location from the device, edit its label or clear both. The
 * component keeps no copy of the location: each change goes to the parent through onChange and
 * returns as props. Its own state just tracks whether a detection is running. As this can outlast
 * the page, the result is checked against the button's ref before it is used.
 */
import { LocateFixed } from 'lucide-react'
import { useRef, useState } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import { FieldHead } from '../../shell/kit/fields/FieldHead.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { formatLatLng } from '../stops/mapLocation.ts'
import { detectPosition } from './position.ts'

interface School {
  /**
   * Null until a location has been set. The field for the label and the Clear button are shown
   * just when there is one.
   */
  place: { lat: number; lng: number } | null
  schoolLocationLabel: string | null
}

/**
 * onChange receives the changed fields alone, which the parent must merge into what it has. Typing
 * sends the label by itself, while detecting and clearing send both fields, so no label is left
 * behind from another place.
 */
interface SchoolPlaceProps extends School {
  onChange: (school: Partial<School>) => void
}

/**
 * The school's location, where every bus route ends. It is detected from the device, so the user must be at the school.
 */
export function SchoolPlace({ place, schoolLocationLabel, onChange }: SchoolPlaceProps) {
  const toast = useToast()
  const toastFailure = useFailureToast()
  // React sets this to null when the button is unmounted, which is how detect knows that the user
  // has left.
  const button = useRef<HTMLButtonElement>(null)
  const [isDetecting, setIsDetecting] = useState(false)

  async function detect() {
    // Show no messages once the user has left the page.
    const isHere = () => button.current !== null
    setIsDetecting(true)
    try {
      const { lat, lng } = await detectPosition()
      // Checked after the wait, since the user may have left during it. The position is then
      // discarded, and the finally block still runs.
      if (!isHere()) return
      // Replaces the label too, even one the user typed, because it contains the coordinates of
      // the new position.
      onChange({ place: { lat, lng }, schoolLocationLabel: `School · ${formatLatLng(lat, lng)}` })
      toast('School location detected from your device', 'success')
    } catch (error) {
      if (isHere()) toastFailure(error, 'Could not detect location.')
    } finally {
      // Runs after success, failure and the early return alike, so the button does not stay in its
      // loading state.
      setIsDetecting(false)
    }
  }

  return (
    <div role="group" aria-labelledby="school-endpoint" className="tv-field">
      <FieldHead
        id="school-endpoint"
        label="School endpoint"
        hint="Stand at the school gate and detect your location. Used as the boarding end for every bus."
      />
      <div className="tv-row tv-school-place">
        <Button ref={button} type="button" loading={isDetecting} onClick={() => void detect()}>
          {!isDetecting && <LocateFixed aria-hidden="true" />}
          {isDetecting ? 'Detecting…' : place ? 'Update from my location' : 'Detect my location'}
        </Button>
        {place ? (
          <>
            <TextInput
              aria-label="Label (optional)"
              placeholder="Label (optional)"
              maxLength={300}
              value={schoolLocationLabel ?? ''}
              onChange={({ target }) => onChange({ schoolLocationLabel: target.value })}
            />
            <span className="tv-mono tv-text-small">{formatLatLng(place.lat, place.lng)}</span>
            <Button type="button" variant="ghost" onClick={() => onChange({ place: null, schoolLocationLabel: null })}>
              Clear
            </Button>
          </>
        ) : (
          <span className="tv-text-small tv-muted">Not set — use Detect my location while on campus.</span>
        )}
      </div>
    </div>
  )
}
