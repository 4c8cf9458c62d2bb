import { useRouter } from '@tanstack/react-router'
import { useEffect } from 'react'
import { listenUntil, phone } from '../../core/phoneBridge.ts'
import { isNativeShell, platform } from '../../core/platform.ts'
import { closeTopLayer } from '../appearance/layers.ts'
import { isEditableTarget, keyboardHeight } from './keyboard.ts'

/**
 * Android web views under a status bar often report no inset at the top. Below this height, a fallback is used instead.
 */
const CREDIBLE_TOP_PX = 8

function applySafeAreaInsets() {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;inset:0 auto auto 0;visibility:hidden;pointer-events:none;' +
    'padding-top:env(safe-area-inset-top);padding-bottom:env(safe-area-inset-bottom)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  const top = Number.parseFloat(paddingTop) || 0
  const bottom = Number.parseFloat(paddingBottom) || 0
  probe.remove()

  const root = document.documentElement.style
  root.setProperty('--safe-area-inset-top-measured', `${top}px`)
  root.setProperty('--safe-area-inset-bottom-measured', `${bottom}px`)
  const hidden = platform() === 'android' && top < CREDIBLE_TOP_PX
  root.setProperty('--safe-area-top-fallback', hidden ? '44px' : '0px')
}

function measureUnlessTyping() {
  if (keyboardHeight() === 0) applySafeAreaInsets()
}

/** Prevents text selection and the long-press menu outside form fields. */
function keepToFields(event: Event) {
  if (!isEditableTarget(event.target)) event.preventDefault()
}

/** Whether "back" stays inside the application. The router counts its own entries from 0. */
function canGoBack(): boolean {
  const state: unknown = window.history.state
  if (typeof state === 'object' && state !== null && '__TSR_index' in state && typeof state.__TSR_index === 'number') {
    return state.__TSR_index > 0
  }
  return window.history.length > 1
}

async function drawUnderStatusBar() {
  try {
    const { StatusBar } = await phone.statusBar()
    await StatusBar.setOverlaysWebView({ overlay: true })
  } catch {
    // Ignore the error: the page then starts below the status bar, which is fine too.
  }
}

/** Adapts the page to the phone's web view; does nothing in a browser. */
export function NativeShellSetup() {
  const router = useRouter()

  useEffect(() => {
    if (!isNativeShell()) return
    const ended = new AbortController()
    const { signal } = ended

    document.addEventListener('selectstart', keepToFields, { signal })
    document.addEventListener('contextmenu', keepToFields, { signal })
    document.documentElement.dataset.tvNative = '1'
    void drawUnderStatusBar()
    applySafeAreaInsets()
    window.addEventListener('resize', applySafeAreaInsets, { signal })
    window.visualViewport?.addEventListener('resize', measureUnlessTyping, { signal })

    const listenToApp = async () => {
      const { App } = await phone.app()
      const goBack = () => {
        if (closeTopLayer()) return
        if (canGoBack()) router.history.back()
        else void App.exitApp()
      }
      await listenUntil(signal, [App.addListener('resume', applySafeAreaInsets), App.addListener('backButton', goBack)])
    }
    listenToApp().catch(() => {})

    return () => {
      ended.abort()
      delete document.documentElement.dataset.tvNative
    }
  }, [router])

  return null
}

export { NativeShellSetup as component }
