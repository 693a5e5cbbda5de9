import { ref } from 'vue'

/** On while somebody looks around without a store of their own. Change it through the store, which also keeps it. */
export const touristMode = ref(false)
