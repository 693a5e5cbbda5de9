/**
 * Chooses the picture and caption for an empty slot from fixed tables, by licence name and, for
 * the purchaser, also by type. Names outside the tables end in a default picture or, for the older
 * set, in undefined.
 */
const FOLDER = './image/'
const UPLOAD = '点击上传'

/** How a licence looks, by its name. */
const licences: Record<string, string> = {
  药品经营许可证: 'YPxkz',
  营业执照: 'yyzz',
  第二类医疗器械经营备案凭证: 'SecondApparatus',
  医疗机构执业许可证: 'YLJGxkz',
  GSP证书: 'gsp',
  食品经营许可证: 'foodPng',
  医疗器械经营许可证: 'ylqxjyxkz',
  企业年度报告: 'yearReport',
  采购委托书: 'idcardType',
  质量体系调查表: 'zltxdcb',
  开票信息或开户许可证: 'kpxxOrkhxkz',
  印章印模备案: 'yzymba',
}
const purchaser: Record<string, [picture: string, caption: string]> = {
  zm: ['WTRzmzp', '点击上传身份证人像面'],
  bm: ['WTRbmzp', '点击上传身份证国徽面'],
}

/** What an empty picture slot shows. */
export function sampleOf(name?: string, type = ''): { picture: string; caption: string } {
  // For the purchaser, "bm" gives its own pair and an unknown type the letter of authorisation.
  // Any other unlisted name leaves the picture undefined, which leads to the default below.
  const [picture, caption] =
    name === '采购人员' ? (purchaser[type] ?? ['idcardType', '点击上传委托书']) : [licences[name ?? ''], UPLOAD]
  return { picture: FOLDER + (picture ? `qualityImages/${picture}.png` : 'defult.png'), caption }
}

const older = ['Apparatus', 'BGyyzz', 'GSPzs', 'SFZbmzp', 'SFZzmzp', 'WTSzp', 'YDyyzz', 'YPxkzbgjl']
export const olderSample = (name: string) => (older.includes(name) ? `${FOLDER}${name}.png` : undefined)
