/*
 * Checks the text helpers with tables of results and expectations, mostly at the edges where a
 * text or number is just short enough to stay whole.
 */
import { expect, it } from 'vitest'
import { _showProductTitle, _toAddCarCheckLimit, _truncature, count, max, money, strSimilarity2Number } from './texts'

// '0.25g规格' has 7 characters, of which "g" and "0.25" count half: 7 - 5 / 2 = 4.5, which fits in
// 5.
it.each<[unknown, unknown]>([
  [count(12345), '1.2万+'],
  [count(1500), '1000+'],
  [count(150), '100+'],
  [count(15), '10+'],
  [count(9), 9],
  [count('15'), '15'],
  [max('abcdef', 4), 'abcd..'],
  [max('abcd', 4), 'abcd'],
  [max(undefined, 4), ''],
  [max(0, 4), ''],
  [money(3), '3.00'],
  [money(8.165), '8.17'],
  [money('3'), '3'],
  [_showProductTitle('一二三四五六七八九十十一', '', 10), '一二三四五六七八九十...'],
  [_showProductTitle('名称', '运营名称'), '运营名称'],
  [_showProductTitle(), ''],
  [_truncature('阿莫西林ABCD', 6), '阿莫西林ABCD'],
  [_truncature('阿莫西林胶囊ABCD', 6), '阿莫西林胶囊...'],
  [_truncature('0.25g规格', 5), '0.25g规格'],
  [_truncature('x'), undefined],
  [strSimilarity2Number('flaw', 'lawn'), 2],
  [strSimilarity2Number('', 'abc'), 3],
])('%j is %j', (result, expected) => expect(result).toEqual(expected))

// 23 exceeds 22, so it drops to the last full step: 5 + 5 * floor(17 / 5) = 20. Exactly 22 stays,
// though no step reaches it, and so does the minimum of 5 above a maximum of 3.
it.each([
  [23, 5, 5, 22, 20],
  [22, 5, 5, 22, 22],
  [7, 5, 5, 22, 7],
  [5, 5, 5, 3, 5],
  [7, 5, undefined, 22, 7],
  [30, 5, undefined, 22, 22],
  [30, undefined, 5, 22, 20],
  [30, 5, 5, undefined, 30],
])('%j pieces, from %j in steps of %j up to %j, become %j', (wanted, minimum, step, maximum, fitted) =>
  expect(_toAddCarCheckLimit(wanted, minimum, step, maximum)).toBe(fitted),
)
