import { $destoryEvt, $subscribeEvt } from '@/core/events'
import { $qiv } from '@/core/qiv'
import { homeIsListening } from '@/shell/navigation'
import { useScreen } from '@/shell/screen'
import { $APP } from '@/shell/stack/pageStack'
import { isTouristBlocked } from '@/shell/touristGuard'
import { nextTick, onBeforeUnmount, onMounted, reactive, ref } from 'vue'
import { CART, HOME, tabs } from './tabs'

interface Hosted {
  init(refresh?: string): unknown
  resetData(): void
}

/**
 * Which tab of `Home` is shown. `hosted` gives the page of a tab that has been visited; `entered` hears of every visit.
 */
export function useHomeTabs(hosted: (tab: number) => Hosted | undefined, entered: (tab: number) => void) {
  const tabActive = ref(HOME)
  const slides = ref(true)
  /** Pages are built when they are first seen, and stay. */
  const loadedData = reactive(new Set([HOME]))
  $APP.homeIndex = HOME

  async function changePage(tab: number, animation?: unknown, refresh?: string) {
    if (!tabs[tab] || (tabs[tab].closedToTourists && isTouristBlocked('mycart'))) return
    // What the tab that is left still waits for isn't waited for here.
    $qiv.clearLoading()
    slides.value = animation === undefined || animation === null || !!animation
    tabActive.value = tab
    $APP.homeIndex = tab
    const isKnown = loadedData.has(tab)
    loadedData.add(tab)
    entered(tab)
    if (isKnown) hosted(CART)?.resetData()
    if (isKnown && !tabs[tab].alwaysFresh) return
    await nextTick()
    hosted(tab)?.init(refresh)
  }

  let subscription: string | undefined
  onMounted(() => {
    subscription = $subscribeEvt('homeChangeTab', ({ activeTab, animation }) => void changePage(activeTab, animation))
    homeIsListening(true)
  })
  onBeforeUnmount(() => $destoryEvt(subscription))

  useScreen({
    tabActive: () => tabActive.value,
    resetCart: () => hosted(CART)?.resetData(),
    beforeReshow: (closedName) => void changePage(tabActive.value, null, closedName),
  })

  return { tabActive, slides, loadedData, changePage }
}
