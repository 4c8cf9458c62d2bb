/*
 * Defines sample certificates as plain data: paper and inks, a drawing made of layered ornaments,
 * and the texts that lie on it. Artwork and texts are built apart but measure in the same points
 * from the top left corner, so a line in the drawing and the text beside it must be moved
 * together. The designs are functions, which the catalogue calls before it turns their results
 * into slide files. Texts with a `field` hold sample values that a certificate's own data
 * replaces; the others stay as written.
 */
import type { CertificateDataFieldId } from '../../src/documents/certificates/dataFields.ts'
import { bar, disc, faint, frameBand, frameLine, layers, rosette, star, within } from './ornaments.ts'
import type { Artwork } from './png.ts'
import type { TextBox } from './slideFile.ts'

/** Sample certificates as the platform's designers would publish them: portrait, 4:3 and 16:9. */

interface DesignText extends TextBox {
  /** The data field whose value replaces the text when a certificate is issued. */
  field?: CertificateDataFieldId
  /**
   * Counts only together with `field`, because a text without a field gets no mapping. Left out,
   * it becomes false.
   */
  required?: boolean
}

/**
 * `id` must differ between designs, since the template's id, its family id and its file name
 * derive from it: 'merit' gives 'merit-1' and 'merit.pptx'.
 */
export interface Design {
  id: string
  name: string
  categoryId: string
  description: string
  /**
   * Its width and height also set the size of the slide.
   */
  artwork: Artwork
  /**
   * Order matters: boxes are numbered by position, and later ones lie on top. In `bonafide`,
   * 'Class heading' is box 7 and 'Class' is box 8, so a text added before them would shift both
   * ids.
   */
  texts: DesignText[]
}

/**
 * Only the name goes into the slide file, not the font itself, so the program that opens the file
 * needs the font or picks another.
 */
const SERIF = 'Georgia'
const PLAIN = 'Verdana'

/** A small heading with the value under it. */
function fact(
  [x, y, width]: readonly [number, number, number],
  name: string,
  field: CertificateDataFieldId,
  look: { text: string; colour: string; quiet: string; font: string; size?: number; align?: 'l' | 'ctr' | 'r' },
  required = false,
): DesignText[] {
  const { text, colour, quiet, font, size = 13, align = 'ctr' } = look
  // The heading is 13 points high and the value starts one point below it. At size 13 the value's
  // box is 19.5 points high, so the pair ends 33.5 points below `y`. Only the value carries the
  // field. The suffix in the heading's name tells the two targets apart.
  return [
    { name: `${name} heading`, text: name, place: [x, y, width, 13], size: 8.5, font, colour: quiet, align },
    { name, text, place: [x, y + 14, width, size * 1.5], size, font, colour, align, field, required },
  ]
}

function bonafide(): Design {
  // A4 upright. The frames take the same object, so they follow the sheet when its size changes.
  const sheet = { width: 595, height: 842 }
  // Positions in `inks` below. Reordering that list without these numbers would swap the colours
  // without any error.
  const [navy, blue] = [0, 1]
  // Shared by the `fact` calls, which add their own `text`. Text colours have no '#', unlike those
  // of the artwork, because they go into the slide's XML as bare hex digits.
  const look = { colour: '1B2F4B', quiet: '5B6B82', font: SERIF }
  // A fixed sentence, which also serves as the box's name. The column runs from 90 to 505, which
  // leaves 90 points free on both sides, and the text is centred by default.
  const line = (text: string, y: number): DesignText => ({
    name: text,
    text,
    place: [90, y, 415, 22],
    size: 13,
    font: SERIF,
    colour: '3C4A5E',
  })
  // The wave band swings 7.5 points around inset 37, so it spans about 29.5 to 44.5 and fits
  // between the lines at 27 and 47. The short bars at 684 sit six points above the date and the
  // principal. 'Office' and 'Principal' follow the layout of `fact` by hand, with the heading at
  // 690 and the value at 704.
  return {
    id: 'bonafide',
    name: 'Bonafide Certificate',
    categoryId: 'cat-academic-enrolment',
    description: 'States that somebody studies here, for banks, passports and scholarships.',
    artwork: {
      ...sheet,
      paper: '#fffefb',
      inks: ['#1b3a63', '#5f8fb4'],
      draw: layers(
        bar(blue, [84, 684, 150, 0.7]),
        bar(blue, [361, 684, 150, 0.7]),
        faint(0.13, rosette(297.5, 436, 108, 24, { ink: blue, swing: 42, count: 6, thickness: 0.8 })),
        faint(0.13, rosette(297.5, 436, 46, 12, { ink: blue, swing: 20, count: 6, thickness: 0.8 })),
        faint(0.8, frameBand(sheet, 37, 26, { ink: blue, swing: 7.5, count: 6, thickness: 0.55 })),
        frameLine(sheet, navy, 27, 1.6),
        frameLine(sheet, navy, 47, 0.7),
      ),
    },
    texts: [
      {
        name: 'Institute',
        text: 'Name of the school',
        place: [70, 84, 455, 64],
        size: 25,
        font: SERIF,
        colour: '1B3A63',
        anchor: 'b',
        field: 'institute.name',
        required: true,
      },
      {
        name: 'Address',
        text: 'Its address',
        place: [90, 154, 415, 32],
        size: 10.5,
        font: SERIF,
        colour: '5B6B82',
        anchor: 't',
        field: 'institute.address',
      },
      {
        name: 'Title',
        text: 'Bonafide Certificate',
        place: [70, 224, 455, 44],
        size: 31,
        font: SERIF,
        colour: '1B2F4B',
      },
      line('This is to certify that', 304),
      {
        name: 'Student',
        text: 'Name of the student',
        place: [70, 330, 455, 66],
        size: 27,
        font: SERIF,
        colour: '1B3A63',
        field: 'student.name',
        required: true,
      },
      line('is a bonafide student of this school.', 404),
      ...fact([84, 462, 100], 'Class', 'student.class', { ...look, text: 'Class 10' }, true),
      ...fact([192, 462, 66], 'Section', 'student.section', { ...look, text: 'A' }),
      ...fact([266, 462, 124], 'Admission number', 'student.admissionNumber', { ...look, text: 'NG-0001' }, true),
      ...fact([398, 462, 113], 'Academic year', 'academic.academicYear', { ...look, text: '2026-2027' }, true),
      line('This certificate is issued at the family’s request,', 536),
      line('for whatever purpose it may serve.', 556),
      ...fact([84, 690, 170], 'Date', 'institute.issueDate', { ...look, text: '5 Jun 2026', align: 'l' }, true),
      {
        name: 'Principal',
        text: 'Name of the principal',
        place: [311, 704, 200, 20],
        size: 13,
        font: SERIF,
        colour: '1B2F4B',
        align: 'r',
        field: 'institute.principalName',
        required: true,
      },
      {
        name: 'Office',
        text: 'Principal',
        place: [311, 690, 200, 13],
        size: 8.5,
        font: SERIF,
        colour: '5B6B82',
        align: 'r',
      },
      {
        name: 'Number',
        text: 'CERT/2026/000000',
        place: [170, 762, 255, 14],
        size: 9,
        font: SERIF,
        colour: '5B6B82',
        field: 'institute.certificateNumber',
        required: true,
      },
    ],
  }
}

