/*
 * Picks a small drawing to suit a product and builds it as an SVG fragment in the product's
 * palette. `companionOf` matches the name and then the pack size against an ordered table and
 * returns a function, which the caller runs with a palette and places where it likes. The drawings
 * join strings from the helpers, so a part further on covers those before it, and `at` moves and
 * turns a part as a whole.
 */
import type { Palette } from './labels.ts'
import { at, box, dot, gradient, line, shape } from './svg.ts'

/** What lies before a carton, so that its contents can be seen at a glance. Drawn around 0,0, about 140 wide. */
type Companion = (palette: Palette) => string

/**
 * Lays cells row by row with the whole block centred on 0,0. Five columns 27 apart stand at -54,
 * -27, 0, 27 and 54, and two rows 33 apart at -16.5 and 16.5.
 */
const grid = (columns: number, rows: number, dx: number, dy: number, draw: (x: number, y: number) => string) =>
  Array.from({ length: columns * rows }, (_, index) =>
    draw(((index % columns) - (columns - 1) / 2) * dx, (Math.floor(index / columns) - (rows - 1) / 2) * dy),
  ).join('')

/**
 * Referred to by id, and ids hold for the whole SVG document. The colours are fixed, so a repeated
 * definition would still describe the same gradient.
 */
const foil = gradient('foil', '#F4F6F8', '#CBD3DB')
/**
 * Half the size is taken off each way to centre it like `grid`, so cells drawn on it need no
 * offset of their own.
 */
const sheet = (width: number, height: number) =>
  `<defs>${foil}</defs>${box(-width / 2, -height / 2, width, height, 'url(#foil)', 9, 'stroke="#B9C3CD" stroke-width="1"')}`

/**
 * The grey dot set 1.5 lower and slightly larger peeps out beneath the white one and reads as a
 * shadow.
 */
const tablets: Companion = ({ tint }) =>
  sheet(146, 76) +
  grid(
    5,
    2,
    27,
    33,
    (x, y) =>
      dot(x, y + 1.5, 11.5, '#B4BEC8') +
      dot(x, y, 11, '#fff') +
      dot(x, y, 8.5, tint) +
      line(`M${x - 5} ${y}H${x + 5}`, '#C3CCD5', 1.2),
  )

/**
 * The accent colour fills the whole capsule first, then the main colour covers the upper half down
 * to the cell's middle. Reversing the two would hide the cap.
 */
const capsules: Companion = ({ main, accent }) =>
  sheet(146, 80) +
  grid(
    6,
    2,
    22.5,
    35,
    (x, y) =>
      box(x - 6.5, y - 13, 13, 28, '#B4BEC8', 6.5) +
      box(x - 6, y - 14, 12, 27, accent, 6) +
      shape(`M${x - 6} ${y}V${y - 8}A6 6 0 0 1 ${x + 6} ${y - 8}V${y}Z`, main) +
      line(`M${x - 2.8} ${y - 8}V${y + 6}`, '#fff', 1.6, 'opacity=".6"'),
  )

/**
 * The rear sachet comes first, tilted the other way, so the front one overlaps it.
 */
const sachet: Companion = ({ main, deep, tint }) =>
  at(8, -6, box(-31, -46, 62, 92, deep, 4, 'opacity=".35"'), 14) +
  at(
    -10,
    0,
    box(-31, -46, 62, 92, tint, 4, `stroke="${main}" stroke-width="1"`) +
      box(-31, -46, 62, 12, main, 4) +
      box(-31, 34, 62, 12, main, 4) +
      dot(0, -4, 17, main, 'opacity=".25"') +
      box(-18, 18, 36, 4, deep, 2, 'opacity=".5"') +
      line('M-27 -40V40', '#fff', 1.5, 'opacity=".7"'),
    -7,
  )

/**
 * Each vial carries its own gradient, told apart by the index in its id. The odd ones stand 3
 * units lower, so the row looks less stiff.
 */
