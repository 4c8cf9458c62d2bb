import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'

export function DocumentRegistryMovedNotice() {
  return (
    <Card>
      <CardHeader title="Document registry moved" hint="Document storage registry is not available here yet" />
      <CardBody className="tv-stack">
        <p>Document templates, generation, and publishing are managed in the Documents module.</p>
        <div>
          <PageButtonLink variant="primary" to="/documents" search={{ view: 'templates' }}>
            Open Documents module
          </PageButtonLink>
        </div>
        <p className="tv-muted tv-text-small">
          File uploads for logos and general files remain on the Overview tab. Generated documents and templates are
          handled under Documents.
        </p>
      </CardBody>
    </Card>
  )
}
