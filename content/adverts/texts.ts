/**
 * Holds the message for when no advert can be watched.
 */
export const texts = {
  30032501: '暂时没有可看的广告，请稍后再试',
};
