import type { Component } from 'vue'

/** A group of modules that loads as one, on first use. */
export interface Container {
  get(module: string): Promise<() => any>
}
type ContainerName =
  | 'activity_utils_remote'
  | 'cart_list_remote'
  | 'goods_item_remote'
  | 'seckill_activity_remote'
  | 'special_topic_remote'

const sources: Partial<Record<ContainerName, () => Promise<Container>>> = {}
const loading = new Map<ContainerName, Promise<Container>>()

export const provideContainers = (table: Partial<Record<ContainerName, () => Promise<Container>>>) =>
  void Object.assign(sources, table)

/** Loads a container once; one that failed is tried again by whoever needs it next. */
function remoteContainerLoader(name: ContainerName): Promise<Container> {
  const known = loading.get(name)
  if (known) return known
  const attempt = sources[name]?.() ?? Promise.reject(new Error(`no container ${name}`))
  attempt.catch(() => loading.delete(name))
  loading.set(name, attempt)
  return attempt
}

async function remoteModule<T>(container: ContainerName, module: string): Promise<T> {
  const factory = await (await remoteContainerLoader(container)).get(module)
  return factory()
}

/** A container's component, as the table of screens names it. */
export const fromContainer = (container: ContainerName, module: string) => () =>
  remoteModule<{ default: Component }>(container, module)

/** A container made of the app's own parts. */
export const containerOf = (modules: Record<string, () => Promise<unknown>>): Container => ({
  async get(module) {
    const loaded = await modules[module]?.()
    if (!loaded) throw new Error(`no module ${module}`)
    return () => loaded
  },
})
