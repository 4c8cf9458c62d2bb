/*
 * Places the feedback form in a titled card and marks its entries with the source "admin". With
 * fixedKind the user gets no choice of type; without it the form offers one.
 */
import type { FeedbackKind } from '../../core/feedback.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { ProductFeedbackForm } from './ProductFeedbackForm.tsx'

interface FeedbackTabCardProps {
  title: string
  hint: string
  fixedKind?: FeedbackKind
}

export function FeedbackTabCard({ title, hint, fixedKind }: FeedbackTabCardProps) {
  return (
    <Card>
      <CardHeader title={title} hint={hint} />
      <CardBody>
        <ProductFeedbackForm source="admin" fixedKind={fixedKind} />
      </CardBody>
    </Card>
  )
}