const vials: Companion = ({ main }) =>
  [-44, -15, 14, 43]
    .map((x, index) =>
      at(
        x,
        (index % 2) * 3,
        `<defs>${gradient(`amber${index}`, '#B56A2C', '#7B3F14', true)}</defs>` +
          shape(
            'M-9 -20C-9 -26 -5 -26 -5 -32H5C5 -26 9 -26 9 -20V32A4 4 0 0 1 5 36H-5A4 4 0 0 1 -9 32Z',
            `url(#amber${index})`,
          ) +
          box(-7, -44, 14, 13, main, 2) +
          box(-9, -6, 18, 28, '#fff', 0, 'opacity=".92"') +
          box(-6, 0, 12, 3, main, 1.5) +
          box(-6, 7, 9, 2, main, 1, 'opacity=".5"') +
          line('M-5.5 -18V-9', '#fff', 1.6, 'opacity=".5"'),
      ),
    )
    .join('')

/**
 * Only the middle cap, index 1, takes the accent colour.
 */
const ampoules: Companion = ({ main, accent }) =>
  [-30, 6, 42]
    .map((x, index) =>
      at(
        x,
        0,
        shape(
          'M-14 -16C-14 -22 -8 -22 -8 -28H8C8 -22 14 -22 14 -16V32A5 5 0 0 1 9 37H-9A5 5 0 0 1 -14 32Z',
          '#EAF2F7',
          'stroke="#AFC0CC" stroke-width="1"',
        ) +
          box(-10, -42, 20, 15, index === 1 ? accent : main, 3) +
          box(-14, -8, 28, 30, '#fff') +
          box(-14, -8, 28, 6, main) +
          box(-9, 5, 18, 3, '#9AA8B5', 1.5) +
          box(-9, 12, 12, 3, '#9AA8B5', 1.5),
      ),
    )
    .join('')

/**
 * The body narrows from 42 high at the left end to 32 at the neck, and the coloured band has to
 * follow that slope. At x = 10 the half height is 21 - 5 × 84 / 116, about 17.4, the figure in the
 * band's path. Changing the outline means working these out again.
 */
const tube: Companion = ({ main, deep, accent }) =>
  at(
    0,
    6,
    `<defs>${gradient('skin', '#fff', '#DCE3EA')}</defs>` +
      shape('M-74 -21L42 -16V16L-74 21Z', 'url(#skin)', 'stroke="#C4CED8" stroke-width="1"') +
      shape('M-74 -21L-62 -20.5V20.5L-74 21Z', '#C9D2DB') +
      shape('M-40 -19.5L10 -17.4V17.4L-40 19.5Z', main) +
      box(-32, -4, 34, 5, '#fff', 2.5) +
      box(-32, 5, 22, 3, '#fff', 1.5, 'opacity=".7"') +
      box(42, -15, 24, 30, deep, 4) +
      box(66, -11, 5, 22, accent, 2),
    -9,
  )

const dropper: Companion = ({ main, tint }) =>
  at(
    20,
    -4,
    shape(
      'M-18 -8C-18 -16 -10 -18 -10 -26H10C10 -18 18 -16 18 -8V36A7 7 0 0 1 11 43H-11A7 7 0 0 1 -18 36Z',
      '#F7FAFC',
      'stroke="#C0CBD5" stroke-width="1"',
    ) +
      shape('M-10 -26L-7 -52A7 5 0 0 1 7 -52L10 -26Z', main) +
      box(-18, 0, 36, 28, tint) +
      box(-12, 7, 24, 4, main, 2) +
      box(-12, 15, 15, 3, main, 1.5, 'opacity=".5"'),
  )

/**
 * With a single row the vertical offset is 0, so the cells need only x.
 */