function merit(): Design {
  const sheet = { width: 720, height: 540 }
  const [gold, wine, light] = [0, 1, 2]
  // Centre of the seal, halfway across the sheet. `as const` keeps it a pair, so that it can be
  // spread into the first two parameters of `star` and `disc`.
  const seal = [360, 424] as const
  const look = { colour: '4A1A22', quiet: '8A7443', font: SERIF }
  // In `layers` the first of equally strong strokes wins, so the seal is listed from top to
  // bottom. At 28 points from its centre the star and the ring give nothing, and the light disc
  // covers the gold one behind it. At 34 points the light disc has ended and the gold one shows.
  // The short bars are centred on 184 and 536, as are the boxes for the date and the principal.
  return {
    id: 'merit',
    name: 'Certificate of Merit',
    categoryId: 'cat-achievement',
    description: 'For the best of a class, an exam or a competition.',
    artwork: {
      ...sheet,
      paper: '#fffcf3',
      inks: ['#a9812f', '#6b1f2a', '#f4e3b5'],
      draw: layers(
        star(...seal, wine, 15),
        disc(...seal, gold, 26, { ring: 0.8 }),
        disc(...seal, light, 30.5),
        disc(...seal, gold, 37, { scallops: 28 }),
        bar(gold, [109, 412, 150, 0.7]),
        bar(gold, [461, 412, 150, 0.7]),
        frameBand(sheet, 35, 30, { ink: gold, swing: 10, count: 8, thickness: 0.6 }),
        frameLine(sheet, wine, 19, 2.4),
        frameLine(sheet, gold, 23.5, 0.7),
        frameLine(sheet, wine, 48, 0.9),
        faint(0.14, rosette(360, 232, 126, 32, { ink: gold, swing: 30, count: 5, thickness: 0.6 })),
      ),
    },
    texts: [
      {
        name: 'Institute',
        text: 'Name of the school',
        place: [80, 70, 560, 26],
        size: 17,
        font: SERIF,
        colour: '4A1A22',
        field: 'institute.name',
        required: true,
      },
      {
        name: 'Title',
        text: 'Certificate of Merit',
        place: [80, 104, 560, 54],
        size: 39,
        font: SERIF,
        colour: '6B1F2A',
      },
      {
        name: 'Opening',
        text: 'is proudly presented to',
        place: [80, 161, 560, 22],
        size: 13,
        font: SERIF,
        colour: '7A6231',
      },
      {
        name: 'Student',
        text: 'Name of the student',
        place: [70, 185, 580, 72],
        size: 31,
        font: SERIF,
        colour: '2C2420',
        field: 'student.name',
        required: true,
      },
      {
        name: 'Reason',
        text: 'First rank in the annual examination',
        place: [90, 258, 540, 42],
        size: 16,
        font: SERIF,
        colour: '4A1A22',
        field: 'academic.result',
        required: true,
      },
      ...fact([150, 312, 200], 'Class', 'student.class', { ...look, text: 'Class 10' }),
      ...fact([370, 312, 200], 'Academic year', 'academic.academicYear', { ...look, text: '2026-2027' }, true),
      ...fact([84, 418, 200], 'Date', 'institute.issueDate', { ...look, text: '5 Jun 2026' }, true),
      ...fact(
        [436, 418, 200],
        'Principal',
        'institute.principalName',
        { ...look, text: 'Name of the principal' },
        true,
      ),
      {
        name: 'Number',
        text: 'CERT/2026/000000',
        place: [235, 470, 250, 12],
        size: 8.5,
        font: SERIF,
        colour: '8A7443',
        field: 'institute.certificateNumber',
        required: true,
      },
    ],
  }
}

