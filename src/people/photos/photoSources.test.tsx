import { afterEach, expect, test, vi } from 'vitest'
import { phone } from '../../core/phoneBridge.ts'
import { pickPhotoFromGallery, takePhoto } from './photoSources.ts'

afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

function drawnPhoto(type = 'image/jpeg') {
  const canvas = document.createElement('canvas')
  canvas.width = 40
  canvas.height = 30
  return canvas.toDataURL(type)
}

/** A fake camera plugin, with its responses to taking a photo and to permission requests. */
function nativeCamera(getPhoto: () => Promise<{ dataUrl?: string }>, access = 'granted') {
  const answer = () => Promise.resolve({ camera: access, photos: access })
  const Camera = { checkPermissions: answer, requestPermissions: vi.fn(answer), getPhoto: vi.fn(getPhoto) }
  vi.stubGlobal('androidBridge', {})
  const module = {
    Camera,
    CameraResultType: { DataUrl: 'dataUrl' },
    CameraSource: { Camera: 'CAMERA', Photos: 'PHOTOS' },
  }
  vi.spyOn(phone, 'camera').mockResolvedValue(module as never)
  return Camera
}

/** Replaces the browser's file picker, which tests cannot operate. */
function answerPicker(answer: (input: HTMLInputElement) => void) {
  return vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    answer(this)
  })
}

async function pickedFile(type = 'image/png') {
  const content = await (await fetch(drawnPhoto(type))).blob()
  return new File([content], 'asha.png', { type })
}

function choose(input: HTMLInputElement, file: File) {
  const files = new DataTransfer()
  files.items.add(file)
  input.files = files.files
  input.dispatchEvent(new Event('change'))
}

const fails = (message: string) => () => Promise.reject(new Error(message))

test.each([
  ['that was taken', () => Promise.resolve({ dataUrl: drawnPhoto() }), 'granted', 'camera.webp'],
  ['that was left without one', () => Promise.resolve({}), 'granted', 'PhotoCaptureCancelledError'],
  ['that was closed', fails('User cancelled photos app'), 'granted', 'PhotoCaptureCancelledError'],
  ['that the phone restricts', fails('Camera access is restricted'), 'granted', 'PhotoPermissionDeniedError'],
  ['that the user refused', fails('never asked'), 'denied', 'PhotoPermissionDeniedError'],
  ['that broke', fails('Out of memory'), 'granted', 'Error'],
])('the phone camera %s gives %s', async (_, photo, access, outcome) => {
  nativeCamera(photo, access)
  expect(await takePhoto().catch((error: unknown) => error)).toMatchObject({ name: outcome })
})

test.each([
  ['is refused', fails('never asked'), 'denied'],
  ['fails', fails('No gallery app'), 'granted'],
])('a phone gallery that %s leaves the file picker', async (_, photo, access) => {
  nativeCamera(photo, access)
  const file = await pickedFile()
  answerPicker((input) => choose(input, file))
  expect((await pickPhotoFromGallery()).name).toBe('asha.webp')
})

test('closing the gallery does not open another picker', async () => {
  nativeCamera(fails('User cancelled photos app'))
  const picker = answerPicker(() => {})
  await expect(pickPhotoFromGallery()).rejects.toThrow('Photo capture cancelled')
  expect(picker).not.toHaveBeenCalled()
})

test.each([
  ['tells so', (input: HTMLInputElement) => input.dispatchEvent(new Event('cancel'))],
  ['only gives the focus back', () => setTimeout(() => window.dispatchEvent(new Event('focus')))],
])('a browser picker that is closed without a file and %s counts as cancelled, and is gone', async (_, close) => {
  answerPicker((input) => {
    expect(input.accept).toBe('image/*')
    close(input)
  })
  await expect(takePhoto()).rejects.toThrow('Photo capture cancelled')
  expect(document.querySelector('input[type="file"]')).toBeNull()
})
