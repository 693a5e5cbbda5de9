/*
 * Draws medical devices as SVG fragments laid out for a field 400 units square. deviceOf matches a
 * goods name against an ordered table and hands back a drawing function, which turns a palette
 * into a string of SVG elements. A name without a match gives undefined, and the caller can use
 * that to choose another kind of package. SVG paints in string order, so parts at the back come
 * first in these functions. The fragments have no outer svg element and no background; the caller
 * adds both.
 */
import type { Palette } from './labels.ts'
import { at, box, dot, gradient, line, shape, write } from './svg.ts'

/**
 * The six drawings that fill with url(#shell) or url(#screen) begin with these definitions; the
 * belt and the crutches use plain colours and leave them out. The ids must agree with the fills,
 * or those parts lose their paint.
 */
const shell = `<defs>${gradient('shell', '#FFFFFF', '#DDE5EC')}${gradient('screen', '#DCE9E4', '#BFD3CC')}</defs>`
const figures = (x: number, y: number, text: string, size: number) =>
  write(x, y, text, { size, colour: '#22343C', weight: 600, anchor: 'middle' })

/**
 * The body ends at x 272 and the cuff begins at 268, so painting the body after the cuff hides the
 * seam.
 */
const pressure = ({ main, deep }: Palette) =>
  shell +
  shape('M250 118C330 90 372 150 352 214C340 262 282 266 262 226', 'none', `stroke="${deep}" stroke-width="8"`) +
  box(268, 150, 92, 130, deep, 18) +
  box(268, 168, 92, 18, main) +
  box(54, 110, 218, 190, 'url(#shell)', 28, 'stroke="#C4CFD9"') +
  box(78, 134, 128, 128, 'url(#screen)', 12) +
  figures(142, 178, '118', 40) +
  figures(142, 218, '76', 40) +
  figures(142, 250, '♥ 72', 20) +
  dot(238, 232, 20, main) +
  dot(238, 180, 11, '#C9D4DD') +
  dot(238, 148, 11, '#C9D4DD')

const glucose = ({ main, accent }: Palette) =>
  shell +
  at(
    196,
    200,
    box(-62, -112, 124, 210, 'url(#shell)', 44, 'stroke="#C4CFD9"') +
      box(-42, -82, 84, 76, 'url(#screen)', 10) +
      figures(0, -32, '5.6', 42) +
      write(0, -14, 'mmol/L', { size: 12, colour: '#22343C', anchor: 'middle' }) +
      dot(0, 38, 23, main) +
      box(-9, 96, 18, 46, '#fff', 2, 'stroke="#C4CFD9"') +
      box(-9, 126, 18, 10, accent),
    -8,
  ) +
  at(
    318,
    258,
    box(-14, -70, 28, 120, main, 14) +
      box(-6, -84, 12, 16, '#DDE5EC', 4) +
      box(-7, -40, 14, 26, '#fff', 7, 'opacity=".6"'),
    22,
  )

const forehead = ({ main, deep }: Palette) =>
  shell +
  at(
    196,
    190,
    shape(
      'M-112 -66C-112 -84 -98 -92 -80 -92H58C92 -92 108 -70 108 -44C108 -20 92 -6 60 -6H-4L22 104C26 122 16 132 0 132H-34C-48 132 -56 124 -58 112L-82 -6C-104 -8 -112 -20 -112 -40Z',
      'url(#shell)',
      'stroke="#C4CFD9"',
    ) +
      box(-90, -74, 92, 46, 'url(#screen)', 8) +
      figures(-44, -40, '36.5', 30) +
      shape('M62 -92C92 -92 108 -70 108 -44C108 -20 92 -6 62 -6Z', main) +
      shape('M8 2L16 34H-2L-6 2Z', deep),
    6,
  )

