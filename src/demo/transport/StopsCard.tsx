/*
 * Lists the stops and adds new ones by name. The text being typed is the card's only state; the
 * stops themselves come from the `transport` snapshot, and adding or removing one goes through the
 * transport store. The name is checked twice, by the button and by the submit handler, from the
 * same trimmed value.
 */
import { Plus, X } from 'lucide-react'
import { type SyntheticEvent, useState } from 'react'
import { counted } from '../../core/format/counted.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { TextInput } from '../../shell/kit/fields/TextInput.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { type LocalTransport, removeStoreStop, upsertStoreStop } from './transportStore.ts'

export function StopsCard({ transport }: { transport: LocalTransport }) {
  const [typed, setTyped] = useState('')
  // Trimmed apart from the field's own value. If the field itself were trimmed, a space typed
  // between two words would vanish at once.
  const name = typed.trim()

  function add(event: SyntheticEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    // A name of nothing but spaces is '' after trimming and adds no stop.
    if (!name) return
    // A new stop takes the radius that is the default at this moment. Its coordinates are null
    // because the form asks for a name alone, which also serves as the location label.
    const { defaultNotificationRadiusM } = transport.settings
    upsertStoreStop(transport, {
      name,
      locationLabel: name,
      lat: null,
      lng: null,
      notificationRadiusM: defaultNotificationRadiusM,
    })
    // Emptying the field also disables the button until something is typed again.
    setTyped('')
  }

  return (
    <Card>
      <CardHeader title="Stops" hint={counted(transport.stops.length, 'stop')} />
      <form onSubmit={add}>
        <PageToolbar>
          <div className="tv-grow">
            <TextInput
              aria-label="New stop"
              placeholder="Name of a new stop"
              fieldSize="compact"
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
            />
          </div>
          <Button type="submit" disabled={!name}>
            <Plus aria-hidden="true" /> Add stop
          </Button>
        </PageToolbar>
      </form>
      <ul className="tv-demo-rows">
        {transport.stops.map((stop) => (
          <li key={stop.id}>
            <span className="tv-grow">
              {stop.name}
              <span className="tv-demo-rows__more">Families are told {stop.notificationRadiusM} m before</span>
            </span>
            <IconButton label={`Remove ${stop.name}`} size="sm" onClick={() => removeStoreStop(transport, stop.id)}>
              <X />
            </IconButton>
          </li>
        ))}
      </ul>
    </Card>
  )
}
