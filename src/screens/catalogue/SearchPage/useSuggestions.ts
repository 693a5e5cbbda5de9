/*
 * Loads suggestions for a search word page by page, ten at a time, continuing from the offset that
 * the paged list hands in.
 */
import { readAtOnce } from '@/core/request'
import { usePagedList } from '@/core/usePagedList'

export interface SearchSuggestion {
  id: string
  value: string
}
export const GOODS = 0
export const MAKERS = 1
export type SearchType = typeof GOODS | typeof MAKERS

/** Names of goods, or of makers, that begin where a buyer's word leads. */
export const useSuggestions = (searchType: SearchType, keywords: () => string) =>
  usePagedList<SearchSuggestion>(async ({ offset }) => {
    // The word is read anew for each request, since `keywords` is a function.
    const answer = await readAtOnce<{ datas: SearchSuggestion[]; offset: number; hasNext: boolean }>(
      '/query/commodity/tabulation/lazy-loading/associational-word',
      { keywords: keywords(), searchType, offset, size: 10 },
    )
    // The list expects `items` where the service says `datas`; a failed request gives undefined.
    return answer.success ? { ...answer.data, items: answer.data.datas } : undefined
  })

export type Suggestions = ReturnType<typeof useSuggestions>
