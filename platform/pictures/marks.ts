/*
 * Draws small emblems as whole SVG pictures: icons, divisions, brands, people and licences. The
 * exported functions do not call one another; icons, brands and avatars share ground, which turns
 * a name into a pair of gradient colours. Apart from the avatar, they look up a name or id first
 * and give undefined when nothing is found. An avatar needs no record, because its name serves to
 * choose the colours.
 */
import { icons } from '../../src/kit/icons/icons.ts'
import { divisionOf } from '../world/divisions.ts'
import { brands } from '../world/goods.ts'
import { at, box, dot, gradient, line, numberOf, pick, shape, svg, widthOf, write } from './svg.ts'

const grounds = [
  ['#FF8A7A', '#F2564F'],
  ['#FFB45C', '#F58A2E'],
  ['#57C3B2', '#1E9E93'],
  ['#6FA8FF', '#3B74EA'],
  ['#A493F2', '#7862DB'],
  ['#FF92AC', '#EA5C82'],
  ['#6CC48A', '#339F62'],
  ['#5FB9E0', '#2A8CC0'],
]
const ground = (name: string) => pick(grounds, numberOf(name))

/** An icon of the kit, white on a soft colour. */
export function iconPicture(name: string): string | undefined {
  const path = icons[name as keyof typeof icons]
  if (!path) return undefined
  const [from, to] = ground(name)
  // The path is doubled from 24,24, so one drawn on a 24-unit grid fills 24 to 72, the middle of
  // 96. The stroke grows with it from 1.9 to 3.8.
  return svg(
    96,
    96,
    `<defs>${gradient('g', from, to)}</defs>${box(4, 4, 88, 88, 'url(#g)', 30)}${dot(74, 18, 30, '#fff', 'opacity=".14"')}${at(24, 24, line(path, '#fff', 1.9), 0, 2)}`,
  )
}

/** A division's sign: a capsule between two leaves of its colour. */
export function divisionPicture(id: string): string | undefined {
  const division = divisionOf(id)
  if (!division) return undefined
  const { colorTheme, divisionName } = division
  // A Latin first letter, of either case, becomes the sign. A name that starts otherwise, say with
  // a Chinese character, gets the capsule.
  const letter = /^[A-Z]/i.test(divisionName) ? divisionName[0] : ''
  const mark = letter
    ? write(48, 66, letter, { size: 52, colour: colorTheme, weight: 800, anchor: 'middle' }) +
      shape('M66 24C66 16 73 11 82 11C82 20 77 25 69 25Z', colorTheme)
    : at(
        48,
        48,
        box(-13, -30, 26, 60, colorTheme, 13) + shape('M-13 0H13V-17A13 13 0 0 0 -13 -17Z', '#fff', 'opacity=".45"'),
        42,
      )
  return svg(96, 96, box(0, 0, 96, 96, '#fff', 24) + box(1, 1, 94, 94, colorTheme, 23, 'opacity=".1"') + mark)
}

export function brandPicture(id: string): string | undefined {
  const brand = brands.find((one) => one.id === id)
  if (!brand) return undefined
  const [from, to] = ground(brand.name)
  // The name may take 140 of the 160 units: a widthOf of 4 gives size 35, while one of 3 stays at
  // the limit of 44.
  const size = Math.min(44, 140 / widthOf(brand.name))
  return svg(
    160,
    160,
    `<defs>${gradient('g', from, to)}</defs>${box(0, 0, 160, 160, '#fff', 16)}${at(80, 50, shape('M-18 12C-18 -8 -4 -18 18 -18C18 2 6 14 -12 14L-18 20Z', 'url(#g)'), 0, 1.7)}` +
      write(80, 136, brand.name, { size, colour: to, weight: 700, anchor: 'middle' }),
  )
}

/** A person without a face: head and shoulders. */
export function avatarPicture(name: string): string {
  // The name affects the colours alone; the figure is fixed. Its shoulders run on to y 122, past
  // the canvas, so no gap shows at the foot, and the circular clip rounds off ground and figure
  // together.
  const [from, to] = ground(name)
  return svg(
    120,
    120,
    `<defs>${gradient('g', from, to)}<clipPath id="c">${dot(60, 60, 60, '#000')}</clipPath></defs><g clip-path="url(#c)">${box(0, 0, 120, 120, 'url(#g)')}${dot(60, 48, 21, '#fff', 'opacity=".92"')}${shape('M18 122C18 92 36 78 60 78S102 92 102 122Z', '#fff', 'opacity=".92"')}</g>`,
  )
}

const licences: Record<string, string> = {
  business: '营业执照',
  medical: '医疗机构执业许可证',
  drugs: '药品经营许可证',
}

/** A licence as its scan would look, plainly a specimen. */
export function licencePicture(name: string): string | undefined {
  const title = licences[name]
  if (!title) return undefined
  // Five pairs of plain bars stand where a licence has its printed lines, so the picture shows no
  // number or holder. They begin at y 170, and a step of 34 puts the last pair at 306.
  const rows = [0, 1, 2, 3, 4]
    .map(
      (row) =>
        box(70, 170 + row * 34, 74, 9, '#B9A877', 4) +
        box(160, 170 + row * 34, pick([250, 180, 300, 220, 140], row), 9, '#D9CFB0', 4),
    )
    .join('')
  return svg(
    560,
    400,
    box(0, 0, 560, 400, '#FBF7E9') +
      box(16, 16, 528, 368, 'none', 6, 'stroke="#C8A95B" stroke-width="6"') +
      box(28, 28, 504, 344, 'none', 3, 'stroke="#C8A95B" stroke-width="1.5"') +
      dot(280, 66, 20, '#D0463B') +
      write(280, 134, title, { size: 38, colour: '#3C3424', weight: 700, anchor: 'middle', spacing: 4 }) +
      rows +
      dot(450, 312, 42, 'none', 'stroke="#D0463B" stroke-width="4" opacity=".7"') +
      write(450, 321, '样张', { size: 24, colour: '#D0463B', weight: 700, anchor: 'middle', opacity: 0.8 }),
  )
}
