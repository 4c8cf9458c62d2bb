import { Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { uploadAsset } from '../../data/administration/assetWrites.ts'
import { FileChooser } from '../../shell/kit/fields/FileChooser.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'

const PURPOSES = {
  logo: { label: 'Logo', accept: 'image/png,image/jpeg,image/webp,image/svg+xml' },
  general: { label: 'General / Other', accept: undefined },
}
type Purpose = keyof typeof PURPOSES

export function AssetUpload({ instituteId }: { instituteId: Uuid }) {
  const chooser = useRef<HTMLInputElement>(null)
  const [purpose, setPurpose] = useState<Purpose>('logo')
  const { busy, write } = useWrite('storage')

  const upload = (file: File) =>
    write(() => uploadAsset({ instituteId, purpose, file, visibility: 'institute' }), {
      done: ({ fileName }) => `Uploaded ${fileName || file.name}`,
      failed: 'Upload failed',
    })

  return (
    <>
      <Select
        aria-label="Upload type"
        className="tv-w-sm"
        value={purpose}
        disabled={busy}
        onChange={({ target }) => setPurpose(target.value as Purpose)}
      >
        {optionsOf(Object.entries(PURPOSES).map(([value, { label }]) => ({ value, label })))}
      </Select>
      <FileChooser ref={chooser} accept={PURPOSES[purpose].accept} onChoose={(file) => void upload(file)} />
      <WriteButton variant="primary" loading={busy} onClick={() => chooser.current?.click()}>
        {!busy && <Upload aria-hidden="true" />} Upload
      </WriteButton>
    </>
  )
}
