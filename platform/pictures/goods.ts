/*
 * Turns a goods record into pictures: its package alone, several views around that package, and a
 * small badge for a category. packageOf picks one of four drawings (device, pouch, bottle, carton)
 * by name, kind and unit, and returns a fragment for a 400-unit square. The entries of views set
 * that fragment, or a table of the goods' data, on a ground and wrap it with svg. goodsPicture and
 * categoryPicture find the record first and draw nothing without one. Colours come from paletteOf
 * throughout, so a package matches its surroundings.
 */
import { goodsById, goodsOf, type Goods } from '../world/goods.ts'
import { companionOf } from './companions.ts'
import { deviceOf } from './devices.ts'
import { frontOf, nameBlock, paletteOf, type Palette } from './labels.ts'
import { at, box, dot, gradient, line, numberOf, shape, svg, widthOf, write } from './svg.ts'

const stage = `<defs><radialGradient id="stage" cx=".5" cy=".42" r=".75"><stop stop-color="#FBFCFD"/><stop offset="1" stop-color="#EDF1F5"/></radialGradient></defs>${box(0, 0, 400, 400, 'url(#stage)')}`
/**
 * width is the half-width of the ellipse, and its half-height is a tenth of that.
 */
const shadow = (x: number, y: number, width: number) =>
  `<defs><radialGradient id="shadow"><stop stop-color="#22303F" stop-opacity=".26"/><stop offset="1" stop-color="#22303F" stop-opacity="0"/></radialGradient></defs><ellipse cx="${x}" cy="${y}" rx="${width}" ry="${width * 0.1}" fill="url(#shadow)"/>`

/** A carton seen from above its left edge, and what is in it before it. */
function carton(goods: Goods) {
  const [width, height, palette] = [262, 170, paletteOf(goods)]
  // A face may draw past its edges: a light disc at x 220 with radius 105 reaches 325 on a front
  // 262 wide. The clip keeps that off the top and side of the carton.
  const front = `<clipPath id="front">${box(0, 0, width, height, '#000', 2)}</clipPath><g clip-path="url(#front)">${frontOf(goods, width, height)}</g>`
  return (
    shadow(208, 288, 180) +
    at(
      44,
      108,
      shape(`M0 0L34 -30H${width + 34}L${width} 0Z`, palette.tint) +
        shape(`M0 0L34 -30H${width + 34}L${width} 0Z`, '#fff', 'opacity=".35"') +
        shape(`M${width} 0L${width + 34} -30V${height - 30}L${width} ${height}Z`, palette.deep) +
        front +
        line(`M0 0H${width}V${height}`, '#fff', 1, 'opacity=".35"'),
    ) +
    shadow(272, 338, 92) +
    at(272, 298, companionOf(goods.name, goods.packSize)(palette), 0, 1.12)
  )
}

/**
 * Drawn about x 0 with the foot at y 136. The height of the mouth and the half-width of the body
 * are written again in bottle as top and half, so a changed path needs those changed too.
 */
const outlines = {
  syrup: 'M-62 -60C-62 -88 -30 -92 -30 -116H30C30 -92 62 -88 62 -60V120A16 16 0 0 1 46 136H-46A16 16 0 0 1 -62 120Z',
  jar: 'M-68 -76A18 18 0 0 1 -50 -94H50A18 18 0 0 1 68 -76V112A24 24 0 0 1 44 136H-44A24 24 0 0 1 -68 112Z',
  slim: 'M-50 -66C-50 -92 -22 -92 -22 -112H22C22 -92 50 -92 50 -66V120A16 16 0 0 1 34 136H-34A16 16 0 0 1 -50 120Z',
}

/**
 * The caps take the same arguments so that bottle can call whichever it chose. top is the height
 * of the mouth; a cap reaches down to top + 2, which closes the seam with the glass.
 */
const caps = {
  screw: (palette: Palette, width: number, top: number) =>
    box(-width / 2, top - 34, width, 36, '#fff', 6, 'stroke="#C9D2DB"') +
    [-3, -2, -1, 0, 1, 2, 3].map((rib) => line(`M${(rib * width) / 8} ${top - 28}V${top - 4}`, '#DCE3EA', 2)).join('') +
    box(-width / 2, top - 8, width, 6, palette.main),
  spray: (palette: Palette, width: number, top: number) =>
    box(-width / 2, top - 18, width, 20, palette.deep, 4) +
    shape(
      `M-16 ${top - 18}V${top - 48}Q-16 ${top - 58} -6 ${top - 58}H18Q26 ${top - 58} 26 ${top - 50}V${top - 18}Z`,
      palette.main,
    ) +
    dot(-16, top - 44, 4, '#fff'),
  pump: (palette: Palette, width: number, top: number) =>
    box(-width / 2, top - 18, width, 20, palette.main, 4) +
    box(-5, top - 46, 10, 30, '#DCE3EA') +
    shape(`M-52 ${top - 48}Q-52 ${top - 60} -40 ${top - 60}H22V${top - 44}H-34V${top - 36}H-52Z`, palette.main),
}

