import DOMPurify from 'dompurify'

const rules = { FORBID_TAGS: ['form', 'input', 'button', 'iframe', 'style'], ADD_ATTR: ['target'] }

/** The one way for a server's markup into a page: `v-html="sanitise(text)"`. Scripts, frames and forms stay outside. */
export function sanitise(markup?: string | null) {
  const text = markup ?? ''
  // Most of it is plain text, which is as good as it will be.
  return /[<&]/.test(text) ? DOMPurify.sanitize(text, rules) : text
}
