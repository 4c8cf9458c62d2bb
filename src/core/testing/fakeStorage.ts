/** Local storage for tests in Node, with as much room as a test wants. */
export class FakeStorage {
  readonly entries = new Map<string, string>()
  capacity = Number.POSITIVE_INFINITY

  getItem = (key: string) => this.entries.get(key) ?? null
  removeItem = (key: string) => void this.entries.delete(key)

  setItem = (key: string, value: string) => {
    if (value.length > this.capacity) throw new DOMException('The quota has been exceeded.', 'QuotaExceededError')
    this.entries.set(key, value)
  }
}
