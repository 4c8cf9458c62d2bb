import { ExternalLink } from 'lucide-react'
import { portalUrl } from '../../data/device/portals.ts'
import { ButtonAnchor } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'

export function VerificationCard() {
  const verifyPage = portalUrl('harbelle', '/verify-certificate')
  return (
    <Card>
      <CardHeader
        title="Public verification"
        hint="Anyone with the institute id and certificate number can check status — PDF is never exposed"
      />
      <CardBody className="tv-stack">
        <p className="tv-text-small">
          Verification uses the existing Harbelle page. Issued certificate numbers are preserved; Transfer Certificates
          generated under Documents are not on this ledger and cannot be verified here.
        </p>
        <div className="tv-btn-group">
          {verifyPage && (
            <ButtonAnchor variant="primary" href={verifyPage} target="_blank" rel="noopener noreferrer">
              Open verify page <ExternalLink aria-hidden="true" />
            </ButtonAnchor>
          )}
          <PageButtonLink variant="outline" to="/documents" search={{ view: 'templates' }}>
            Official school documents (incl. TC)
          </PageButtonLink>
        </div>
      </CardBody>
    </Card>
  )
}
