import { $qiv } from '@/core/qiv'
import { read } from '@/core/request'
import { reactive, ref } from 'vue'
import { sixDigits } from '../areaCode'

/** An area as the platform lists it: each level fills in its own name. */
export interface AreaRecord {
  id: string
  areaCode: string
  province: string
  city: string
  county: string
  ProvinceCode?: number
  Province?: string
}

export const findAreas = (params: { level: number; name?: string }) =>
  read<AreaRecord[]>('/query/basics/areas/list', params)

const levels = [
  ['province_list', 'province'],
  ['city_list', 'city'],
  ['county_list', 'county'],
] as const
const isCountry = ({ ProvinceCode, Province }: AreaRecord) => Number(ProvinceCode) === 10 || Province === '中国'

/** All areas by their six digits, as the control kit's picker takes them. A level that fails stays empty. */
export function useAreaTree() {
  const tree = reactive<Record<(typeof levels)[number][0], Record<string, string>>>({
    province_list: {},
    city_list: {},
    county_list: {},
  })
  const loaded = ref(false)

  async function load() {
    $qiv.openLoading()
    await Promise.all(
      levels.map(async ([list, name], index) => {
        const answer = await findAreas({ level: index + 1 })
        if (!answer.success) return
        for (const area of answer.data ?? []) if (!isCountry(area)) tree[list][sixDigits(area.areaCode)] = area[name]
      }),
    )
    $qiv.clearLoading()
    loaded.value = true
  }
  void load()
  return { tree, loaded }
}
