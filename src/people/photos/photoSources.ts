import { dataUrlContent, dataUrlType } from '../../core/files/compressImage.ts'
import { prepareProfilePhotoFile } from '../../core/files/prepareUpload.ts'
import { phone } from '../../core/phoneBridge.ts'
import { isNativeShell } from '../../core/platform.ts'

export type PhotoSource = 'camera' | 'gallery'

export class PhotoCaptureCancelledError extends Error {
  override readonly name = 'PhotoCaptureCancelledError'

  constructor(message = 'Photo capture cancelled') {
    super(message)
  }
}

export class PhotoPermissionDeniedError extends Error {
  override readonly name = 'PhotoPermissionDeniedError'

  constructor(message = 'Camera permission denied') {
    super(message)
  }
}

const GALLERY_TYPES = 'image/jpeg,image/jpg,image/png,image/webp,.jpg,.jpeg,.png,.webp'

/** Converts an error of the camera plugin, which gives the reason for a failure only in the error message. */
function nativeFailure(error: unknown): unknown {
  const message = error instanceof Error ? error.message : ''
  if (/cancel|dismissed/i.test(message)) return new PhotoCaptureCancelledError()
  if (/permission|denied|restricted/i.test(message)) return new PhotoPermissionDeniedError()
  return error
}

export async function takePhoto(): Promise<File> {
  // Browsers open a file picker only directly after a click, so nothing may be awaited before this.
  const file = isNativeShell() ? await captureWithNativeCamera() : await pickFileWithInput('image/*', 'environment')
  return prepareProfilePhotoFile(file)
}

export async function pickPhotoFromGallery(): Promise<File> {
  const file = isNativeShell() ? await pickFromNativeGallery() : await pickFileWithInput(GALLERY_TYPES)
  return prepareProfilePhotoFile(file)
}

async function captureWithNativeCamera(): Promise<File> {
  try {
    const { Camera } = await phone.camera()
    const isGranted = ({ camera }: { camera: string }) => camera === 'granted'
    const mayUse =
      isGranted(await Camera.checkPermissions()) ||
      isGranted(await Camera.requestPermissions({ permissions: ['camera'] }))
    if (!mayUse) throw new PhotoPermissionDeniedError()
    return await nativePhoto('camera')
  } catch (error) {
    throw nativeFailure(error)
  }
}

/** Falls back to the phone's file picker when the gallery fails or access is denied. */
async function pickFromNativeGallery(): Promise<File> {
  try {
    const { Camera } = await phone.camera()
    const isGranted = ({ photos }: { photos: string }) => photos === 'granted' || photos === 'limited'
    const mayUse =
      isGranted(await Camera.checkPermissions()) ||
      isGranted(await Camera.requestPermissions({ permissions: ['photos'] }))
    if (mayUse) return await nativePhoto('gallery')
  } catch (error) {
    const failure = nativeFailure(error)
    if (failure instanceof PhotoCaptureCancelledError) throw failure
  }
  return pickFileWithInput(GALLERY_TYPES)
}

async function nativePhoto(source: PhotoSource): Promise<File> {
  const { Camera, CameraResultType, CameraSource } = await phone.camera()
  const { dataUrl } = await Camera.getPhoto({
    quality: 90,
    allowEditing: false,
    resultType: CameraResultType.DataUrl,
    source: source === 'camera' ? CameraSource.Camera : CameraSource.Photos,
  })
  if (!dataUrl) throw new PhotoCaptureCancelledError()
  return new File([dataUrlContent(dataUrl)], `${source}.jpg`, { type: dataUrlType(dataUrl) })
}

/**
 * Some browsers fire no event when their file picker is cancelled. A chosen file arrives at most this long after the
 * window regains focus.
 */
const PICKER_CLOSED_AFTER_MS = 600

function pickFileWithInput(accept: string, capture?: 'environment'): Promise<File> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.hidden = true
  if (capture) input.capture = capture
  document.body.append(input)

  const picked = new Promise<File>((resolve, reject) => {
    const finish = () => {
      const file = input.files?.[0]
      if (file) resolve(file)
      else reject(new PhotoCaptureCancelledError())
    }
    input.addEventListener('change', finish)
    input.addEventListener('cancel', finish)
    window.addEventListener('focus', () => setTimeout(finish, PICKER_CLOSED_AFTER_MS), { once: true })
  })
  input.click()
  return picked.finally(() => input.remove())
}
