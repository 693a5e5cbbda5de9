import { openPopups } from '@/shell/popups'
import { useScreen } from '@/shell/screen'
import { computed, onScopeDispose, watch, type Ref } from 'vue'

/**
 * For every pop-up that a screen shows: gives the flag to bind in place of its own. While it is open, the app can
 * close it; while another screen covers its own, it waits there.
 */
export function usePopup(open: Ref<boolean>) {
  const { isTop } = useScreen()
  const close = () => { open.value = false }
  watch(open, (isOpen) => isOpen ? openPopups.add(close) : openPopups.remove(close), { immediate: true })
  onScopeDispose(() => openPopups.remove(close))
  return computed({
    get: () => open.value && isTop(),
    set: (isOpen) => { open.value = isOpen },
  })
}
