/*
 * Shows a fixed text on how password and login PIN protect the session; it has no state and no
 * controls.
 */
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'

export function AppLockNote() {
  return (
    <Card>
      <CardHeader title="App lock" hint="Session security uses your staff login PIN" />
      <CardBody>
        On signed-in Admin accounts, access is protected by your password and login PIN. A separate device unlock PIN is
        not used in API mode.
      </CardBody>
    </Card>
  )
}
