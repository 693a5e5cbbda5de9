/** Where a bucket is and the credentials that open it for a while, as the platform hands them out. */
export interface StorageConfig {
  endpoint: string
  bucket: string
  accessKeyId: string
  securityToken: string
  expiration: string
}

/** Puts files straight into the platform's object store. */
export function objectStore({ endpoint, bucket, accessKeyId, securityToken }: StorageConfig) {
  const address = (key: string) => `${endpoint}/${bucket}/${key.split('/').map(encodeURIComponent).join('/')}`
  const headers = { 'x-store-key': accessKeyId, 'x-store-token': securityToken }
  const ask = async (url: string, options: RequestInit) => {
    const response = await fetch(url, { ...options, headers: { ...headers, ...options.headers } })
    if (!response.ok) throw new Error(`object store: ${response.status}`)
  }
  return {
    async put(key: string, file: Blob) {
      await ask(address(key), { method: 'PUT', body: file, headers: { 'Content-Type': file.type } })
      return { url: address(key) }
    },
    /** Lets the store make a styled copy of one of its objects. */
    processedSave: (from: string, to: string, style: string) =>
      ask(`${address(to)}?${new URLSearchParams({ from, style })}`, { method: 'POST' }),
  }
}
