/**
 * Numbers in [0, 1) that are the same for the same seed. The paintings keep this row of their own: with the one of `dev/`
 * each flower and star of theirs would stand elsewhere.
 */
export function chance(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 1103515245 + 12345) % 2147483648;
    return state / 2147483648;
  };
}
