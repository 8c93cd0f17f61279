/**
 * Whether a key belongs to a keyboard that still composes a word, and chooses among its suggestions. Safari tells of the
 * Enter that ends it only afterwards: then nothing but its code shows what it was for.
 */
export const isComposing = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229
