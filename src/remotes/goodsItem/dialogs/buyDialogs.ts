import { toast } from '@/core/feedback'
import { getCurrentInstance, h, nextTick, render, type AppContext } from 'vue'
import { begin } from '@/shell/screen'
import type BuyDialogs from './BuyDialogs.vue'

type Dialogs = InstanceType<typeof BuyDialogs>

let context: AppContext | null = null
let host: Promise<Dialogs | undefined> | undefined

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
 * goods card. Call it while a component is set up. What it gives fetches them: nothing for a buyer who has left meanwhile.
 */
export function useBuyDialogs() {
  context ??= getCurrentInstance()!.appContext
  return async (isWanted = begin()): Promise<Dialogs | undefined> => {
    host ??= mount().catch((problem) => {
      console.warn(problem)
      host = undefined
      toast('网络不稳定，请重试')
      return undefined
    })
    const dialogs = await host
    return isWanted() ? dialogs : undefined
  }
}
