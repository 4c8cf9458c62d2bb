import { useEffect } from 'react'
import { isKeyboardOpen } from '../../shell/phone/keyboard.ts'

/** Adds a class to the root element while the phone's keyboard is open, so that the bars at the bottom make room. */
export function useKeyboardOpen() {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const { classList } = document.documentElement
    const follow = () => classList.toggle('tv-keyboard-open', isKeyboardOpen())
    // Wait for the next frame: measuring now would force a layout of the unfinished page.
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
