/**
 * How much the page shrinks, at most, while a finger drags it. At rest the page has no transform, which would carry
 * fixed children along: see `MobileActionsPlace`.
 */
const SHRINK = 0.02

export function findStage(container: HTMLElement) {
  return container.querySelector<HTMLElement>('.tv-module-swipe-current')
}

export function dragStage(stage: HTMLElement, offset: number, width: number) {
  const scale = 1 - SHRINK * Math.min(1, Math.abs(offset) / Math.max(1, width))
  stage.classList.remove('tv-module-snapping')
  stage.classList.add('tv-module-swiping')
  stage.style.transform = `translateX(${offset}px) scale(${scale})`
}

export function restStage(stage: HTMLElement) {
  stage.classList.remove('tv-module-swiping', 'tv-module-snapping')
  stage.style.transform = ''
}

export function snapStageBack(stage: HTMLElement) {
  if (!stage.style.transform) return
  stage.classList.replace('tv-module-swiping', 'tv-module-snapping')
  stage.style.transform = ''
}
