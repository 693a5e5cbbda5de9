/** What the floors above do for the shell; start-up hands it over. */
export const floors = {
  /** Brings the store's activities up to date for a screen, then calls exactly one of the two. */
  checkAndUpdateActivity(done: () => void, _failed: () => void, _screen?: string) {
    done()
  },
  /** Hides the tip of a browse task. */
  $closeSignTip() {},
  /** A new store has its own activities, cart and messages. */
  storeEntered() {},
}

export const provideFloors = (own: Partial<typeof floors>) => void Object.assign(floors, own)
