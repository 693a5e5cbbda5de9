const forgetters = new Set<() => void>()

/**
 * What the platform keeps while it runs: `const carts = remember(() => new Map())`, used as `carts().get(…)`.
 * It is made at its first use, and anew after each reset.
 */
export function remember<T>(make: () => T): () => T {
  let kept: { value: T } | undefined
  forgetters.add(() => {
    kept = undefined
  })
  return () => (kept ??= { value: make() }).value
}

export const resetWorld = () => forgetters.forEach((forget) => forget())
