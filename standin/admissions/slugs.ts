import type { Table } from '../kit/table.ts'

type Offer = { id: string; instituteId: string; slug: string }

/** The part of the portal's URL that identifies an offer: made from its name, and unique in the institute. */
export function slugFor<T extends Offer>(records: Table<T>, { id, instituteId }: T, wish: string): string {
  const stem =
    wish
      .normalize('NFKD')
      .toLowerCase()
      .replace(/[^a-z0-9]+/g, '-')
      .replace(/^-|-$/g, '') || 'offer'
  const others = records.all().filter((other) => other.instituteId === instituteId && other.id !== id)
  const taken = new Set(others.map(({ slug }) => slug))
  let slug = stem
  for (let number = 2; taken.has(slug); number++) slug = `${stem}-${number}`
  return slug
}
