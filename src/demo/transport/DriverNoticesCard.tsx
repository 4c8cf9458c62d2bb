/*
 * Shows what drivers have been told, with a switch that decides whether families are told as well.
 * The notices come from the notice feed, while the switch reads and writes the settings in the
 * `transport` snapshot. The list is drawn the same way whether the switch is on or off.
 */
import { shortMoment } from '../../core/format/dateFormat.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { Switch } from '../../shell/kit/fields/Switch.tsx'
import { useTransportNotices } from './noticeFeed.ts'
import { type LocalTransport, saveStoreSettings } from './transportStore.ts'

/** Notices sent to the driver app. */
export function DriverNoticesCard({ transport }: { transport: LocalTransport }) {
  // The rows below appear in the order the feed returns them; nothing is sorted here.
  const notices = useTransportNotices('driver')
  // The switch saves a copy of these settings with one field replaced. Without the spread, other
  // settings such as the default radius for stops would be missing from the saved object.
  const { settings } = transport
  return (
    <Card>
      <CardHeader
        title="Notices to drivers"
        hint="Locking and unlocking a route tells its driver"
        action={
          <Switch
            label="Tell families, too"
            checked={settings.notificationsEnabled}
            onChange={(notificationsEnabled) => saveStoreSettings(transport, { ...settings, notificationsEnabled })}
          />
        }
      />
      {notices.length === 0 ? (
        <EmptyState title="No notices yet" hint="Lock a route, and its driver is told." />
      ) : (
        <ul className="tv-demo-rows">
          {notices.map(({ id, title, message, createdAt }) => (
            <li key={id}>
              <span className="tv-grow">
                <strong className="tv-strong">{title}</strong>
                <span className="tv-demo-rows__more">{message}</span>
              </span>
              <span className="tv-muted tv-text-small">{shortMoment(createdAt)}</span>
            </li>
          ))}
        </ul>
      )}
    </Card>
  )
}
