/** A partner's app that has opened the mall for one of its stores: nobody changes store, mall or password there. */
export const insideHostApp = () => !!sessionStorage.getItem('isBlood')
