/** Local storage for tests in Node, with an adjustable size. Entries are also properties, as in browsers. */
export class FakeStorage {
  [key: string]: unknown
  /** Maximum number of characters. */
  declare capacity: number

  constructor() {
    Object.defineProperty(this, 'capacity', { value: Number.POSITIVE_INFINITY, writable: true })
  }

  get entries(): Map<string, string> {
    return new Map(Object.entries(this) as [string, string][])
  }

  get size(): number {
    return [...this.entries].reduce((size, [key, value]) => size + key.length + value.length, 0)
  }

  getItem(key: string): string | null {
    return Object.hasOwn(this, key) ? (this[key] as string) : null
  }

  removeItem(key: string): void {
    delete this[key]
  }

  setItem(key: string, value: string): void {
    const growth = value.length - (this.getItem(key)?.length ?? -key.length)
    if (this.capacity < Number.POSITIVE_INFINITY && growth > 0 && this.size + growth > this.capacity) {
      throw new DOMException('The quota has been exceeded.', 'QuotaExceededError')
    }
    this[key] = value
  }
}
