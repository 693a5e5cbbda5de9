import { toast } from '@/core/feedback'
import { read } from '@/core/request'
import { ref } from 'vue'

/** What a store's number or name is called, by its code at the platform. */
const subjects: Record<number, string> = {
  1: '第二类医疗器械经营备案凭证',
  2: '食品经营许可证',
  3: '医疗机构执业许可证',
  6: '药品经营许可证',
  7: '营业执照证号',
  10: '机构名称',
}
const NAME = 10

/** Warns as soon as another store turns out to have the same name or number. */
export function useDuplicates() {
  /** What is the same; empty: nothing to say. */
  const same = ref('')

  async function checkFlag({ codeType, value }: { codeType: number; value: string }) {
    if (!value) return
    if (codeType === NAME && value.length < 4) return toast('门店名称不能小于4位')
    const answer =
      codeType === NAME
        ? await read<unknown[]>('/query/person/customer/create-customer-check-name-v3', { customerName: value })
        : await read<unknown[]>('/query/person/customer/get-groupattr-values-v3', { codeType, value })
    if (answer.success && answer.data?.length) same.value = subjects[codeType]
  }
  return { same, checkFlag }
}
