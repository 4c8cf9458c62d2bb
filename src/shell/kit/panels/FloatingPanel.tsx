import {
  type ComponentProps,
  type RefObject,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { createPortal } from 'react-dom'
import { keyboardHeight } from '../../phone/keyboard.ts'
import { useEndOfDoubleClick } from './doubleClick.ts'
import { type PlacementRules, placePanel } from './floating.ts'
import { closeByTab } from './moveFocus.ts'

interface FloatingPanelProps extends Omit<ComponentProps<'div'>, 'style'>, PlacementRules {
  /**
   * The panel opens beside this element. When it closes, the focus returns to the element, or to the button inside it.
   */
  anchor: RefObject<HTMLElement | null>
  onClose: () => void
}

/**
 * A menu, list or calendar beside its button: the browser's own popover, which Escape and a click elsewhere close.
 * Render it only while it is open. Its button takes the attributes of `opensPanel`.
 */
export function FloatingPanel({
  anchor,
  onClose,
  gap,
  atEnd,
  limit,
  mayCover,
  ref,
  className = '',
  popover = 'auto',
  onKeyDown,
  ...rest
}: FloatingPanelProps) {
  const panel = useRef<HTMLDivElement>(null)
  // Rendered inside the dialog or panel around its button, because everything outside an open dialog is inert.
  const [layer] = useState(() => anchor.current?.closest('dialog, [popover]') ?? document.body)
  useEndOfDoubleClick()

  useLayoutEffect(() => {
    const element = panel.current!
    const giveFocusBack = () => {
      if (!element.contains(document.activeElement)) return
      // Focus the button and not the input of a field, which would open a phone's keyboard.
      const button = anchor.current?.querySelector('button') ?? anchor.current
      button?.focus()
    }
    element.addEventListener('beforetoggle', giveFocusBack)
    anchor.current?.scrollIntoView({ block: 'nearest' })
    element.togglePopover?.(true)
    return () => {
      element.togglePopover?.(false)
      element.removeEventListener('beforetoggle', giveFocusBack)
    }
  }, [anchor])

  const place = useEffectEvent(() => {
    const element = panel.current!
    if (!anchor.current) return
    const trigger = anchor.current.getBoundingClientRect()
    element.style.setProperty('--tv-anchor-width', `${trigger.width}px`)
    const covered = keyboardHeight()
    const size = {
      width: element.offsetWidth,
      height: element.scrollHeight + element.offsetHeight - element.clientHeight,
    }
    const viewport = { width: window.innerWidth, height: window.innerHeight - covered, covered }
    const { left, maxHeight, ...edge } = placePanel(trigger, size, viewport, { gap, atEnd, limit, mayCover })
    const inPixels = (value?: number) => (value === undefined ? 'auto' : `${value}px`)
    Object.assign(element.style, {
      left: inPixels(left),
      top: inPixels(edge.top),
      bottom: inPixels(edge.bottom),
      maxHeight: inPixels(maxHeight),
    })
  })
  // Position the panel after every render, because new content may have another size.
  useLayoutEffect(() => place())
  useEffect(() => {
    const replace = () => place()
    const ended = new AbortController()
    const { signal } = ended
    window.addEventListener('resize', replace, { signal })
    window.visualViewport?.addEventListener('resize', replace, { signal })
    // Scroll events do not bubble; capturing catches those of every scroll area.
    document.addEventListener('scroll', replace, { capture: true, signal })
    return () => ended.abort()
  }, [])
  useImperativeHandle(ref, () => panel.current!, [])

  return createPortal(
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- the caller sets the role
    <div
      {...rest}
      ref={panel}
      popover={popover}
      className={`tv-themed-menu ${className}`}
      onKeyDown={(event) => {
        onKeyDown?.(event)
        closeByTab(event, onClose)
      }}
      onToggle={({ target, currentTarget, newState }) => {
        if (target === currentTarget && newState === 'closed') onClose()
      }}
    />,
    layer,
  )
}
