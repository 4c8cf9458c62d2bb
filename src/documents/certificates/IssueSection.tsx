import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { Field } from '../../shell/kit/fields/Field.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { CertificateStudentSelection } from './CertificateStudentSelection.tsx'
import { type CertificateCategory, type CertificateTemplate, categoryNameOf } from './catalogue.ts'

interface IssueSectionProps {
  instituteId: Uuid
  designs: readonly CertificateTemplate[]
  categories: readonly CertificateCategory[]
}

export function IssueSection({ instituteId, designs, categories }: IssueSectionProps) {
  const [wantedId, setWantedId] = useState<string | null>(null)
  const template = designs.find(({ id }) => id === wantedId) ?? designs[0]
  if (!template) {
    return (
      <Card>
        <CardHeader title="Generate certificates" />
        <CardBody className="tv-stack tv-muted">
          <p>
            Select a certificate template above to populate students and publish. Official Transfer Certificates are
            created under Documents → Templates.
          </p>
          {/* Recommendations link to this id, so it must exist even without designs. */}
          <p id="select-students">
            There are no certificate designs in this browser yet. Once Tavrin sends one, you can choose students here.
          </p>
        </CardBody>
      </Card>
    )
  }
  return (
    <Card>
      <CardHeader
        title="Issue from template"
        hint="Fill the template locally · issued record is saved to the ledger · Transfer Certificates stay under Documents"
      />
      <CardBody className="tv-stack tv-stack--loose">
        {designs.length > 1 && (
          <Field label="Korvo template" className="tv-cert-design">
            <Select value={template.id} onChange={({ target }) => setWantedId(String(target.value))}>
              {designs.map(({ id, name, version }) => (
                <option key={id} value={id}>
                  {`${name} · v${version}`}
                </option>
              ))}
            </Select>
          </Field>
        )}
        <CertificateStudentSelection
          key={template.id}
          instituteId={instituteId}
          template={template}
          categoryName={categoryNameOf(categories, template.categoryId)}
        />
      </CardBody>
    </Card>
  )
}
