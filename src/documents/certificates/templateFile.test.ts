import { expect, test } from 'vitest'
import { buildFilledPptxFiles, buildTemplateSlides, type CertificateTemplateFile } from './templateFile.ts'
import { readZipEntries, writeStoredZip } from './zip.ts'

const frame = (x: number, y: number, cx: number, cy: number) =>
  `<a:xfrm><a:off x="${x}" y="${y}"/><a:ext cx="${cx}" cy="${cy}"/></a:xfrm>`

const SLIDE = `<p:sld><p:bg><a:solidFill><a:srgbClr val="FFF8E7"/></a:solidFill></p:bg><p:spTree>
<p:sp><p:spPr>${frame(0, 0, 9, 9)}</p:spPr></p:sp>
<p:sp><p:nvSpPr><p:cNvPr id="2" name="Name"/></p:nvSpPr><p:spPr>${frame(914400, 0, 4572000, 685800)}</p:spPr>
<a:bodyPr anchor="ctr"/><a:p><a:pPr algn="ctr"/><a:r><a:rPr lang="en" sz="600"/><a:t>Ren&#xE9;</a:t></a:r><a:r><a:t xml:space="preserve"> &amp; Co</a:t></a:r></a:p></p:sp>
<p:pic><a:blip r:embed="rId1"/>${frame(0, 0, 914400, 685800)}</p:pic>
<p:pic><a:blip r:embed="rId2"/>${frame(0, 0, 914400, 685800)}</p:pic>
</p:spTree></p:sld>`

const FILES = {
  'ppt/presentation.xml': '<p:presentation><p:sldSz cx="9144000" cy="6858000"/></p:presentation>',
  'ppt/slides/slide1.xml': SLIDE,
  'ppt/slides/_rels/slide1.xml.rels':
    '<Relationship Id="rId1" Type="t" Target="../media/seal.png"/><Relationship Target="../media/old.emf" Id="rId2"/>',
  'ppt/media/seal.png': 'PNG',
  'ppt/media/old.emf': 'EMF',
}

const encode = (text: string) => new TextEncoder().encode(text)
const archive = writeStoredZip(new Map(Object.entries(FILES).map(([path, text]) => [path, encode(text)])))
const template: CertificateTemplateFile = {
  fileName: 'merit.pptx',
  format: 'pptx',
  sizeBytes: archive.length,
  dataUrl: `data:;base64,${btoa(String.fromCharCode(...archive))}`,
}

test('a filled file differs only in the text of the mapped box, whatever a name holds', async () => {
  const values = new Map([['slide-1-box-2', ' Asha\n <b>$\u0002&$1</b> ']])
  const files = await buildFilledPptxFiles(template, [{ filename: 'asha.pptx', values }])
  const entries = await readZipEntries(files!.get('asha.pptx')!)
  const texts = Object.fromEntries([...entries].map(([path, bytes]) => [path, new TextDecoder().decode(bytes)]))
  expect(texts).toEqual({
    ...FILES,
    'ppt/slides/slide1.xml': SLIDE.replace('Ren&#xE9;', () => 'Asha &lt;b&gt;$&amp;$1&lt;/b&gt;').replace(
      ' &amp; Co',
      '',
    ),
  })
})

test('a slide is drawn with its colours, pictures and texts in their places', async () => {
  expect(await buildTemplateSlides(template, new Map())).toEqual([
    {
      widthEmu: 9144000,
      heightEmu: 6858000,
      background: '#FFF8E7',
      pictures: [{ xPct: 0, yPct: 0, wPct: 10, hPct: 10, dataUrl: `data:image/png;base64,${btoa('PNG')}` }],
      texts: [
        {
          targetId: 'slide-1-box-2',
          text: 'René & Co',
          xPct: 10,
          yPct: 0,
          wPct: 50,
          hPct: 10,
          fontSizePt: 8,
          align: 'center',
          valign: 'middle',
          color: '#111111',
          fontFamily: undefined,
        },
      ],
    },
  ])
})

test.each([
  ['an old format', { ...template, format: 'ppt' as const }],
  ['no content', { ...template, dataUrl: undefined }],
  ['a damaged file', { ...template, dataUrl: 'data:;base64,AAAA' }],
])('%s yields neither slides nor files', async (_, file) => {
  expect(await buildTemplateSlides(file, new Map())).toBeNull()
  expect(await buildFilledPptxFiles(file, [])).toBeNull()
})