const thermometer = ({ main }: Palette) =>
  shell +
  at(
    200,
    200,
    box(-134, -24, 200, 48, 'url(#shell)', 24, 'stroke="#C4CFD9"') +
      box(-86, -15, 76, 30, 'url(#screen)', 6) +
      figures(-48, 9, '36.6', 24) +
      dot(18, 0, 11, main) +
      shape('M66 -18L128 -7A7 7 0 0 1 128 7L66 18Z', main, 'opacity=".85"') +
      box(126, -7, 26, 14, '#B8C4CE', 7),
    -32,
  )

/**
 * The lower half spans y -34 to 66 and the upper one -76 to 20. The upper is painted later, which
 * leaves 46 units of the lower in sight.
 */
const oximeter = ({ main, deep }: Palette) =>
  shell +
  at(
    200,
    206,
    box(-92, -34, 184, 100, deep, 30) +
      box(-92, -76, 184, 96, 'url(#shell)', 30, 'stroke="#C4CFD9"') +
      box(-66, -58, 106, 58, '#14222B', 10) +
      write(-40, -16, '98', { size: 36, colour: '#5BE0C3', weight: 700, anchor: 'middle' }) +
      write(12, -16, '72', { size: 36, colour: '#FFD166', weight: 700, anchor: 'middle' }) +
      dot(66, -28, 13, main),
    -10,
  )

/**
 * One path is stroked twice, 11 wide and then 5 wide in a lighter tone, which reads as a hose with
 * edges. The square strip 26 high covers the rounded top corners of the coloured foot.
 */
const machine = ({ main, deep }: Palette) =>
  shell +
  line('M252 160C330 120 372 190 330 250', '#CBD6DF', 11) +
  line('M252 160C330 120 372 190 330 250', '#EEF3F7', 5) +
  box(58, 128, 206, 160, 'url(#shell)', 30, 'stroke="#C4CFD9"') +
  box(58, 230, 206, 58, main, 28) +
  box(58, 230, 206, 26, main) +
  dot(122, 178, 26, deep, 'opacity=".12"') +
  dot(122, 178, 15, main) +
  [0, 1, 2, 3].map((row) => box(176, 158 + row * 13, 58, 6, '#C4CFD9', 3)).join('') +
  at(
    322,
    262,
    shape('M-26 -18C-26 -40 26 -40 26 -18L20 24C18 40 -18 40 -20 24Z', main, 'opacity=".5"') +
      shape('M-26 -18C-26 -40 26 -40 26 -18L24 -4H-24Z', '#fff', 'opacity=".7"'),
    18,
  )

const belt = ({ main, deep, accent }: Palette) =>
  shape('M44 166C120 118 280 118 356 166L346 262C270 226 130 226 54 262Z', deep) +
  shape('M52 170C126 126 274 126 348 170L342 240C268 206 132 206 58 240Z', main) +
  [150, 176, 200, 224, 250].map((x) => line(`M${x} 142V214`, '#fff', 3, 'opacity=".35"')).join('') +
  shape('M300 152C322 156 338 162 348 170L342 240C326 232 312 227 296 223Z', accent)

const crutches = ({ main }: Palette) =>
  [
    [160, -7],
    [240, 7],
  ]
    .map(([x, turn]) =>
      at(
        x,
        205,
        line('M-20 -128L-7 120M20 -128L7 120', '#B9C5CF', 8) +
          line('M-16 -20H16', '#4A5A68', 12) +
          box(-32, -142, 64, 20, main, 10) +
          box(-11, 112, 22, 24, '#4A5A68', 5),
        turn,
      ),
    )
    .join('')

/**
 * The first match wins, so order decides for a name that fits two rows: one holding both 额温 and
 * 体温计 gets the forehead drawing.
 */
const table: [RegExp, (palette: Palette) => string][] = [
  [/血压计/, pressure],
  [/血糖仪/, glucose],
  [/额温/, forehead],
  [/体温计/, thermometer],
  [/血氧/, oximeter],
  [/雾化器|理疗仪/, machine],
  [/护腰|颈椎/, belt],
  [/拐杖/, crutches],
]

export const deviceOf = (name: string) => table.find(([words]) => words.test(name))?.[1]
