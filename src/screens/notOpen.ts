/** For a name whose screen is still to be built: a page that says so, with a way back. */
export const notOpen = () => import('./NotOpen/NotOpen.vue')