function sportsDay(): Design {
  const sheet = { width: 960, height: 540 }
  // Four inks fill the palette: the strongest shade of the last one is 3 * 64 + 63 = 255, the
  // highest value a byte can hold.
  const [green, sun, leaf, light] = [0, 1, 2, 3]
  // Centre of the medal. Both ribbons run from the top edge down to this height and end behind the
  // discs.
  const medal = [158, 236] as const
  // Fills the left side up to a slanted edge. That edge is at x = 352 at the top and moves 0.22
  // points left for each point down, to 352 - 118.8 = 233.2 at the bottom. The left end stays
  // outside the sheet.
  const field = bar(green, [-400, 0, 752, 540], -0.22)
  // Without `as const`, `align` would widen to a string, which `fact` does not accept.
  const look = { colour: '12372C', quiet: '5D7A70', font: PLAIN, align: 'l' as const }
  // Rings with radii from 250 to 480 around a point outside the bottom left corner, so only arcs
  // of them cross the sheet.
  const lanes = [0, 1, 2, 3, 4, 5].map((lane) => disc(-40, 640, leaf, 250 + lane * 46, { ring: 2.2 }))
  // `field` comes after the medal, the ribbons and the lanes, because its full green would hide
  // them if it came first. `within` ends the lanes at the slanted edge, where they would otherwise
  // run on over the white paper. The last bar has the same lean as `field` and starts where it
  // ends, so it follows that edge as a stripe.
  return {
    id: 'sports-day',
    name: 'Sports Day Winner',
    categoryId: 'cat-sports-activities',
    description: 'For the first three places of a meet.',
    artwork: {
      ...sheet,
      paper: '#ffffff',
      inks: ['#0d4f3c', '#f2a41f', '#2f8265', '#ffe9bd'],
      draw: layers(
        star(...medal, green, 36),
        disc(...medal, sun, 54, { ring: 1.6 }),
        disc(...medal, light, 60),
        disc(...medal, sun, 74, { scallops: 36 }),
        bar(sun, [medal[0] - 34, 0, 26, medal[1]]),
        bar(sun, [medal[0] + 8, 0, 26, medal[1]]),
        bar(leaf, [660, 428, 248, 0.8]),
        ...lanes.map((lane) => within(field, lane)),
        field,
        bar(sun, [352, 0, 10, 540], -0.22),
      ),
    },
    texts: [
      {
        name: 'Institute',
        text: 'Name of the school',
        place: [408, 54, 500, 24],
        size: 14,
        font: PLAIN,
        colour: '5D7A70',
        align: 'l',
        field: 'institute.name',
        required: true,
      },
      {
        name: 'Meet',
        text: 'Annual Sports Day',
        place: [408, 82, 500, 74],
        size: 32,
        font: PLAIN,
        colour: '0D4F3C',
        align: 'l',
        anchor: 't',
        field: 'sports.meetName',
        required: true,
      },
      {
        name: 'Student',
        text: 'Name of the student',
        place: [408, 176, 500, 74],
        size: 29,
        font: PLAIN,
        colour: '12372C',
        align: 'l',
        anchor: 'b',
        field: 'student.name',
        required: true,
      },
      {
        name: 'Position',
        text: 'First place',
        place: [408, 258, 500, 34],
        size: 21,
        font: PLAIN,
        colour: 'A86200',
        align: 'l',
        field: 'sports.position',
        required: true,
      },
      ...fact([408, 326, 220], 'Sport', 'sports.sportName', { ...look, text: '100 m sprint', size: 14 }, true),
      ...fact([660, 326, 248], 'Class', 'student.class', { ...look, text: 'Class 10', size: 14 }),
      ...fact([408, 436, 220], 'Date', 'institute.issueDate', { ...look, text: '5 Jun 2026', size: 12 }, true),
      ...fact(
        [660, 436, 248],
        'Principal',
        'institute.principalName',
        { ...look, text: 'Name of the principal', size: 12 },
        true,
      ),
      {
        name: 'Number',
        text: 'CERT/2026/000000',
        place: [408, 492, 500, 13],
        size: 9,
        font: PLAIN,
        colour: '5D7A70',
        align: 'l',
        field: 'institute.certificateNumber',
        required: true,
      },
    ],
  }
}

/**
 * The templates keep this order.
 */
export const DESIGNS: (() => Design)[] = [bonafide, merit, sportsDay]
