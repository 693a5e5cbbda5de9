export interface Stretch {
  text: string
  strong: boolean
}

/**
 * Cuts a text into plain and highlighted stretches. Words are taken in their order: what an earlier one has marked,
 * no later one touches.
 */
export const markText = (content: string, words: readonly string[]) =>
  words
    .filter(Boolean)
    .reduce<Stretch[]>(
      (stretches, word) => stretches.flatMap((stretch) => (stretch.strong ? stretch : split(stretch.text, word))),
      content ? [{ text: content, strong: false }] : [],
    )

const split = (text: string, word: string): Stretch[] =>
  text
    .split(word)
    .flatMap((plain, index) => [
      { text: index ? word : '', strong: true },
      { text: plain, strong: false },
    ])
    .filter((stretch) => stretch.text)
