/*
 * Draws a horizontal tab strip that works by mouse and keyboard and can scroll when the tabs don't
 * fit. The parent owns the selected value: clicks and keys both go through `choose`, which reports
 * the new value and moves focus to that tab. The only state kept here is whether there is more to
 * scroll on either side, refreshed by `measure` on scroll and resize.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type KeyboardEvent, useCallback, useEffect, useRef, useState } from 'react'
import { IconButton } from '../../shell/kit/IconButton.tsx'

/**
 * The parent must put this id on its panel, because the tabs name it in `aria-controls`.
 */
export const QUICK_ACTIONS_PANEL = 'qa-panel'
/**
 * Used for the buttons, for finding them again in `choose`, and by the parent to label its panel,
 * so tab values must be unique.
 */
export const tabId = (value: string) => `qa-tab-${value}`

const SCROLL_STEP = 140
/** Ignore overflow of a few pixels. */
const EDGE = 4

interface QuickActionTabsProps {
  value: string
  onChange: (value: string) => void
  tabs: readonly { value: string; label: string }[]
}

/** Tabs with a single tab stop, and scroll buttons when they overflow. */
export function QuickActionTabs({ value, onChange, tabs }: QuickActionTabsProps) {
  const strip = useRef<HTMLDivElement>(null)
  const [room, setRoom] = useState({ left: false, right: false })
  const place = tabs.findIndex((tab) => tab.value === value)

  const measure = useCallback(() => {
    if (!strip.current) return
    const { scrollLeft, clientWidth, scrollWidth } = strip.current
    // For a strip 300 wide with 500 of content at position 0, left is false (0 > 4) and right is
    // true (300 < 496). At position 200, left is true and right false (500 < 496).
    const [left, right] = [scrollLeft > EDGE, scrollLeft + clientWidth < scrollWidth - EDGE]
    // Returning the known object lets React skip the update; otherwise each scroll event would
    // cause a render.
    setRoom((known) => (known.left === left && known.right === right ? known : { left, right }))
  }, [])
  // Observing also reports once at the start, which gives the first measurement. The observer sees
  // only the strip's own size, not its content, so the number of tabs is a dependency to measure
  // again when it changes.
  useEffect(() => {
    const observer = new ResizeObserver(measure)
    if (strip.current) observer.observe(strip.current)
    return () => observer.disconnect()
  }, [measure, tabs.length])

  function choose(next: number) {
    // Clamps instead of wrapping: with 5 tabs, 5 becomes 4 and -1 becomes 0. With no tabs the
    // lookup gives undefined and nothing happens.
    const tab = tabs[Math.max(0, Math.min(next, tabs.length - 1))]
    if (!tab) return
    onChange(tab.value)
    const button = document.getElementById(tabId(tab.value))
    // Focus would otherwise scroll at once and spoil the smooth scroll that follows.
    button?.focus({ preventScroll: true })
    button?.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior: 'smooth' })
  }

  function chooseByKey(event: KeyboardEvent) {
    const targets: Record<string, number> = {
      ArrowRight: place + 1,
      ArrowDown: place + 1,
      ArrowLeft: place - 1,
      ArrowUp: place - 1,
      Home: 0,
      End: tabs.length - 1,
    }
    const next = targets[event.key]
    // Compares with undefined because 0 is a valid target. Other keys return before
    // `preventDefault` and keep their normal effect.
    if (next === undefined) return
    event.preventDefault()
    choose(next)
  }

  const scroll = (by: number) => strip.current?.scrollBy({ left: by, behavior: 'smooth' })
  const isLong = room.left || room.right
  return (
    <div className="tv-quick-tabs">
      {isLong && (
        <IconButton
          type="button"
          size="sm"
          label="Scroll sections left"
          disabled={!room.left}
          onClick={() => scroll(-SCROLL_STEP)}
        >
          <ChevronLeft />
        </IconButton>
      )}
      <div
        ref={strip}
        role="tablist"
        tabIndex={-1}
        aria-label="Quick action sections"
        className="tv-quick-tabs__strip"
        onScroll={measure}
        onKeyDown={chooseByKey}
      >
        {tabs.map((tab, index) => (
          <button
            key={tab.value}
            id={tabId(tab.value)}
            type="button"
            role="tab"
            aria-selected={tab.value === value}
            aria-controls={QUICK_ACTIONS_PANEL}
            tabIndex={tab.value === value ? 0 : -1}
            className="tv-quick-tabs__tab"
            onClick={() => choose(index)}
          >
            {tab.label}
          </button>
        ))}
      </div>
      {isLong && (
        <IconButton
          type="button"
          size="sm"
          label="Scroll sections right"
          disabled={!room.right}
          onClick={() => scroll(SCROLL_STEP)}
        >
          <ChevronRight />
        </IconButton>
      )}
    </div>
  )
}
