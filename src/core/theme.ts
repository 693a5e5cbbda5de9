/*
 * Turns a colour into a set of CSS variables on the document's root element and keeps it in a ref
 * for code that needs the value itself. The text is split into red, green and blue, and from these
 * come hue, saturation and lightness.
 */
import { ref } from 'vue'

const DEFAULT = '#FF3939'
const DEFAULT_LIGHTNESS = 61

/**
 * Starts at the default, but the CSS variables are not written until a colour is applied.
 */
export const themeColor = ref('#ff3939')

/**
 * Takes 0 to 255 and gives degrees and whole percents. For #1E88E5 blue is the largest: hue is (4
 * + (30 - 136) / 199) * 60, about 208.
 */
function toHsl(red: number, green: number, blue: number) {
  const [r, g, b] = [red / 255, green / 255, blue / 255]
  const most = Math.max(r, g, b)
  const least = Math.min(r, g, b)
  const lightness = (most + least) / 2
  const span = most - least
  // A grey has no hue, and a span of 0 would be a divisor below.
  if (!span) return { h: 0, s: 0, l: Math.round(lightness * 100) }
  const saturation = span / (lightness > 0.5 ? 2 - most - least : most + least)
  // Adding 6 keeps reds that lean to blue from getting a negative angle.
  const hue = most === r ? (g - b) / span + (g < b ? 6 : 0) : most === g ? 2 + (b - r) / span : 4 + (r - g) / span
  return { h: Math.round(hue * 60), s: Math.round(saturation * 100), l: Math.round(lightness * 100) }
}

/** Makes a division's colour the accent of every screen; anything but #rrggbb is ignored. */
export function applyThemeColor(color?: string) {
  const parts = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})/i.exec(color ?? '')
  // Returns before anything is written, so the former colour stays complete.
  if (!parts || !color) return
  const [r, g, b] = parts.slice(1).map((part) => Number.parseInt(part, 16))
  const { h, s, l } = toHsl(r, g, b)
  const variables = {
    '': color,
    '-r': r,
    '-g': g,
    '-b': b,
    '-h': h,
    '-s': `${s}%`,
    '-l': `${l}%`,
    '-hsl': `${h} ${s}% ${l}%`,
    '-hue': `${h}deg`,
    '-brightness': 1 + Math.abs(l - DEFAULT_LIGHTNESS) / 200,
  }
  for (const [name, value] of Object.entries(variables))
    document.documentElement.style.setProperty(`--qiv-theme${name}`, String(value))
  themeColor.value = color
}

export const resetThemeColor = () => applyThemeColor(DEFAULT)
