import DOMPurify from 'dompurify'

/** The one way for a server's markup into a page: `v-html="sanitise(text)"`. Scripts, frames and forms stay outside. */
export const sanitise = (markup?: string) => DOMPurify.sanitize(markup ?? '', { FORBID_TAGS: ['form', 'input', 'button', 'iframe', 'style'], ADD_ATTR: ['target'] })
