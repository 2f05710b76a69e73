/**
 * Short labels for the lucky box event, by text id.
 */
export const texts: Record<number, string> = {
  30034122: '启匣',
  30034123: '换匣',
  30034131: '珠市',
  30034136: '寻符',
  30034139: '匣礼',
};
