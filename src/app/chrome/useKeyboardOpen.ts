import { useEffect } from 'react'

/** A smaller loss of height is the browser's own bar. */
const KEYBOARD_PX = 80

/** Marks the root while the phone's keyboard is open, so that the bars at the lower edge make room. */
export function useKeyboardOpen() {
  useEffect(() => {
    const viewport = window.visualViewport
    if (!viewport) return
    const { classList } = document.documentElement
    const follow = () => {
      const covered = window.innerHeight - viewport.height - viewport.offsetTop
      classList.toggle('tv-keyboard-open', covered > KEYBOARD_PX)
    }
    viewport.addEventListener('resize', follow)
    viewport.addEventListener('scroll', follow)
    return () => {
      viewport.removeEventListener('resize', follow)
      viewport.removeEventListener('scroll', follow)
      classList.remove('tv-keyboard-open')
    }
  }, [])
}
