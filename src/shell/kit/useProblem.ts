import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react'

/** Tells the form why what stands in a field can't be taken, or "". Returns the ref of the input; `given` gets it too. */
export function useProblem(problem: string, given?: Ref<HTMLInputElement>) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle(given, () => input.current!, [])
  useLayoutEffect(() => input.current?.setCustomValidity(problem), [problem])
  return input
}
