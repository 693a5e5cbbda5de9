import { page } from '../paging.ts'
import { Refusal, serve, text } from '../services.ts'
import { inboxOf } from '../world/messages.ts'

serve({
  /** Without `history`: what the store hasn't collected yet. */
  'GET /query/system/system-messages-person/customer-message-page-list': ({ query, session }) => {
    if (!session!.storeId || session!.tourist) return []
    const inbox = inboxOf(session!.storeId)
    if (text(query.history) !== 'true') return inbox.waiting.splice(0)
    return page(
      inbox.all.filter(({ messagesType }) => !query.messagesType || messagesType === Number(query.messagesType)),
      query,
    )
  },
  'GET /query/system/system-messages-person/customer-unread-message-count': ({ session }) =>
    session!.storeId && !session!.tourist ? inboxOf(session!.storeId).all.filter(({ isRead }) => !isRead).length : 0,
  'POST /usecase/system/system-messages-person/read': ({ body, session }) => {
    const message = session!.storeId && inboxOf(session!.storeId).all.find(({ id }) => id === Number(body?.id))
    if (!message) throw new Refusal('消息不存在')
    message.isRead = true
    return true
  },
})
