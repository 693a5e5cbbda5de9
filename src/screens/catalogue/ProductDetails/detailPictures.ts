/** The addresses of all pictures in a markup, in their order. */
export const picturesIn = (markup: string): string[] =>
  [...new DOMParser().parseFromString(markup, 'text/html').images]
    .map((picture) => picture.getAttribute('src') ?? '')
    .filter(Boolean)
