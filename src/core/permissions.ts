import { shallowRef, watchEffect, type Directive, type ShallowRef } from 'vue'
import { $store } from './store'

type Codes = string | string[]

export const $hasCodePower = (codes: Codes) => [codes].flat().some((code) => $store.powercodes.includes(code))

const guarded = new WeakMap<HTMLElement, { codes: ShallowRef<Codes>; stop: () => void }>()

/**
 * `v-codepower="'10000'"`: the element shows only while the store holds one of the codes. It is hidden
 * where it stands: taken out of the page, it would be missing when Vue looks for it to place its neighbours.
 */
export const codepower: Directive<HTMLElement, Codes> = {
  beforeMount(element, { value }) {
    const codes = shallowRef(value)
    guarded.set(element, {
      codes,
      stop: watchEffect(() => {
        element.hidden = !$hasCodePower(codes.value)
      }),
    })
  },
  updated(element, { value }) {
    guarded.get(element)!.codes.value = value
  },
  beforeUnmount: (element) => guarded.get(element)?.stop(),
}
