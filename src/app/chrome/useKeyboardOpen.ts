import { useEffect } from 'react'
import { isKeyboardOpen } from '../../shell/keyboard.ts'

/** Marks the root while the phone's keyboard is open, so that the bars at the lower edge make room. */
export function useKeyboardOpen() {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const { classList } = document.documentElement
    const follow = () => classList.toggle('tv-keyboard-open', isKeyboardOpen())
    // With the next frame: now, the browser would have to lay out the half-done page for the answer.
    const frame = requestAnimationFrame(follow)
    viewport.addEventListener('resize', follow)
    viewport.addEventListener('scroll', follow)
    return () => {
      cancelAnimationFrame(frame)
      viewport.removeEventListener('resize', follow)
      viewport.removeEventListener('scroll', follow)
      classList.remove('tv-keyboard-open')
    }
  }, [])
}
