/**
 * Runs a step whenever asked, one at a time: however often it is asked for meanwhile, it follows once more. `isLatest`
 * tells whether that is so.
 */
export function inTurn(step: (isLatest: () => boolean) => Promise<void>) {
  let isRunning = false
  let again = false
  return async () => {
    again = true
    if (isRunning) return
    isRunning = true
    try {
      while (again) {
        again = false
        await step(() => !again)
      }
    } finally {
      isRunning = false
    }
  }
}
