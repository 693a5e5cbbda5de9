/*
 * Checks `markText` by joining its stretches into one string, with brackets around the highlighted
 * ones.
 */
import { expect, test } from 'vitest'
import { markText } from './markText'

/** Highlighted stretches stand in brackets. */
const marked = (content: string, ...words: string[]) =>
  markText(content, words)
    .map(({ text, strong }) => (strong ? `[${text}]` : text))
    .join('')

// In the second case '10' cuts the text into 满, [10], 0减 and [10]; '100' is then sought only in
// the plain pieces and found in neither.
test.each([
  ['an earlier word wins where two overlap', marked('满100减10，满200减30', '100', '10'), '满[100]减[10]，满200减30'],
  ['a later word never reaches into a marked one', marked('满100减10', '10', '100'), '满[10]0减[10]'],
  ['signs stand for themselves', marked('a.b(加)c+', '(加)', '.', '+'), 'a[.]b[(加)]c[+]'],
  ['letter case counts, repeated and empty words find nothing', marked('Cc', 'C', 'C', ''), '[C]c'],
  ['markup is text', marked('a<b>strong</b>', 'strong'), 'a<b>[strong]</b>'],
  ['nothing to mark', marked('维生素C'), '维生素C'],
])('%s', (_, result, expected) => expect(result).toBe(expected))
