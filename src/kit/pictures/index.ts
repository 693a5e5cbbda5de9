const things = import.meta.glob<string>('./empty/*.svg', { query: '?raw', import: 'default', eager: true })
const scenes = import.meta.glob<string>('./scenes/*.svg', { query: '?raw', import: 'default', eager: true })

const everyday = ['cart', 'network', 'order', 'message', 'coupon', 'noData', 'noLogistics', 'empty']
const second = [...everyday, 'noSigninfo', 'customer', 'feedback', 'goods', 'null', 'register']

const draw = (scene: string, thing: string) => scenes[`./scenes/${scene}.svg`] + things[`./empty/${thing}.svg`]

/**
 * The drawings of the empty states, by their type: one thing each in front of a common scene. Drawn in `currentcolor`.
 * A name that ends in "b" is of the second set.
 */
export const emptyPictures: Readonly<Record<string, string | undefined>> = {
  ...Object.fromEntries(everyday.map((thing) => [thing, draw('first', thing)])),
  ...Object.fromEntries(second.map((thing) => [`${thing}b`, draw('second', thing)])),
}
