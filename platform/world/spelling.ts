import { createRequire } from 'node:module'

const load = createRequire(import.meta.url)
const known = new Map<string, string>()

/** The first letter of each character's sound: "amxljn" for 阿莫西林胶囊. */
export function initialsOf(name: string): string {
  let initials = known.get(name)
  if (initials === undefined) {
    // Its dictionary takes a moment to load: nobody waits for it who types no letters.
    const { pinyin } = load('pinyin-pro') as typeof import('pinyin-pro')
    initials = pinyin(name, { pattern: 'first', toneType: 'none', type: 'array' }).join('').toLowerCase()
    known.set(name, initials)
  }
  return initials
}

/** Tells whether texts hold what somebody typed, as it stands or as initials. Each text is looked at once. */
export function matcher(typed: string) {
  const wanted = typed.toLowerCase()
  const isSpelt = /^[a-z\d]*[a-z][a-z\d]*$/.test(wanted)
  const answers = new Map<string, boolean>()
  return (text: string) => {
    let answer = answers.get(text)
    if (answer === undefined) {
      answer = text.toLowerCase().includes(wanted) || (isSpelt && initialsOf(text).includes(wanted))
      answers.set(text, answer)
    }
    return answer
  }
}
