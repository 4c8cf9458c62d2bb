let turn = 0

/**
 * Call at the start of a sign-in, a sign-out or the restoring of a session. The returned function returns true until
 * the next sign-in, sign-out or restoring begins. After that, late results must not be stored.
 */
export function beginSessionTurn(): () => boolean {
  turn += 1
  return followSessionTurn()
}

export function followSessionTurn(): () => boolean {
  const own = turn
  return () => own === turn
}
