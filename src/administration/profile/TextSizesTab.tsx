import { TextSizeControl } from '../../shell/appearance/textSize.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'

export function TextSizesTab() {
  return (
    <Card>
      <CardHeader title="Text sizes" hint="Small, Default, Large, or Very Large · default is Default" />
      <CardBody className="tv-stack">
        <p>Applies across Admin on this device. Does not follow system font scale.</p>
        <TextSizeControl />
      </CardBody>
    </Card>
  )
}
