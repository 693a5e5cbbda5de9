import type { Directive } from 'vue'
import { watchEffect } from 'vue'
import { $store } from './store'

type Codes = string | string[]

export const $hasCodePower = (codes: Codes) => [codes].flat().some((code) => $store.powercodes.includes(code))

interface Guarded extends HTMLElement { _power?: { codes: Codes; place: Comment; stop: () => void } }

function showOrHide(element: Guarded) {
  const { codes, place } = element._power!
  const granted = $hasCodePower(codes)
  if (granted && place.parentNode) place.replaceWith(element)
  else if (!granted && element.parentNode) element.replaceWith(place)
}

/** `v-codepower="'10000'"`: the element stands in the page only while the store holds one of the codes. */
export const codepower: Directive<Guarded, Codes> = {
  mounted(element, { value }) {
    element._power = { codes: value, place: document.createComment(''), stop: () => {} }
    element._power.stop = watchEffect(() => showOrHide(element), { flush: 'post' })
  },
  updated(element, { value }) {
    element._power!.codes = value
    showOrHide(element)
  },
  beforeUnmount(element) {
    const { stop, place } = element._power!
    stop()
    if (place.parentNode) place.replaceWith(element)
  },
}
