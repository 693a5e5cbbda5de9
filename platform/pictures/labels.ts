/*
 * Chooses the colours of a goods and prints the front of its package as SVG. frontOf gathers the
 * goods, the size and the palette into one Face, selects a list of faces by kind and category, and
 * then one face from that list, keyed by text of the goods itself. The chosen function paints its
 * ground first and the name, brand and pack size over it. nameLines fits a name to a width and
 * nameBlock places the resulting lines; nameBlock needs no Face, so other drawings can call it
 * directly.
 */
import type { Goods } from '../world/goods.ts'
import { at, box, dot, line, numberOf, pick, shape, widthOf, write } from './svg.ts'

/**
 * As the drawings use them, main fills large areas, deep serves for text and shaded sides, tint is
 * a pale ground and accent a small contrast.
 */
export interface Palette {
  main: string
  deep: string
  tint: string
  accent: string
}
const colours = (list: string[]): Palette[] =>
  list.map((row) => {
    // A row is four hex colours parted by single spaces, in the order main, deep, tint, accent;
    // the # is added here. A shorter row would leave the last fields undefined.
    const [main, deep, tint, accent] = row.split(' ').map((colour) => `#${colour}`)
    return { main, deep, tint, accent }
  })

const modern = colours([
  '1FA39A 0E6F6B E1F4F2 F2A541',
  '3B7DDD 1F55A8 E4EEFC F2B544',
  '5B6BD6 3A469F E8EAFB F08A7B',
  '4DA764 2C7A44 E5F4E8 F0B84B',
  'E8705A B84A36 FDEBE7 3F8FBF',
  '9A5FB5 6E3C88 F2E8F7 F0A95B',
  'E09A2E A06510 FDF2DF 3A8C7E',
  '2FA8CF 16759A E1F3FA F28E5C',
  'D85A86 A2375F FBE7EF 5AA9A0',
])
/**
 * For herbs, and for medicine whose category begins with 12. Other medicine takes modern, and the
 * remaining kinds take clinical.
 */
const classic = colours([
  'B8703A 7E4619 FAEFE1 C23B2E',
  '3F7F5F 24553D E8F3EC C2913B',
  'C2493A 8C2C21 FBEBE7 D9A441',
  '3D6A8C 244860 E7F0F6 C98B3D',
  '8A6BA8 5D4379 F1EBF6 C99A3D',
])
const clinical = colours(['2B6BE6 1A479F E5EDFD 38B2AC', '1C9AA8 0D6873 E0F4F6 F2A541', '4A7FB5 2C5580 E8F0F8 E8705A'])

/** A maker keeps its colours within a category. */
export const paletteOf = ({ kind, brandName, categoryId }: Goods) =>
  pick(
    kind === 'medicine' ? (categoryId.startsWith('12') ? classic : modern) : kind === 'herb' ? classic : clinical,
    numberOf(brandName + categoryId),
  )

/**
 * The stem is lazy, so the split falls at the earliest place where the rest is a whole form:
 * 布洛芬缓释胶囊 parts into 布洛芬 and 缓释胶囊, not just before 胶囊.
 */
const forms =
  /^(.{2,}?)(缓释胶囊|肠溶胶囊|缓释片|肠溶片|分散片|咀嚼片|口服溶液|口服液|混悬液|气雾剂|喷雾剂|注射液|滴眼液|滴剂|胶囊|颗粒|糖浆|乳膏|软膏|凝胶|滴丸|贴膏|洗剂|套装|注射器|输液器|留置针|片|丸|散|液|膏)$/

/** A name over one line or two, as large as its place allows. */
export function nameLines(name: string, width: number, largest: number): { lines: string[]; size: number } {
  const whole = Math.min(largest, width / widthOf(name))
  // In a width of 230 with 34 as the largest size, a name of widthOf 8 fits at 28.75 and stays
  // whole. One of widthOf 10 would drop to 23, below 34 * 0.72 = 24.48, and goes on to two lines.
  if (whole >= largest * 0.72) return { lines: [name], size: whole }
  const [, stem, form] = forms.exec(name) ?? []
  const middle = Math.ceil(name.length / 2)
  // A form of one character, such as 片, gets no line to itself. Such a name, or one without a
  // known form, is cut in the middle with the odd character above: seven become four and three.
  const lines = stem && form.length > 1 ? [stem, form] : [name.slice(0, middle), name.slice(middle)]
  // The wider line sets the size for both, so neither overruns the width.
  return { lines, size: Math.min(largest * 0.86, width / Math.max(...lines.map(widthOf))) }
}