const pills: Companion = ({ deep }) =>
  grid(
    3,
    1,
    42,
    0,
    (x) =>
      dot(x, 12, 20, '#2E2019') +
      dot(x - 6, 5, 6, '#fff', 'opacity=".22"') +
      line(`M${x - 19} 17A20 20 0 0 0 ${x + 19} 17`, deep, 3, 'opacity=".6"'),
  )

const patches: Companion = ({ main, tint }) =>
  at(-8, -2, box(-46, -34, 92, 68, main, 8, 'opacity=".5"'), 9) +
  at(
    0,
    4,
    box(-46, -34, 92, 68, '#E8CFAE', 8) +
      box(-36, -24, 72, 48, tint, 5, 'opacity=".75"') +
      grid(6, 4, 11, 10, (x, y) => dot(x, y, 1.6, '#B98F5E')),
    -5,
  )

/**
 * The barrel is laid down before the liquid, stopper and plunger so that they show on it. The five
 * marks stand at -10, -1, 8, 17 and 26, along the liquid.
 */
const syringe: Companion = ({ main }) =>
  at(
    0,
    0,
    box(-46, -11, 76, 22, '#F3F8FB', 4, 'stroke="#AFC0CC" stroke-width="1.5"') +
      box(-20, -9, 48, 18, main, 2, 'opacity=".28"') +
      box(-22, -10, 5, 20, '#4A5A68', 1) +
      box(-70, -2.5, 50, 5, '#C7D1DA', 2) +
      box(-74, -12, 6, 24, '#C7D1DA', 2) +
      box(30, -4, 9, 8, main, 1) +
      line('M39 0H72', '#8A99A6', 2) +
      [0, 1, 2, 3, 4].map((step) => line(`M${-10 + step * 9} -10V-4`, '#6E7F8D', 1.2)).join(''),
    -14,
  )

/**
 * The ear loops come first, so the mask covers their ends. Each pleat's control point lies 9 above
 * its ends, which bows the line upwards.
 */
const mask: Companion = ({ main, tint }) =>
  line('M-58 -18C-84 -30 -84 30 -58 22M58 -18C84 -30 84 30 58 22', '#D5DEE6', 3) +
  shape('M-60 -26Q0 -42 60 -26V22Q34 44 0 46Q-34 44 -60 22Z', tint, `stroke="${main}" stroke-width="1.5"`) +
  [-10, 4, 18].map((y) => line(`M-59 ${y}Q0 ${y - 9} 59 ${y}`, main, 1.4, 'opacity=".55"')).join('')

/**
 * Layers run from the lowest to the topmost, which has a lift of 0. The weave is drawn last around
 * 0,0 and so falls on that top layer.
 */
const gauze: Companion = () =>
  [14, 7, 0]
    .map((lift) => at(lift / 3, lift, box(-50, -30, 100, 56, '#fff', 5, 'stroke="#CBD5DE" stroke-width="1"')))
    .join('') + grid(9, 5, 10.5, 10, (x, y) => line(`M${x - 3} ${y - 2}H${x + 3}M${x} ${y - 5}V${y + 1}`, '#D8E0E7', 1))

/**
 * Turns grow with the distance from the middle of the six, from -17.5 to 17.5, and spread the
 * swabs like a fan. Adding one means changing the 2.5 as well.
 */
const swabs: Companion = () =>
  [-34, -20, -6, 8, 22, 36]
    .map((x, index) =>
      at(
        x,
        0,
        line('M0 -26V26', '#E3C79C', 3.4) +
          `<ellipse cx="0" cy="-30" rx="5.5" ry="10" fill="#fff" stroke="#CBD5DE"/><ellipse cx="0" cy="30" rx="5.5" ry="10" fill="#fff" stroke="#CBD5DE"/>`,
        (index - 2.5) * 7,
      ),
    )
    .join('')

/**
 * Pad and holes are drawn around 0,0 inside `at`, so they turn together with their plaster.
 */
