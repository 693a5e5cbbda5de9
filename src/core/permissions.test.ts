/*
 * Checks the permission question by itself, then the directive in small mounted apps. The held
 * codes live in a shared store, so they are set anew before each test; unmounting afterwards stops
 * the effects that watch them.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import { createApp, Fragment, h, nextTick, ref, withDirectives, type App } from 'vue'
import { $hasCodePower, codepower } from './permissions'
import { $store } from './store'

const place = document.createElement('div')
const guarded = (text: string, codes: string | string[]) =>
  withDirectives(h('p', { key: text }, text), [[codepower, codes]])
/**
 * Hidden elements stay in `place`, so only their `hidden` property tells what is shown.
 */
const visible = () =>
  [...place.querySelectorAll<HTMLElement>('p')].filter(({ hidden }) => !hidden).map(({ textContent }) => textContent)
let app: App

beforeEach(() => $store.setPowerCodes())
afterEach(() => app?.unmount())

it('grants when one of the codes is held', () => {
  $store.setPowerCodes('10000')
  expect([$hasCodePower('10000'), $hasCodePower(['x', '10000']), $hasCodePower('x'), $store.powercodes]).toEqual([
    true,
    true,
    false,
    ['10000'],
  ])
})

it('shows each of several elements as its codes come and go, among neighbours that change', async () => {
  const codes = ref('a')
  const names = ref(['one', 'two'])
  app = createApp({
    render: () =>
      h(Fragment, [
        guarded('first', codes.value),
        ...names.value.map((name) => h('p', { key: name }, name)),
        guarded('last', ['b', 'c']),
      ]),
  })
  app.mount(place)
  expect(visible()).toEqual(['one', 'two'])
  // 'three' comes and 'two' goes between two hidden elements, which must keep their places for the
  // later order to come out right.
  names.value = ['three', 'one']
  await nextTick()
  expect(visible()).toEqual(['three', 'one'])
  $store.setPowerCodes(['c', 'a'])
  await nextTick()
  expect(visible()).toEqual(['first', 'three', 'one', 'last'])
  codes.value = 'd'
  // The new code reaches the directive in its `updated` hook, after the render, and sets off the
  // watching effect in turn; the second wait leaves room for that.
  await nextTick()
  await nextTick()
  expect(visible()).toEqual(['three', 'one', 'last'])
})

it('leaves with its element', async () => {
  const shown = ref(true)
  app = createApp({ render: () => h('div', [shown.value ? guarded('guarded', 'a') : h('p', 'other')]) })
  app.mount(place)
  shown.value = false
  await nextTick()
  expect(visible()).toEqual(['other'])
})