export function nameBlock(
  x: number,
  y: number,
  width: number,
  name: string,
  colour: string,
  largest: number,
  anchor: 'start' | 'middle' = 'start',
) {
  const { lines, size } = nameLines(name, width, largest)
  // y is the middle of the block, not a baseline. Lines stand 1.16 sizes apart and the first moves
  // up by half of that, so two lines of size 20 centre on y - 11.6 and y + 11.6. Another 0.36 of a
  // size then lowers them to their baselines.
  const first = y - (lines.length - 1) * size * 0.58
  return lines
    .map((text, index) =>
      write(x, first + index * size * 1.16 + size * 0.36, text, { size, colour, weight: 700, anchor }),
    )
    .join('')
}

const leaf = (colour: string) => shape('M0 12C0 3 7 0 16 0C16 9 11 14 3 14L0 17Z', colour)

interface Face {
  goods: Goods
  width: number
  height: number
  palette: Palette
}

const brandMark = ({ goods, palette }: Face, x: number, y: number, colour = palette.main) =>
  at(x, y, leaf(colour), 0, 0.8) + write(x + 18, y + 11, goods.brandName, { size: 13, colour, weight: 600 })

/** At the left: the contents stand before the right corner. */
const sizeMark = ({ goods, height }: Face, colour: string, x = 16, y = height - 13) =>
  write(x, y, goods.packSize, { size: 14, colour, weight: 500 })

function prescriptionMark({ goods, width }: Face) {
  // Goods of another kind carry no mark. For medicine, OTC needs all three conditions below;
  // outside category 1110 the last one turns on a remainder by 3, where 0 gives Rx.
  if (goods.kind !== 'medicine') return ''
  // Antibiotics and medicine for heart and hormones always need a prescription.
  const free =
    !/^110[126]/.test(goods.categoryId) &&
    goods.scope === 511 &&
    (goods.categoryId === '1110' || numberOf(goods.id) % 3 > 0)
  // Both marks end 14 units from the right edge: the ellipse spans 0 to 30 from width - 44, and Rx
  // is anchored by its end at 30.
  return at(
    width - 44,
    12,
    free
      ? `<ellipse cx="15" cy="8" rx="15" ry="8" fill="#2F9E57"/>${write(15, 12, 'OTC', { size: 10, colour: '#fff', weight: 700, anchor: 'middle' })}`
      : write(30, 13, 'Rx', { size: 15, colour: '#C0392B', weight: 700, anchor: 'end' }),
  )
}

const modernFaces = [
  // a wave of colour at the foot
  (face: Face) => {
    // At height 170 the wave meets the left edge at 119 and the size mark stands at 157, so its
    // white text lies on colour.
    const { goods, width: w, height: h, palette } = face
    return (
      box(0, 0, w, h, '#fff') +
      shape(`M0 ${h * 0.7}C${w * 0.3} ${h * 0.56} ${w * 0.55} ${h * 0.86} ${w} ${h * 0.62}V${h}H0Z`, palette.main) +
      shape(
        `M0 ${h * 0.8}C${w * 0.35} ${h * 0.66} ${w * 0.6} ${h * 0.96} ${w} ${h * 0.76}V${h}H0Z`,
        palette.deep,
        'opacity=".55"',
      ) +
      brandMark(face, 14, 13) +
      nameBlock(16, h * 0.42, w - 32, goods.name, '#1D2B3E', 34) +
      sizeMark(face, '#fff') +
      prescriptionMark(face)
    )
  },
  // a panel with rings at the left
  (face: Face) => {
    const { goods, width: w, height: h, palette } = face
    // Largest first, so the accent disc of 14 stays on top. The outer radius of 34 just fills the
    // panel of 68.
    const rings = [34, 24, 14]
      .map((radius, index) =>
        dot(34, h / 2, radius, index === 2 ? palette.accent : '#fff', index === 2 ? '' : 'opacity=".22"'),
      )
      .join('')
    return (
      box(0, 0, w, h, '#fff') +
      box(0, 0, 68, h, palette.main) +
      rings +
      nameBlock(82, h * 0.46, w - 96, goods.name, palette.deep, 32) +
      brandMark(face, 82, 14) +
      sizeMark(face, palette.deep, 82, h * 0.76) +
      prescriptionMark(face)
    )
  },
  // full colour, a light disc behind the name
  (face: Face) => {
    // The discs run beyond the front, so whoever places this face has to clip it, as carton does.
    const { goods, width: w, height: h, palette } = face
    return (
      box(0, 0, w, h, palette.main) +
      dot(w * 0.84, h * 0.2, h * 0.62, '#fff', 'opacity=".12"') +
      dot(w * 0.84, h * 0.2, h * 0.4, '#fff', 'opacity=".12"') +
      brandMark(face, 14, 13, '#fff') +
      nameBlock(16, h * 0.5, w - 32, goods.name, '#fff', 34) +
      box(0, h - 32, w, 32, '#fff', 0, 'opacity=".94"') +
      sizeMark(face, palette.deep, 16, h - 11)
    )
  },
  // a slanted stripe
  (face: Face) => {
    const { goods, width: w, height: h, palette } = face
    return (
      box(0, 0, w, h, palette.tint) +
      shape(`M${w * 0.62} 0H${w}V${h}H${w * 0.36}Z`, '#fff', 'opacity=".75"') +
      shape(`M0 ${h - 40}H${w * 0.47}L${w * 0.4} ${h}H0Z`, palette.main) +
      shape(`M${w * 0.49} ${h - 40}H${w * 0.53}L${w * 0.46} ${h}H${w * 0.42}Z`, palette.accent) +
      brandMark(face, 14, 13) +
      nameBlock(16, h * 0.43, w - 32, goods.name, palette.deep, 34) +
      sizeMark(face, '#fff', 16, h - 15) +
      prescriptionMark(face)
    )
  },
]

