import { reactive } from 'vue'
import { read } from './request'
import { sameStore } from './session'

/** How many messages the store hasn't read yet, for the badges of every message button. */
export const $msgUtils = reactive({
  unreadCount: 0,
  async fetchRemoteData() {
    const isHere = sameStore()
    const answer = await read<number>('/query/system/system-messages-person/customer-unread-message-count')
    if (answer.success && isHere()) $msgUtils.unreadCount = Number(answer.data) || 0
  },
})
