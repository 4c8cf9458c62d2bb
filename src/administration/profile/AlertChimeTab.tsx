/*
 * Lets users switch the alert chime on or off and links to the notification center. The switch
 * changes local state, and an effect saves that state, so there is no save button.
 */
import { ArrowUpRight } from 'lucide-react'
import { useEffect, useState } from 'react'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { loadAlertChimesPreference, saveAlertChimesPreference } from '../../core/push/chimes.ts'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Switch } from '../../shell/kit/fields/Switch.tsx'
import { SettingRow } from '../SettingRow.tsx'

export function AlertChimeTab() {
  // The function is passed without being called, so React loads the preference for the first
  // render only.
  const [isOn, setIsOn] = useState(loadAlertChimesPreference)
  // Also runs after the first render, writing the loaded value back. The arrow function returns
  // the result of the save, which React would take for a cleanup function, so the save must not
  // return any other value.
  useEffect(() => saveAlertChimesPreference(isOn), [isOn])

  return (
    <Card>
      <CardHeader title="Notifications" hint="Personal alert preferences on this device" />
      <CardBody>
        <SettingRow label="Play alert chime" hint="Urgent tone for red alerts · soft tone for normal notifications">
          <Switch aria-label="Play alert chime" label={isOn ? 'On' : 'Off'} checked={isOn} onChange={setIsOn} />
        </SettingRow>
        <SettingRow label="Inbox" hint="Open the notification center to manage broadcasts">
          <div>
            <ButtonLink to="/notifications">
              Open {MODULE_LABELS.notifications} <ArrowUpRight aria-hidden="true" />
            </ButtonLink>
          </div>
        </SettingRow>
      </CardBody>
    </Card>
  )
}
