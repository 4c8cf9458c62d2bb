import { expect, test } from 'vitest'
import { compressImageToDataUrl } from './compressImage.ts'
import { prepareAttachment, prepareProfilePhotoFile } from './prepareUpload.ts'

const MEGABYTE = 1024 * 1024

/** A picture that cannot be compressed well, because every pixel has a random colour. */
function drawNoise(context: CanvasRenderingContext2D, { width, height }: HTMLCanvasElement) {
  const pixels = context.createImageData(width, height)
  let seed = 1
  for (let at = 0; at < pixels.data.length; at++) {
    seed = (seed * 48271) % 2147483647
    pixels.data[at] = at % 4 === 3 ? 255 : seed % 256
  }
  context.putImageData(pixels, 0, 0)
}

async function picture(name: string, width: number, height: number, draw: typeof drawNoise = () => undefined) {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width, height })
  draw(canvas.getContext('2d') as CanvasRenderingContext2D, canvas)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
  return new File([blob as Blob], name, { type: 'image/png' })
}

async function look(source: Blob | string) {
  const image = await createImageBitmap(typeof source === 'string' ? await (await fetch(source)).blob() : source)
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d') as OffscreenCanvasRenderingContext2D
  context.drawImage(image, 0, 0)
  return { width: image.width, height: image.height, firstPixel: [...context.getImageData(0, 0, 1, 1).data] }
}

test('a photo is shrunk to the edge limit and its transparent parts turn white', async () => {
  const attachment = await prepareAttachment(await picture('Sports day.v2.PNG', 3000, 2000), 'image')
  expect(attachment).toMatchObject({ fileName: 'Sports day.v2.jpg', mimeType: 'image/jpeg' })
  expect(await look(attachment.dataUrl)).toEqual({ width: 1280, height: 853, firstPixel: [255, 255, 255, 255] })
})

test('a photo that is still too large loses quality, then size, until it fits or is refused', async () => {
  const noise = await picture('noise.png', 800, 800, drawNoise)
  const widthWithin = async (maxBytes: number) => {
    const dataUrl = await compressImageToDataUrl(noise, { maxEdge: 800, maxBytes })
    expect((await (await fetch(dataUrl)).blob()).size).toBeLessThanOrEqual(maxBytes)
    return (await look(dataUrl)).width
  }
  expect(await widthWithin(300_000)).toBe(800)
  expect(await widthWithin(150_000)).toBe(600)
  await expect(widthWithin(60_000)).rejects.toThrow('Image must be 0.1 MB or smaller after compression.')
})

test('a profile photo keeps its transparent parts', async () => {
  const photo = await prepareProfilePhotoFile(await picture(' asha.png', 1500, 750))
  expect(photo).toMatchObject({ name: 'asha.webp', type: 'image/webp' })
  expect(await look(photo)).toEqual({ width: 1200, height: 600, firstPixel: [0, 0, 0, 0] })
})

const file = (name: string, bytes: number, type = '') => new File([new Uint8Array(bytes)], name, { type })

test.each([
  ['marks.PDF ', MEGABYTE, 'general', null],
  ['marks.pdf', MEGABYTE + 1, 'general', 'PDF must be 1 MB or smaller.'],
  ['essay.pdf', 3 * MEGABYTE, 'homework', null],
  ['essay.jpg', 10, 'homework', 'Upload a PDF only.'],
  ['photo.pdf', 10, 'image', 'Upload JPG, JPEG, or PNG only.'],
  ['virus.exe', 10, 'general', 'Upload JPG, JPEG, PNG, or PDF only.'],
  ['broken.png', 10, 'image', 'Could not read image'],
] as const)('%s of %i bytes as %s: %s', async (name, bytes, kind, refusal) => {
  const attachment = prepareAttachment(file(name, bytes), kind)
  if (refusal) await expect(attachment).rejects.toThrow(refusal)
  else expect(await attachment).toMatchObject({ fileName: name, size: bytes, mimeType: 'application/pdf' })
})

test.each([
  ['photo.gif', 10, 'Use JPEG, PNG, or WebP for profile photos.'],
  ['photo.png', 0, 'File is empty'],
])('the profile photo %s of %i bytes is refused', async (name, bytes, refusal) => {
  await expect(prepareProfilePhotoFile(file(name, bytes))).rejects.toThrow(refusal)
})
