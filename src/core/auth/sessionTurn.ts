let turn = 0

/**
 * Begins a sign-in, a restore or a sign-out, and answers whether it is still the latest. What an earlier one learns
 * after that must not be stored any more.
 */
export function beginSessionTurn(): () => boolean {
  turn += 1
  return followSessionTurn()
}

export function followSessionTurn(): () => boolean {
  const own = turn
  return () => own === turn
}
