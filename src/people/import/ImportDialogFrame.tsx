import { useMutation } from '@tanstack/react-query'
import { Download, FileSpreadsheet } from 'lucide-react'
import { type ReactNode, useMemo } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import { FormError } from '../../shell/kit/fields/FormError.tsx'
import { Modal } from '../../shell/kit/panels/Modal.tsx'
import { ImportColumns } from './ImportColumns.tsx'
import { ImportFilePanel } from './ImportFilePanel.tsx'
import type { ImportReadResult } from './importRows.ts'
import type { SheetRow } from './sheetCells.ts'
import { useChosenFile } from './useChosenFile.ts'
import './bulk-import.css'

const ACCEPTED =
  '.xlsx,.xls,.csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet,application/vnd.ms-excel,text/csv'

export interface ImportDialogProps<Row> {
  onClose: () => void
  /** Called when the user has chosen a file, so that what its rows are compared with can load. */
  onFile?: () => void
  /** Called with the checked rows. The dialog stays until the page closes it. */
  onImport: (rows: Row[]) => void
  importing: boolean
  /** The number of rows that the running import has processed. */
  rowsDone: number
  instituteName: string | null | undefined
}

interface ImportDialogFrameProps<Row> extends ImportDialogProps<Row> {
  kind: 'Students' | 'Teachers'
  /** The most rows that a file may have: "5,000". */
  mostRows: string
  columns: string[]
  requiredColumns: string[]
  /** Instructions for filling in the columns. */
  guide: ReactNode
  /** Names the lists in the template's dropdowns; null if they would be empty. */
  templateContents: string | null
  readRows: (sheet: SheetRow[]) => ImportReadResult<Row>
  buildTemplate: () => Promise<void>
}

export function ImportDialogFrame<Row>({ kind, readRows, buildTemplate, ...props }: ImportDialogFrameProps<Row>) {
  const { importing, onImport, onClose } = props
  const { file, choose } = useChosenFile(kind.toLowerCase())
  const template = useMutation({ mutationFn: buildTemplate })
  const content = file?.content
  // The rows are checked again when the institute's classes and other lists load after the file.
  const { rows, errors, notes } = useMemo((): ImportReadResult<Row> => {
    if (!content) return { rows: [], errors: [], notes: [] }
    if ('refusal' in content) return { rows: [], errors: [content.refusal], notes: [] }
    const read = readRows(content.rows)
    return { ...read, notes: [...content.notes, ...read.notes] }
  }, [content, readRows])

  return (
    <Modal
      open
      onClose={onClose}
      size="xl"
      title={`Bulk import ${kind.toLowerCase()}`}
      subtitle="Download the institute template (with dropdowns), fill it, then upload"
      footer={
        <>
          <Button type="button" disabled={importing} onClick={onClose}>
            Cancel
          </Button>
          <Button
            type="button"
            variant="primary"
            loading={importing}
            disabled={rows.length === 0 || errors.length > 0}
            onClick={() => onImport(rows)}
          >
            {importing ? 'Importing…' : ['Import', rows.length || '', kind].filter(Boolean).join(' ')}
          </Button>
        </>
      }
    >
      <div className="tv-import">
        <div className="tv-stack">
          <label className="tv-import__area">
            <input
              type="file"
              accept={ACCEPTED}
              disabled={importing}
              className="tv-visually-hidden"
              onChange={({ target }) => {
                const [chosen] = target.files ?? []
                if (chosen) {
                  props.onFile?.()
                  void choose(chosen)
                }
                // Lets the user choose the same file again after correcting it.
                target.value = ''
              }}
            />
            <FileSpreadsheet aria-hidden="true" />
            <span className="tv-import__area-title">
              {file && !content ? 'Reading file…' : (file?.name ?? 'Choose Excel file')}
            </span>
            <span className="tv-text-small tv-muted">Use this institute’s template · up to {props.mostRows} rows</span>
          </label>
          <Button type="button" loading={template.isPending} onClick={() => template.mutate()}>
            {!template.isPending && <Download aria-hidden="true" />}
            {template.isPending ? 'Building template…' : 'Download institute Excel template'}
          </Button>
          <FormError>{template.isError && 'Could not build the Excel template. Try again.'}</FormError>
          <TemplateNote contents={props.templateContents} />
        </div>
        {file && content && (
          <ImportFilePanel
            name={file.name}
            rowCount={rows.length}
            errors={errors}
            notes={notes}
            rowsDone={importing ? props.rowsDone : undefined}
          />
        )}
        <ImportColumns columns={props.columns} required={props.requiredColumns}>
          {props.guide}
        </ImportColumns>
      </div>
    </Modal>
  )
}

function TemplateNote({ contents }: { contents: string | null }) {
  return contents ? (
    <p className="tv-text-small tv-muted">Template includes {contents} from this institute.</p>
  ) : (
    <p className="tv-text-small tv-warning-text">
      No active classes/sections yet — create them first, then re-download so dropdowns match this institute.
    </p>
  )
}