const seal = (x: number, y: number, text: string, colour: string) =>
  at(
    x,
    y,
    box(0, 0, 24, 24, colour, 3) +
      write(12, 17, text.slice(0, 1), { size: 14, colour: '#fff', weight: 700, anchor: 'middle' }),
  )

const classicFaces = [
  // hills and a sun
  (face: Face) => {
    const { goods, width: w, height: h, palette } = face
    return (
      box(0, 0, w, h, palette.tint) +
      dot(w * 0.44, h * 0.66, 17, palette.accent, 'opacity=".8"') +
      shape(
        `M0 ${h * 0.82}L${w * 0.2} ${h * 0.62}L${w * 0.36} ${h * 0.78}L${w * 0.6} ${h * 0.56}L${w} ${h * 0.84}V${h}H0Z`,
        palette.main,
        'opacity=".45"',
      ) +
      shape(
        `M0 ${h * 0.92}L${w * 0.3} ${h * 0.76}L${w * 0.52} ${h * 0.88}L${w * 0.78} ${h * 0.72}L${w} ${h * 0.88}V${h}H0Z`,
        palette.main,
      ) +
      brandMark(face, 14, 13, palette.deep) +
      nameBlock(16, h * 0.4, w - 32, goods.name, palette.deep, 35) +
      sizeMark(face, '#fff') +
      prescriptionMark(face)
    )
  },
  // a frame and a seal
  (face: Face) => {
    const { goods, width: w, height: h, palette } = face
    return (
      box(0, 0, w, h, palette.main) +
      box(9, 9, w - 18, h - 18, palette.tint, 3) +
      box(14, 14, w - 28, h - 28, 'none', 2, `stroke="${palette.main}" stroke-width="1"`) +
      seal(w - 48, 22, goods.brandName, palette.accent) +
      brandMark(face, 24, 24, palette.deep) +
      nameBlock(26, h * 0.54, w - 52, goods.name, palette.deep, 33) +
      sizeMark(face, palette.deep, 26, h - 26)
    )
  },
  // a branch with leaves
  (face: Face) => {
    const { goods, width: w, height: h, palette } = face
    const leaves = [
      [0, 0, -60],
      [22, -8, -20],
      [18, 16, 40],
      [44, -4, -40],
      [42, 16, 24],
    ]
      .map(([x, y, turn]) => at(w - 78 + x, h - 52 + y, leaf(palette.main), turn, 1.3))
      .join('')
    // Opacity sits on the group and not on single leaves, so the colour does not build up where
    // they overlap.
    return (
      box(0, 0, w, h, '#FFFDF8') +
      box(0, 0, w, 34, palette.main) +
      line(`M${w - 92} ${h - 24}C${w - 60} ${h - 34} ${w - 40} ${h - 46} ${w - 18} ${h - 52}`, palette.main, 2.5) +
      `<g opacity=".5">${leaves}</g>` +
      brandMark(face, 14, 11, '#fff') +
      nameBlock(16, h * 0.52, w - 40, goods.name, palette.deep, 35) +
      sizeMark(face, palette.deep)
    )
  },
]

/** What is printed on the front of a package. */
export function frontOf(goods: Goods, width: number, height: number): string {
  const face: Face = { goods, width, height, palette: paletteOf(goods) }
  // This is the test by which paletteOf selects the classic colours, and it keeps classic faces
  // and classic palettes together; change both or neither. Kinds other than herb and medicine get
  // a modern face in clinical colours.
  const faces =
    goods.kind === 'herb' || (goods.kind === 'medicine' && goods.categoryId.startsWith('12'))
      ? classicFaces
      : modernFaces
  return pick(faces, numberOf(goods.categoryId + goods.brandName + goods.name.slice(0, 2)))(face)
}
