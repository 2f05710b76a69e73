/** Orders, hand-book, ship's logs and the scenes. */
export const bookTexts: Record<number, string> = {
  30035820: '鱼鉴',
};
