import { formatInr } from '../../core/format/money.ts'
import { type Entries, EntryGrid } from '../../shell/form/EntryGrid.tsx'
import { Form } from '../../shell/form/Form.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import type { ClassFeeKind } from './saveClassAmounts.ts'
import type { ClassAmountsForm } from './useClassAmounts.ts'
import '../fees.css'

interface ClassAmountsSheetProps {
  label: string
  form: ClassAmountsForm
  columns: readonly { kind: ClassFeeKind; head: string }[]
  mayEdit: boolean
  /** Saves one class or, without `classKey`, all changed ones. */
  onSave: (classKey?: string) => void
}

/** A table with a row per class and a column per kind of fee, like the price list that the user copies from. */
export function ClassAmountsSheet({ label, form, columns, mayEdit, onSave }: ClassAmountsSheetProps) {
  const { id, classKeys, values, busy, isChanged, startAgain } = form
  if (!mayEdit) {
    const rows = classKeys.map((classKey) => ({ id: classKey }))
    return <DataTable label={label} rows={rows} columns={[CLASS_COLUMN, ...columns.map(amountColumn(values))]} />
  }
  const controls = {
    id,
    busy,
    isChanged,
    isKept: true,
    save: () => onSave(),
    leave: () => {},
    leaving: null,
    startAgain,
  }
  return (
    <Form form={controls} aria-label={label} className="tv-stack tv-stack--tight">
      {form.hasOffers && (
        <p className="tv-text-small tv-warning-text">
          Some amounts were entered before this year had classes. Check and save them: until then, no one is billed.
        </p>
      )}
      <EntryGrid
        label={label}
        form={form}
        rows={classKeys}
        rowKey={(classKey) => classKey}
        rowName={(classKey) => classKey}
        rowHead="Class"
        columns={[
          ...columns.map(({ kind, head }) => ({ name: kind, head })),
          { head: 'Actions', buttons: true, cell: saveButton(form, onSave) },
        ]}
      />
    </Form>
  )
}

interface ClassRow {
  id: string
}

const CLASS_COLUMN: DataColumn<ClassRow> = { head: 'Class', cell: ({ id }) => <span className="tv-strong">{id}</span> }

const amountColumn =
  (values: Entries) =>
  ({ kind, head }: ClassAmountsSheetProps['columns'][number]): DataColumn<ClassRow> => ({
    head,
    align: 'right',
    cell: ({ id }) => formatInr(values[`${id}.${kind}`] ?? 0),
  })

const saveButton =
  ({ busy, isRowChanged }: ClassAmountsForm, onSave: ClassAmountsSheetProps['onSave']) =>
  (classKey: string) => (
    <Button
      type="button"
      size="sm"
      disabled={busy || !isRowChanged(classKey)}
      aria-label={`Save ${classKey}`}
      onClick={() => onSave(classKey)}
    >
      Save
    </Button>
  )
