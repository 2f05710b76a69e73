/**
 * Holds one text by its number, the label for something already claimed.
 */
export const texts = {
  30020048: '已领取',
};
