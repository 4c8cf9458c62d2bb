import { ImagePlus, Trash2, Upload } from 'lucide-react'
import { useRef } from 'react'
import { readAsDataUrl } from '../../core/files/prepareUpload.ts'
import { Button } from '../../shell/kit/Button.tsx'
import { FileChooser } from '../../shell/kit/fields/FileChooser.tsx'
import { useToast } from '../../shell/toast/useToast.ts'
import { instituteInitials } from './profileItems.ts'
import { shrinkLogo } from './shrinkLogo.ts'

interface InstituteLogoPickerProps {
  name: string
  logoLabel: string
  /** "" without a logo. */
  photoUrl: string
  onChange: (photoUrl: string) => void
}

export function InstituteLogoPicker({ name, logoLabel, photoUrl, onChange }: InstituteLogoPickerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const toast = useToast()

  async function take(file: File) {
    if (!file.type.startsWith('image/')) return
    const photo = await readAsDataUrl(file).then(shrinkLogo, () => null)
    if (photo) onChange(photo)
    else toast('Could not read image', 'error')
  }

  return (
    <div className="tv-logo-choice">
      <div className="tv-logo-choice__preview">
        {photoUrl ? (
          <img src={photoUrl} alt={`${name.trim() || 'Institute'} logo`} />
        ) : (
          <>
            <span className="tv-logo-choice__initials">{instituteInitials(name)}</span>
            {logoLabel.trim() ? (
              <span className="tv-logo-choice__label">{logoLabel}</span>
            ) : (
              <ImagePlus aria-hidden="true" />
            )}
          </>
        )}
      </div>
      <FileChooser
        ref={chooser}
        accept="image/png,image/jpeg,image/webp,image/svg+xml"
        aria-label="Logo or campus photo"
        onChoose={(file) => void take(file)}
      />
      <div className="tv-btn-group">
        <Button type="button" size="sm" onClick={() => chooser.current?.click()}>
          <Upload aria-hidden="true" /> {photoUrl ? 'Change photo' : 'Upload photo'}
        </Button>
        {photoUrl && (
          <Button type="button" size="sm" variant="outline" onClick={() => onChange('')}>
            <Trash2 aria-hidden="true" /> Remove
          </Button>
        )}
      </div>
      <p className="tv-muted tv-text-tiny">Upload a logo or campus photo (PNG, JPG, WebP)</p>
    </div>
  )
}
