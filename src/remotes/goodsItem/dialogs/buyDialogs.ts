import { toast } from '@/core/feedback'
import { getCurrentInstance, h, nextTick, render, type AppContext } from 'vue'
import type BuyDialogs from './BuyDialogs.vue'

type Dialogs = InstanceType<typeof BuyDialogs>

let context: AppContext | null = null
let host: Promise<Dialogs> | undefined

async function mount(): Promise<Dialogs> {
  const { default: component } = await import('./BuyDialogs.vue')
  const node = h(component)
  node.appContext = context
  render(node, document.createElement('div'))
  await nextTick()
  return node.component!.exposed as Dialogs
}

/**
 * The questions around a purchase. They are there once for the whole app, from their first use on, and not in every
 * goods card. Call it while a component is set up.
 */
export function useBuyDialogs() {
  context ??= getCurrentInstance()!.appContext
  return (): Promise<Dialogs> =>
    (host ??= mount().catch((problem) => {
      host = undefined
      toast('网络不稳定，请重试')
      throw problem
    }))
}
