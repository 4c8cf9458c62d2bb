/** The CSS class for the colour of each subject, defined in `timetable.css`. */
const SUBJECT_COLORS: Record<string, string> = {
  MTH: 'tv-subject--blue',
  MATH: 'tv-subject--blue',
  PHY: 'tv-subject--violet',
  CHM: 'tv-subject--emerald',
  CHE: 'tv-subject--emerald',
  ENG: 'tv-subject--amber',
  CS: 'tv-subject--cyan',
  HIS: 'tv-subject--orange',
  BIO: 'tv-subject--rose',
  PE: 'tv-subject--lime',
  LAB: 'tv-subject--indigo',
  TEL: 'tv-subject--fuchsia',
  HIN: 'tv-subject--red',
  SCI: 'tv-subject--teal',
  SOC: 'tv-subject--sky',
  GEO: 'tv-subject--yellow',
  ART: 'tv-subject--pink',
}

const FALLBACK_SUBJECT_COLORS = [
  'tv-subject--blue',
  'tv-subject--violet',
  'tv-subject--emerald',
  'tv-subject--amber',
  'tv-subject--cyan',
  'tv-subject--rose',
  'tv-subject--orange',
  'tv-subject--teal',
]

/** The first match wins: "Physics Lab" is physics. */
const SUBJECT_COLOR_PATTERNS: [RegExp, string][] = [
  [/math|mth|algebra|geometry/i, 'MTH'],
  [/physics|phy\b/i, 'PHY'],
  [/chem|chm\b/i, 'CHM'],
  [/english|eng\b/i, 'ENG'],
  [/computer|coding|ict|cs\b/i, 'CS'],
  [/history|his\b/i, 'HIS'],
  [/biology|bio\b/i, 'BIO'],
  [/physical\s*ed|sports|\bpe\b/i, 'PE'],
  [/lab\b/i, 'LAB'],
  [/telugu|tel\b/i, 'TEL'],
  [/hindi|hin\b/i, 'HIN'],
  [/science|sci\b/i, 'SCI'],
  [/social|civics|sst/i, 'SOC'],
  [/geography|geo\b/i, 'GEO'],
  [/art|drawing|craft/i, 'ART'],
]

/** The CSS class for the subject's colour in the weekly grid, the same in every section and on every device. */
export function subjectColorClasses(text: string): string {
  const subject = text.trim()
  const key = subject && (SUBJECT_COLOR_PATTERNS.find(([pattern]) => pattern.test(subject))?.[1] ?? keyWithin(subject))
  if (key) return SUBJECT_COLORS[key]!
  const place = subject.split('').reduce((sum, letter, index) => (sum + letter.charCodeAt(0) * (index + 1)) % 8, 0)
  return FALLBACK_SUBJECT_COLORS[place]!
}

function keyWithin(subject: string) {
  const upper = subject.toUpperCase()
  if (upper.startsWith('PE') || upper.includes('PE ')) return 'PE'
  const word = upper.split(/[\s·-]/)[0]!.slice(0, 4)
  return Object.keys(SUBJECT_COLORS).find((key) => word.startsWith(key) || upper.includes(key))
}

const ACCENTS = ['#2563eb', '#7c3aed', '#0891b2', '#059669', '#d97706', '#e11d48', '#4f46e5']

/** The colours of a lesson's card on phones. */
export function subjectAccent(subject: string | null) {
  if (!subject) return { primary: '#64748b', ...tintsOf('#94a3b8') }
  const hash = subject.split('').reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) >>> 0, 0)
  const primary = ACCENTS[hash % ACCENTS.length]!
  return { primary, ...tintsOf(primary) }
}

/** The colour with opacities of 12, 18 and 35 %, written as hex digits, which web views of older phones support. */
const tintsOf = (color: string) => ({ surface: `${color}1f`, chip: `${color}2e`, border: `${color}59` })
