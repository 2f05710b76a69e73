/**
 * Maps numeric ids to Chinese label fragments about levels.
 */
export const texts: Record<number, string> = {
  30030133: '级解锁',
  30030136: '等级：',
};
