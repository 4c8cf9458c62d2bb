let turn = 0

/**
 * Call at the start of a sign-in, a restore or a sign-out. The returned function is true until the next one starts;
 * after that, late results must not be stored.
 */
export function beginSessionTurn(): () => boolean {
  turn += 1
  return followSessionTurn()
}

export function followSessionTurn(): () => boolean {
  const own = turn
  return () => own === turn
}
