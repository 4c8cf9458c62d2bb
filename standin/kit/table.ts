type Row = { id: string; instituteId?: string | null }

export type ChangeType = 'INSERT' | 'UPDATE' | 'DELETE'

/** The records of one kind, in the order of their creation. */
export class Table<T extends Row> {
  /** What error messages call a record: "This student". */
  readonly label: string
  /** Called after every change, except for records added with `add`. */
  watcher?: (type: ChangeType, row: T) => void
  private readonly rows = new Map<string, T>()
  private readonly removed = new Map<string, T>()

  constructor(label: string) {
    this.label = label
  }

  /**
   * A separate table that shares the records. This is safe, because a change replaces a record instead of altering it.
   */
  copy(): Table<T> {
    const copy = new Table<T>(this.label)
    for (const [id, row] of this.rows) copy.rows.set(id, row)
    for (const [id, row] of this.removed) copy.removed.set(id, row)
    return copy
  }

  get(id: string | null | undefined): T | undefined {
    return id ? this.rows.get(id) : undefined
  }

  all(): T[] {
    return [...this.rows.values()]
  }

  where(fields: Partial<T>): T[] {
    const names = Object.keys(fields) as (keyof T)[]
    const found: T[] = []
    for (const row of this.rows.values()) if (names.every((name) => row[name] === fields[name])) found.push(row)
    return found
  }

  /** Adds a record unchanged, without calling the watcher. For initial data. */
  add(row: T): T {
    this.rows.set(row.id, row)
    this.removed.delete(row.id)
    return row
  }

  /** Adds or replaces a record, and sets `updatedAt` if it has one. */
  save(row: T): T {
    const stamp = 'updatedAt' in row ? { updatedAt: new Date().toISOString() } : {}
    const type = this.rows.has(row.id) ? 'UPDATE' : 'INSERT'
    const saved = this.add({ ...row, ...stamp })
    this.watcher?.(type, saved)
    return saved
  }

  change(id: string, fields: Partial<T>): T {
    return this.save({ ...this.rows.get(id)!, ...fields })
  }

  delete(id: string) {
    const row = this.rows.get(id)
    if (!row) return
    this.removed.set(id, row)
    this.rows.delete(id)
    this.watcher?.('DELETE', row)
  }

  /** A deleted record, so that a repeated deletion can be distinguished from an unknown id. */
  deleted(id: string): T | undefined {
    return this.removed.get(id)
  }
}