const plasters: Companion = () =>
  [
    [-14, -12, -26],
    [6, 10, 14],
  ]
    .map(([x, y, turn]) =>
      at(
        x,
        y,
        box(-54, -15, 108, 30, '#E9BE93', 15) +
          box(-18, -15, 36, 30, '#F5DFC6') +
          grid(3, 3, 9, 8, (dx, dy) => dot(dx, dy, 1.4, '#CFA377')),
        turn,
      ),
    )
    .join('')

const roll: Companion = ({ accent }) =>
  at(
    0,
    4,
    shape('M-6 -30H44A10 30 0 0 1 44 30H-6Z', '#F0E3CE') +
      `<ellipse cx="-6" cy="0" rx="13" ry="30" fill="#FBF5EA" stroke="#D9C6A5"/><ellipse cx="-6" cy="0" rx="7" ry="17" fill="none" stroke="#D9C6A5"/><ellipse cx="-6" cy="0" rx="3" ry="7" fill="#C4AE88"/>` +
      line('M12 -29A11 30 0 0 1 12 29', accent, 2, 'opacity=".6"'),
  )

/**
 * The hands are partly transparent and show through each other where they overlap; the cuffs are
 * solid.
 */
const gloves: Companion = ({ main }) =>
  [
    [-24, 0, -14],
    [26, 4, 12],
  ]
    .map(([x, y, turn]) =>
      at(
        x,
        y,
        shape(
          'M-18 44V4L-26 -14Q-30 -24 -23 -25Q-18 -25 -14 -14L-11 -34Q-10 -41 -5 -40Q0 -39 -1 -32L1 -40Q3 -46 8 -44Q12 -42 10 -34L12 -36Q17 -41 20 -36Q22 -32 20 -26L18 -2V44Z',
          main,
          'opacity=".72"',
        ) + box(-18, 36, 36, 9, main, 2),
        turn,
      ),
    )
    .join('')

/**
 * Fanned about the middle of the four: -13.5, -4.5, 4.5 and 13.5.
 */
const strips: Companion = ({ main, accent }) =>
  [-32, -12, 8, 28]
    .map((x, index) =>
      at(
        x,
        0,
        box(-7, -38, 14, 74, '#fff', 2, 'stroke="#C3CED8" stroke-width="1"') +
          box(-7, -38, 14, 18, main, 2) +
          box(-3, 20, 6, 14, accent, 1),
        (index - 1.5) * 9,
      ),
    )
    .join('')

/** The first row whose words stand in the name or the pack size. */
const table: [RegExp, Companion][] = [
  [/注射器/, syringe],
  [/输液器|留置针|采血针/, syringe],
  [/口罩|面罩/, mask],
  [/棉签/, swabs],
  [/创口贴/, plasters],
  [/绷带|胶带/, roll],
  [/手套/, gloves],
  [/试纸/, strips],
  [/纱布|敷料|换药包/, gauze],
  [/注射|胰岛素/, ampoules],
  [/滴眼|滴鼻/, dropper],
  [/乳膏|软膏|牙膏|凝胶/, tube],
  [/贴膏|止痛膏|热敷贴|\d贴$/, patches],
  [/胶囊|\d粒$/, capsules],
  [/\d袋$|颗粒|散$/, sachet],
  [/口服液|\d支$/, vials],
  [/\d丸$/, pills],
]

/**
 * The whole table is tried on the name before the pack size is looked at, so '棉签' in a pack of
 * '50支' gives swabs, though the pack alone would give vials. Within a round the earlier row wins:
 * '注射器' must stand above '注射', or syringes would be drawn as ampoules. When nothing matches,
 * tablets are used. The patterns have no `g` flag, so `test` keeps no position between calls.
 */
export const companionOf = (name: string, packSize: string): Companion =>
  table.find(([words]) => words.test(name))?.[1] ?? table.find(([words]) => words.test(packSize))?.[1] ?? tablets
