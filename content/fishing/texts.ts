/** What windows and figures of the fishing say. */
export const texts: Record<number, string> = {
  30035815: '斤',
  30035835: '自动垂钓已停止',
  30035852: '垂钓卡已到期',
  30035940: '已锁定，不会被替换',
  30035941: '已解锁',
};
