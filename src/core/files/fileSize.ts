/** "1 MB", "0.8 MB" */
export const formatMegabytes = (bytes: number) => `${Math.round((bytes / (1024 * 1024)) * 10) / 10} MB`

const UNITS = [
  { name: 'KB', digits: 1 },
  { name: 'MB', digits: 1 },
  { name: 'GB', digits: 2 },
]

/** "1023 B", "1.5 MB", "1.00 GB" */
export function formatBytes(bytes: number): string {
  const power = UNITS.findLastIndex((_, index) => bytes >= 1024 ** (index + 1))
  const unit = UNITS[power]
  return unit ? `${(bytes / 1024 ** (power + 1)).toFixed(unit.digits)} ${unit.name}` : `${bytes} B`
}
