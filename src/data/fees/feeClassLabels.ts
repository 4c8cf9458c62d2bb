import type { Rupees, Uuid } from '../../core/api/wireTypes.ts'
import type { ClassDto } from '../classes/classes.ts'
import { classDisplayLabel } from '../classes/classNames.ts'

/** A class with its label. The fee desk shows amounts by class label, while the service stores them by class id. */
export interface LabelledClass {
  id: Uuid
  label: string
}

/**
 * The class ids for each label, because the service needs ids when amounts are saved. Several classes may share a
 * label.
 */
export interface FeeClassIds {
  classIdsByLabel: ReadonlyMap<string, Uuid[]>
  /** The first class with the label. */
  classIdByLabel: ReadonlyMap<string, Uuid>
}

/**
 * The fee desk's name for a class. Amounts are looked up by the class label in student records, so only numbered
 * classes are normalised: "Grade 10" becomes "Class 10", and "LKG" stays as it is.
 */
export function feeClassKey(name: string | null | undefined): string {
  const label = classDisplayLabel(name)
  return /^Class \d/.test(label) ? label : (name?.trim() ?? '')
}

export const feeClassLabel = ({ id, name, code }: Pick<ClassDto, 'id' | 'name' | 'code'>): LabelledClass => ({
  id,
  label: feeClassKey(name) || feeClassKey(code) || id,
})

export function feeClassIds(classes: LabelledClass[]): FeeClassIds {
  const classIdsByLabel = new Map<string, Uuid[]>()
  for (const { id, label } of classes) classIdsByLabel.set(label, [...(classIdsByLabel.get(label) ?? []), id])
  const firsts = [...classIdsByLabel].map(([label, [id]]) => [label, id!] as const)
  return { classIdsByLabel, classIdByLabel: new Map(firsts) }
}

export function classIdsForLabel(
  label: string,
  classIdsByLabel: FeeClassIds['classIdsByLabel'] = new Map(),
  classIdByLabel: FeeClassIds['classIdByLabel'] = new Map(),
): Uuid[] {
  const ids = classIdsByLabel.get(label) ?? []
  return [...new Set(ids.length > 0 ? ids : [classIdByLabel.get(label) ?? ''])].filter(Boolean)
}

/** One amount for all classes with a label; empty when no class has it. */
export function classAmountsForLabel(
  label: string,
  amount: Rupees,
  classIdsByLabel?: FeeClassIds['classIdsByLabel'],
  classIdByLabel?: FeeClassIds['classIdByLabel'],
): Record<Uuid, Rupees> {
  return Object.fromEntries(classIdsForLabel(label, classIdsByLabel, classIdByLabel).map((id) => [id, amount]))
}
