/** For every select of a relationship. */
export const relationshipOptions = [
  <option key="mother" value="mother">
    Mother
  </option>,
  <option key="father" value="father">
    Father
  </option>,
  <option key="guardian" value="guardian">
    Guardian
  </option>,
]
