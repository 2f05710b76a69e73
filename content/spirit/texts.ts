const NAME = 91_000_000;
const names = ['莲灵', '炎灵', '铃灵', '月灵', '潮灵', '叶灵'];

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    names.flatMap((name, i) => [
      [NAME + 24001 + i, name],
      [NAME + 1_024_001 + i, `与你结伴而行的${name}`],
    ]),
  ),
  [NAME + 60]: '灵露',
  [NAME + 61]: '灵晶',
  [NAME + 1_000_060]: '用来培养灵伴',
  [NAME + 1_000_061]: '用来提升灵伴的阶位',
  30084213: '灵伴',
  30035500: '{0}阶培养进度',
  30035501: '灵伴',
  30035502: '对方还没有灵伴',
};
