import { type NavigateOptions, useRouter } from '@tanstack/react-router'
import { type PointerEvent, useEffect, useRef } from 'react'
import { scheduleIdleTask } from '../../../core/timing/idleTask.ts'
import { fetchPageFile } from '../../frame/fetchPageFile.ts'

/** Delay before preloading, because a pointer on its way elsewhere crosses many rows. */
const REST_MS = 50

/**
 * Preloads the code of the page to which the rows lead, and the data of the row under the mouse. Returns event handlers
 * for the element around the rows.
 */
export function usePreloadedRow<Row extends { id: string }>(
  rows: readonly Row[],
  link: ((row: Row) => NavigateOptions) | undefined,
) {
  const router = useRouter()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const leave = () => clearTimeout(timer.current)
  useEffect(() => leave, [])
  const [first] = rows
  const route = first && link?.(first).to
  useEffect(() => (route ? scheduleIdleTask(() => void fetchPageFile(router, route)) : undefined), [router, route])

  function onPointerOver({ target, pointerType }: PointerEvent) {
    leave()
    if (!link || pointerType !== 'mouse' || !(target instanceof Element)) return
    const id = target.closest<HTMLElement>('[data-row]')?.dataset.row
    const row = rows.find((candidate) => candidate.id === id)
    if (row) timer.current = setTimeout(() => void router.preloadRoute(link(row)), REST_MS)
  }
  return { onPointerOver, onPointerLeave: leave }
}
