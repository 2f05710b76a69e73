import './tables';

const STAGE = 30010200;

/** Texts beside numbers in cells, bars and countdowns. */
export const texts: Record<number, string> = {
  30020093: '免费',
  30020135: '自动中',
  30020136: '自动',
  30020187: '已售罄',
  30020222: '扫荡{0}次',
  30020216: '阶',
  30020248: '分',
  30036178: '{0}级',
  ...Object.fromEntries(Array.from({ length: 40 }, (_, i) => [STAGE + i + 1, `${i + 1}阶`])),
};
