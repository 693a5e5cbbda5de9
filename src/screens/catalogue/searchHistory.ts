/*
 * Records searches on the platform and holds a reactive copy of the search history for display.
 * Clearing it announces the change on the bus and then loads the list afresh.
 */
import { $bus } from '@/core/bus'
import { confirm } from '@/core/feedback'
import { deleteAction, readAtOnce, writeAtOnce } from '@/core/request'
import { ref } from 'vue'

export interface SearchHistoryItem {
  id: string
  searchContent: string
}

/** The platform keeps what a store has looked for; nobody waits for it. */
export const recordSearch = (keyWord: string) => void writeAtOnce('/usecase/commodity/history/add-history', { keyWord })

export const historyChanged = () => $bus.$emit('updateSearchKeyword', true)

export function useSearchHistory() {
  const history = ref<SearchHistoryItem[]>([])

  async function loadHistory() {
    const answer = await readAtOnce<SearchHistoryItem[]>('/query/commodity/history/history-list')
    if (answer.success) history.value = answer.data ?? []
  }

  // Stops before any announcement if the buyer declines or the deletion fails. A reload that fails
  // leaves the old entries in place.
  async function clearHistory() {
    if (!(await confirm({ title: '删除', message: '确定清除搜索历史记录吗？' }))) return
    const answer = await deleteAction('/usecase/commodity/history/del-history?isClear=true')
    if (!answer?.success) return
    historyChanged()
    await loadHistory()
  }

  return { history, loadHistory, clearHistory }
}