function bottle(goods: Goods) {
  const { name, packSize, kind } = goods
  const palette = paletteOf(goods)
  // Amber glass needs both a matching name and the kind medicine. 液 counts at the end of the name,
  // the other words anywhere in it.
  const dark = /糖浆|口服|露|液$|洗剂/.test(name) && kind === 'medicine'
  // Decided before the spray and drop words, so 滴丸 goes into a jar although 滴 alone would choose
  // the slim bottle.
  const jar = /丸|粉|罐/.test(name + packSize) || goods.unit === '罐'
  const outline = jar ? outlines.jar : /喷雾|气雾|滴|滴剂/.test(name) ? outlines.slim : outlines.syrup
  // Cap width and mouth height. The cap is wider than the neck it covers: 124 over 100, 50 over
  // 44, 68 over 60.
  const [width, top] = jar ? [124, -94] : outline === outlines.slim ? [50, -112] : [68, -116]
  const cap = /喷雾|气雾/.test(name) ? caps.spray : /凝胶|免洗/.test(name) ? caps.pump : caps.screw
  const [from, to] = dark ? ['#A65F27', '#6B3611'] : ['#FFFFFF', '#DCE4EB']
  const glass = dark ? 'amber' : 'white'
  const half = outline === outlines.slim ? 50 : jar ? 68 : 62
  return (
    shadow(200, 352, 130) +
    at(
      200,
      214,
      `<defs>${gradient(glass, from, to, true)}</defs>` +
        shape(outline, `url(#${glass})`, dark ? '' : 'stroke="#C4CFD9"') +
        box(-half, -38, half * 2, 132, palette.tint) +
        box(-half, -38, half * 2, 24, palette.main) +
        write(0, -21, goods.brandName, { size: 14, colour: '#fff', weight: 600, anchor: 'middle' }) +
        nameBlock(0, 22, half * 2 - 18, name, palette.deep, 29, 'middle') +
        line(`M${-half + 22} 62H${half - 22}`, palette.accent, 2) +
        write(0, 82, packSize, { size: 14, colour: palette.deep, anchor: 'middle' }) +
        line(`M${-half + 10} -46V-58M${-half + 10} 104V120`, '#fff', 5, 'opacity=".45"') +
        cap(palette, width, top),
      0,
      1.08,
    )
  )
}

/**
 * The first row that matches wins. A row needs three colours: the pieces take them in turn, and
 * the second also fills the window behind them.
 */
const herbColours: [RegExp, string[]][] = [
  [/枸杞|大枣|山楂|红花/, ['#C8372B', '#A92A22', '#DD5A45']],
  [/菊|金银花|黄芪|党参|西洋参/, ['#E7C36A', '#D9AE4C', '#F1D894']],
  [/薄荷|蒲公英/, ['#6F9A5B', '#557F44', '#8FB47A']],
  [/陈皮/, ['#D9822B', '#BD6A1B', '#E8A25A']],
  [/茯苓|麦冬/, ['#EFE6D2', '#DECFB0', '#F8F2E4']],
]

/** Herbs come in a paper bag with a window. */
function pouch(goods: Goods) {
  const palette = paletteOf(goods)
  const colours = herbColours.find(([words]) => words.test(goods.name))?.[1] ?? ['#9C7148', '#7F5835', '#B98F63']
  const start = numberOf(goods.name)
  const pieces = Array.from({ length: 80 }, (_, index) => {
    // For start 0 and index 3, x is 141 % 124 - 62 = -45, y is 87 % 68 - 34 = -15 and the turn 213
    // % 180 = 33. Centres stay within the window and its clip trims what hangs over. Half a turn
    // is enough, because an ellipse looks the same after it.
    const [x, y, turn] = [(start % 97) + index * 47, (start % 53) + index * 29, index * 71]
    return at((x % 124) - 62, (y % 68) - 34, `<ellipse rx="11" ry="5" fill="${colours[index % 3]}"/>`, turn % 180)
  }).join('')
  return (
    shadow(200, 356, 140) +
    at(
      200,
      206,
      `<defs>${gradient('paper', '#E3C79F', '#CFAE80')}<clipPath id="window">${box(-62, -34, 124, 68, '#000', 14)}</clipPath></defs>` +
        shape('M-96 -150H96L104 128Q104 146 86 146H-86Q-104 146 -104 128Z', 'url(#paper)') +
        box(-96, -150, 192, 22, '#B98F5E') +
        line('M-94 -116H94', '#B98F5E', 2, 'stroke-dasharray="5 5"') +
        box(-78, -100, 156, 108, '#FFFDF7', 8) +
        box(-78, -100, 156, 26, palette.main, 8) +
        box(-78, -86, 156, 12, palette.main) +
        write(0, -82, `${goods.brandName} · 中药饮片`, { size: 13, colour: '#fff', weight: 600, anchor: 'middle' }) +
        nameBlock(0, -42, 136, goods.name, palette.deep, 40, 'middle') +
        write(0, -4, goods.packSize, { size: 15, colour: palette.deep, anchor: 'middle' }) +
        at(
          0,
          72,
          box(-62, -34, 124, 68, colours[1], 14) +
            `<g clip-path="url(#window)">${pieces}</g>` +
            box(-62, -34, 124, 68, 'none', 14, 'stroke="#fff" stroke-width="4"'),
        ),
    )
  )
}

