/*
 * Offers ways to get help, depending on whether the user may open the institute settings, where
 * both help links lead. Without that access a note takes their place. The email button does not
 * depend on the permission and appears whenever a support address is configured.
 */
import { useRoutePermission } from '../../core/access/permissions.ts'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { SUPPORT_EMAIL } from '../../core/supportContact.ts'
import { ButtonAnchor, ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'

export function PersonalHelpTab() {
  // Any level other than "none" is enough, so a user who may only read the settings still gets the
  // links.
  const mayOpenSettings = useRoutePermission(useAuth().user, '/settings') !== 'none'
  return (
    <Card>
      <CardHeader title="Help and support" hint="Shortcuts for your signed-in Admin session" />
      <CardBody className="tv-row">
        {mayOpenSettings ? (
          <>
            <ButtonLink variant="primary" to="/settings">
              Help center and FAQs
            </ButtonLink>
            <ButtonLink to="/settings">Contact support</ButtonLink>
          </>
        ) : (
          <p className="tv-muted tv-text-small">
            The help center is part of the institute settings. Ask a colleague who has access.
          </p>
        )}
        {SUPPORT_EMAIL && <ButtonAnchor href={`mailto:${SUPPORT_EMAIL}`}>Email support</ButtonAnchor>}
      </CardBody>
    </Card>
  )
}
