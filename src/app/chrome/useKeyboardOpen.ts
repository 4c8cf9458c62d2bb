import { useEffect } from 'react'

const KEYBOARD_PX = 80

export function isKeyboardOpen(windowHeight: number, viewport: Pick<VisualViewport, 'height' | 'offsetTop'>) {
  return windowHeight - viewport.height - viewport.offsetTop > KEYBOARD_PX
}

/** Marks the root while the phone's keyboard is open, so that the bars at the lower edge make room. */
export function useKeyboardOpen() {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const { classList } = document.documentElement
    const follow = () => classList.toggle('tv-keyboard-open', isKeyboardOpen(window.innerHeight, viewport))
    follow()
    viewport.addEventListener('resize', follow)
    viewport.addEventListener('scroll', follow)
    return () => {
      viewport.removeEventListener('resize', follow)
      viewport.removeEventListener('scroll', follow)
      classList.remove('tv-keyboard-open')
    }
  }, [])
}
