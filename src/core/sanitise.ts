import DOMPurify from 'dompurify'

const rules = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['form', 'input', 'button', 'select', 'textarea', 'iframe', 'style', 'dialog', 'map', 'marquee'],
  /** The app knows its own parts by these. */
  FORBID_ATTR: ['class', 'id', 'name', 'popover', 'usemap'],
}

/** What a text may look like. Whatever else a style says could lay a part over the app. */
const look =
  /^(color|background|border|font|line-height|letter-spacing|white-space|word-|overflow-wrap|vertical-align|list-style|text-(align|decoration|indent|transform)|padding|margin|width|height|m(ax|in)-(width|height)|display|float|clear|object-fit)/
/** Less than nothing would pull a part over its neighbours. */
const plainLength = /^(auto|[\d.]+[a-z%]*)$/
const mayPull = /^(margin|text-indent)/

DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  const { style } = element as HTMLElement
  if (!style?.length) return
  for (const name of Array.from(style))
    if (!look.test(name) || (mayPull.test(name) && !plainLength.test(style.getPropertyValue(name))))
      style.removeProperty(name)
})

/**
 * The one way for a server's markup into a page: `v-html="sanitise(text)"`. Formatted text, pictures and links stay;
 * `shell/markupLinks` opens these.
 */
export function sanitise(markup?: string | null) {
  const text = markup ?? ''
  // Most of it is plain text, which is as good as it will be.
  return /[<&]/.test(text) ? DOMPurify.sanitize(text, rules) : text
}
