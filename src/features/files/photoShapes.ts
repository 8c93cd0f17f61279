/** The shape of a card for a picture, both as width by height. */
export const cardRatio = (ratio: number): number =>
  ratio < 0.75 || ratio > 1.33 ? 1 : ratio <= 1 ? 0.75 : 4 / 3
