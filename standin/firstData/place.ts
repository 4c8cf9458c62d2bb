import { idFor } from '../kit/ids.ts'

/** One of the three institutes: its id, and the ids of what belongs to it. */
export interface Place {
  key: string
  instituteId: string
  id: (name: string) => string
}

const place = (key: string): Place => ({
  key,
  instituteId: idFor(`${key}/institute`),
  id: (name) => idFor(`${key}/${name}`),
})

export const NEEMGROVE = place('neemgrove')
export const PEEPAL_BANK = place('peepal-bank')
export const LITTLE_MANGO = place('little-mango')
