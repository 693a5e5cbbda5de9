/*
 * Applies colours and reads back the CSS variables they leave on the document's root element,
 * along with the shared ref.
 */
import { expect, it } from 'vitest'
import { applyThemeColor, resetThemeColor, themeColor } from './theme'

const variable = (name: string) => document.documentElement.style.getPropertyValue(`--qiv-theme${name}`)
const all = () => ['', '-r', '-g', '-b', '-h', '-s', '-l', '-hsl', '-hue', '-brightness'].map(variable)

// The last value is the brightness: a lightness of 15% is 46 away from 61, and 1 + 46 / 200 =
// 1.23.
it.each([
  ['#1E88E5', ['#1E88E5', '30', '136', '229', '208', '79%', '51%', '208 79% 51%', '208deg', '1.05']],
  ['#004D1A', ['#004D1A', '0', '77', '26', '140', '100%', '15%', '140 100% 15%', '140deg', '1.23']],
  ['#888888', ['#888888', '136', '136', '136', '0', '0%', '53%', '0 0% 53%', '0deg', '1.04']],
])('%s colours every screen', (color, variables) => {
  applyThemeColor(color)
  expect([themeColor.value, all()]).toEqual([color, variables])
})

it('takes six-digit colours only', () => {
  // The table above has left its last colour on the document, so the default must be set first.
  resetThemeColor()
  const before = all()
  for (const color of ['#FFF', 'red', '', undefined]) applyThemeColor(color)
  expect([themeColor.value, all()]).toEqual(['#FF3939', before])
  expect(before.slice(4)).toEqual(['0', '100%', '61%', '0 100% 61%', '0deg', '1'])
})
