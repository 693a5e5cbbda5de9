/*
 * Draws the pictures of a disease from its seed record: a small tile, or a slide for one of three
 * sections. diseasePicture takes the name apart, finds the disease and then its group, and uses
 * the group's name as the key into signs, which gives the colours and the emblem. From there
 * either tile or slide builds the whole picture. An unknown disease, or a group without a sign,
 * gives undefined, so a new group in the seeds needs an entry here before its diseases have
 * pictures.
 */
import { diseaseSeeds, type DiseaseSeed } from '../world/seed/diseases.ts'
import { at, box, dot, gradient, line, shape, svg, widthOf, write } from './svg.ts'

/** What a group of diseases is about, white on its colour; drawn around 0,0, about 120 wide. */
interface Sign {
  /**
   * The first starts the gradient of the ground and colours the bullets; the second ends the
   * gradient and fills the title bar.
   */
  colours: [from: string, to: string]
  draw: () => string
}

const white = '#fff'
const stroke = (path: string, width = 7) => line(path, white, width)

const signs: Record<string, Sign> = {
  呼吸系统: {
    colours: ['#6FC3F7', '#2E86D8'],
    // One lobe serves both sides: for side -1 it is moved to x -12 and flipped by scale(-1 1), so
    // the pair mirrors about the windpipe.
    draw: () =>
      stroke('M0 -60V-22M0 -22L-14 -4M0 -22L14 -4', 8) +
      [1, -1]
        .map((side) =>
          at(
            side * 12,
            0,
            `<g transform="scale(${side} 1)">${shape('M0 -6C6 -34 24 -40 34 -22C48 4 54 30 50 46C44 58 22 52 6 42C0 36 -2 14 0 -6Z', white, 'opacity=".94"')}</g>`,
          ),
        )
        .join(''),
  },
  消化系统: {
    colours: ['#FFC069', '#F08A2C'],
    draw: () =>
      shape(
        'M-16 -60H4V-34C4 -24 12 -26 22 -30C46 -38 58 -16 54 10C50 42 20 60 -12 54C-26 51 -32 46 -38 46C-44 46 -46 52 -46 62H-62C-62 40 -54 28 -38 28C-26 28 -18 24 -16 8Z',
        white,
        'opacity=".94"',
      ) + line('M18 -8C34 -12 38 2 34 14', '#F5A04A', 6),
  },
  心脑血管: {
    colours: ['#FF9C9C', '#E5484D'],
    draw: () =>
      shape('M0 54C-62 10 -66 -22 -48 -42C-32 -58 -10 -52 0 -30C10 -52 32 -58 48 -42C66 -22 62 10 0 54Z', white) +
      line('M-52 0H-22L-12 -20L4 22L14 0H52', '#E5484D', 6),
  },
  内分泌: {
    colours: ['#A89CF5', '#6B57D3'],
    draw: () =>
      shape('M0 -62C28 -24 42 -4 42 20A42 42 0 0 1 -42 20C-42 -4 -28 -24 0 -62Z', white, 'opacity=".94"') +
      line('M-14 20H14M0 6V34', '#7A66DC', 8),
  },
  皮肤: {
    colours: ['#FFB3A3', '#E8725C'],
    draw: () =>
      shape('M-62 -20Q-31 -38 0 -20T62 -20V2H-62Z', white) +
      shape('M-62 8H62V32H-62Z', white, 'opacity=".75"') +
      shape('M-62 38H62V56H-62Z', white, 'opacity=".5"') +
      [-34, 6, 40].map((x) => stroke(`M${x} 46C${x - 6} 10 ${x + 4} -20 ${x + 10} -50`, 4)).join(''),
  },
  骨伤: {
    colours: ['#6CCFC0', '#23968C'],
    draw: () =>
      `<g transform="rotate(-40)">${box(-40, -12, 80, 24, white)}${[-1, 1]
        .flatMap((end) => [-1, 1].map((side) => dot(end * 46, side * 13, 18, white)))
        .join('')}</g>`,
  },
}

/**
 * The assertion holds because diseasePicture takes the disease from these same seeds, so some
 * group contains its id.
 */
const groupOf = ({ id }: DiseaseSeed) => diseaseSeeds.find(({ diseases }) => diseases.some((one) => one.id === id))!

const ground = ([from, to]: Sign['colours'], width: number, height: number) =>
  `<defs>${gradient('ground', from, to)}</defs>${box(0, 0, width, height, 'url(#ground)')}` +
  dot(width * 0.9, height * 0.1, height * 0.42, white, 'opacity=".12"') +
  dot(width * 0.05, height, height * 0.36, white, 'opacity=".1"')

function tile({ colours, draw }: Sign) {
  return svg(320, 240, ground(colours, 320, 240) + at(160, 120, draw(), 0, 1.15), true)
}

/**
 * A key is both the word in the picture's name and the field of the seed that is read, so renaming
 * one affects both.
 */
const sections = { cause: '病因', symptoms: '症状', principle: '治疗原则' }
type Section = keyof typeof sections

/** What a section says, in a few words that can be read at a glance. */
const pointsOf = (text: string) =>
  text
    .split(/[，。；：\n]|\d\. /)
    .filter(({ length }) => length > 3 && length < 21)
    .slice(0, 4)

/** The first picture names the section, the second its points. */
function slide(disease: DiseaseSeed, { colours, draw }: Sign, section: Section, isFirst: boolean) {
  const [width, height] = [624, 352]
  const title = `${disease.name} · ${sections[section]}`
  if (isFirst)
    return svg(
      width,
      height,
      ground(colours, width, height) +
        at(width / 2, 138, draw(), 0, 1.35) +
        write(width / 2, 300, title, { size: 36, colour: white, weight: 700, anchor: 'middle' }),
      true,
    )
  // Pieces of 4 to 20 characters pass, at most four of them; with none, the slide has its title
  // alone. Rows stand 56 apart, so the fourth baseline is 136 + 3 * 56 = 304 of 352. A point whose
  // widthOf is 20 gets size 500 / 20 = 25 instead of 30.
  const points = pointsOf(disease[section])
  return svg(
    width,
    height,
    box(0, 0, width, height, '#F6F9FC') +
      box(0, 0, width, 84, colours[1]) +
      write(36, 55, title, { size: 32, colour: white, weight: 700 }) +
      points
        .map(
          (point, row) =>
            dot(48, 126 + row * 56, 9, colours[0]) +
            write(76, 136 + row * 56, point, { size: Math.min(30, 500 / widthOf(point)), colour: '#1D2B3E' }),
        )
        .join(''),
    true,
  )
}

/** 8101 is a disease's tile, 8101-cause-1 the first picture of a section. */
export function diseasePicture(name: string): string | undefined {
  // 8101-cause-2 gives id 8101, section cause and view 2. A bare id leaves section undefined and
  // leads to the tile; within a section, a view other than 1, or none, leads to the points.
  const [id, section, view] = name.split('-')
  const disease = diseaseSeeds.flatMap(({ diseases }) => diseases).find((one) => one.id === id)
  const sign = disease && signs[groupOf(disease).name]
  if (!sign) return undefined
  if (!section) return tile(sign)
  return section in sections ? slide(disease, sign, section as Section, view === '1') : undefined
}
