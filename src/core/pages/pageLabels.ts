import { ADMIN_PAGES, type PagePath, pageOf } from './adminPages.ts'

const pages = Object.entries(ADMIN_PAGES)

/** Names of the modules in navigation, headings and help texts. The document titles are in the route table. */
export const MODULE_LABELS = Object.fromEntries(pages.map(([, { name, label }]) => [name, label])) as Record<
  (typeof ADMIN_PAGES)[PagePath]['name'],
  string
>

export const PAGE_LABELS_BY_PATH = Object.fromEntries(pages.map(([path, { label }]) => [path, label])) as Record<
  PagePath,
  string
>

/** Whether a path belongs to the signed-in application. False for public pages and unknown paths. */
export const isAdminPage = (path: string) => pageOf(path) !== undefined

/** The label of the page that a path belongs to, or the path itself when it is unknown. */
export function pageLabelFor(path: string): string {
  const page = pageOf(path)
  return page ? ADMIN_PAGES[page].label : path
}
