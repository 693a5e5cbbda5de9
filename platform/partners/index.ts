/** Small pages in place of the partners' own. */
export function partnerPage(url: URL): { type: string; body: string } | undefined {
  if (!url.pathname.startsWith('/partner/')) return undefined
  return { type: 'text/html; charset=utf-8', body: `<!doctype html><meta charset="utf-8"><title>${'合作方页面'}</title>` }
}