function device(goods: Goods) {
  // The assertion below relies on packageOf, which chooses this function after deviceOf has found
  // a drawing for the same name.
  const palette = paletteOf(goods)
  return shadow(200, 330, 150) + deviceOf(goods.name)!(palette)
}

/** The package alone, 400 units square, to stand in other pictures. */
export function packageOf(goods: Goods): string {
  // Order is the rule: a device name wins over kind and unit, a herb sold by 袋 gets a pouch, and a
  // herb sold by 瓶 falls through to the bottle. What is left goes into a carton.
  const draw = deviceOf(goods.name)
    ? device
    : goods.kind === 'herb' && goods.unit === '袋'
      ? pouch
      : /^[瓶罐]$/.test(goods.unit)
        ? bottle
        : carton
  return at(-16, -20, draw(goods), 0, 1.09)
}

const rowsOf = ({ name, packSize, brandName, manufacturer, approvalNumber, barcode }: Goods) => [
  ['品名', name],
  ['规格', packSize],
  ['品牌', brandName],
  ['生产企业', manufacturer],
  ['批准文号', approvalNumber],
  ['商品条码', barcode],
]

const table = (goods: Goods, x: number, y: number, width: number, step: number, size: number) =>
  rowsOf(goods)
    .map(([label, value], row) => {
      // top is a text baseline. Values start five label sizes in, one more than the four
      // characters of the longest label, and shrink to the room left: with width 300 and size 17
      // that is 300 - 85 = 215.
      const top = y + row * step
      return (
        write(x, top, label, { size, colour: '#86909C' }) +
        write(x + size * 5, top, value, {
          size: Math.min(size, (width - size * 5) / widthOf(value)),
          colour: '#1D2B3E',
        }) +
        line(`M${x} ${top + step * 0.36}H${x + width}`, '#E9EDF1', 1)
      )
    })
    .join('')

/** The goods from several sides; the first is the one that lists show. */
const views: Record<string, (goods: Goods) => string> = {
  '': (goods) => svg(400, 400, stage + packageOf(goods)),
  // At 1.45 the package square is 580 wide and overruns the canvas, which crops it into a
  // close-up.
  2: (goods) =>
    svg(
      400,
      400,
      box(0, 0, 400, 400, paletteOf(goods).tint) +
        dot(200, 200, 190, '#fff', 'opacity=".6"') +
        at(-90, -70, packageOf(goods), 0, 1.45),
    ),
  3: (goods) =>
    svg(
      400,
      400,
      stage +
        box(28, 40, 344, 320, '#fff', 16) +
        box(28, 40, 344, 8, paletteOf(goods).main, 4) +
        table(goods, 50, 98, 300, 47, 17),
    ),
  'detail-1': (goods) => {
    const { main, deep } = paletteOf(goods)
    // The package square is 580 wide here, so its centre falls on 375,600, the centre of both
    // discs.
    return svg(
      750,
      980,
      `<defs>${gradient('ground', main, deep)}</defs>${box(0, 0, 750, 980, 'url(#ground)')}${dot(375, 600, 330, '#fff', 'opacity=".14"')}${dot(375, 600, 250, '#fff', 'opacity=".16"')}` +
        nameBlock(375, 150, 640, goods.name, '#fff', 68, 'middle') +
        write(375, 250, `${goods.packSize} · ${goods.brandName}`, { size: 30, colour: '#fff', anchor: 'middle' }) +
        at(85, 310, packageOf(goods), 0, 1.45),
    )
  },
  'detail-2': (goods) =>
    svg(
      750,
      620,
      box(0, 0, 750, 620, '#fff') +
        write(375, 90, '产品信息', { size: 40, colour: paletteOf(goods).deep, weight: 700, anchor: 'middle' }) +
        table(goods, 60, 180, 630, 76, 28),
    ),
}

/** A goods by its id, or `id-view`. */
export function goodsPicture(name: string): string | undefined {
  // 500001-detail-1 splits into 500001 and detail-1. The hyphen is optional, so a bare 500001
  // matches too.
  const [, id, view] = /^(\d+)-?(.*)$/.exec(name) ?? []
  const goods = goodsById(id)
  return goods && views[view]?.(goods)
}

/** A category is shown by one of its goods. */
export function categoryPicture(id: string): string | undefined {
  // startsWith lets a shorter id match the goods of the categories below it. In the badge 400 *
  // 0.39 = 156, so the offset of 22 centres the package in 200.
  const goods = goodsOf('1001').find(({ categoryId, unit }) => categoryId.startsWith(id) && unit !== '瓶')
  return goods && svg(200, 200, dot(100, 100, 100, paletteOf(goods).tint) + at(22, 22, packageOf(goods), 0, 0.39))
}
