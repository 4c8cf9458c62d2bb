import type { ClassRecords } from '../../data/classes/classes.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { optionsOf } from '../../shell/kit/fields/optionsOf.tsx'
import { Select } from '../../shell/kit/fields/Select.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { studentColumns } from '../roster/studentColumns.tsx'
import { classChoices, placeIn, sectionChoices, sectionsOfClass } from '../roster/yearClasses.ts'
import {
  PROMOTION_ROW_ACTIONS,
  type PromotionAction,
  type PromotionChoice,
  type PromotionRow,
} from './promotionPlan.ts'

/** The columns of the promotion list. The action and the target class can be changed in each row. */
export function promotionColumns(
  target: ClassRecords,
  onChoose: (row: PromotionRow, choice: PromotionChoice) => void,
): DataColumn<PromotionRow>[] {
  return [
    ...studentColumns(({ enrollment }: PromotionRow) => enrollment),
    {
      head: 'Action',
      width: '13.5%',
      phone: 'badge',
      cell: (row) => (
        <Select
          aria-label={`Action for ${row.enrollment.studentName}`}
          value={row.action}
          onChange={({ target: { value } }) => onChoose(row, { action: value as PromotionAction })}
        >
          {optionsOf(PROMOTION_ROW_ACTIONS)}
        </Select>
      ),
    },
    {
      head: 'Target class',
      width: '20%',
      cell: (row) =>
        row.place ? (
          <Select
            aria-label={`Target class for ${row.enrollment.studentName}`}
            value={row.place.classId}
            onChange={({ target: { value } }) => onChoose(row, { place: placeIn(target, { classId: value }) })}
          >
            {optionsOf(classChoices(target.classes))}
          </Select>
        ) : (
          <Badge>—</Badge>
        ),
    },
    {
      head: 'Target section',
      width: '14%',
      cell: (row) =>
        row.place ? (
          <Select
            aria-label={`Target section for ${row.enrollment.studentName}`}
            value={row.place.sectionId}
            onChange={({ target: { value } }) =>
              onChoose(row, { place: placeIn(target, { ...row.place, sectionId: value }) })
            }
          >
            {optionsOf(sectionChoices(sectionsOfClass(target, row.place.classId)))}
          </Select>
        ) : (
          <Badge>—</Badge>
        ),
    },
  ]
}
