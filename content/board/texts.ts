export const [THING, HOUSE, FATE, WAY, HELP] = [30_092_650, 30_092_660, 30_092_670, 30_092_690, 30_092_691];

/** Names and what is said of them, one after the other. */
const things = [
  ['玉骰', '在莲池掷一次骰子所需，每小时恢复1枚，最多12枚'],
  ['如意骰', '想走几步，就掷几点。剩余的可留到下次莲池寻宝'],
  ['莲子', '经过莲蓬时拾得，攒够了有礼可领'],
  ['涟漪足迹', '踏水而行，步步生莲'],
];
const houses = [
  '签亭：停在这里，可以抽一支签',
  '渔家：停在这里，渔翁会分你一份收获',
  '茶舟：停在这里喝碗热茶，再添1枚玉骰',
];
const fates = [
  ['锦鲤', '下次停下时，收获翻倍'],
  ['并蒂莲', '下次掷骰时，再添一枚骰子'],
  ['白鹤', '白鹤送你回到渡口，还衔来1枚玉骰'],
  ['逆流', '下次掷骰时，往回走'],
  ['骤雨', '雨打莲池，最多3处降1级'],
  ['莲开', '莲花盛放，最多3处升1级'],
  ['满船', '下次前进时，一路上的莲子翻倍'],
  ['旋风', '下次前进时拾不到莲子，但停下时的收获是3倍'],
];

const pairs = (first: number, lines: readonly string[][]): [number, string][] =>
  lines.flatMap(([name, about], i): [number, string][] => [
    [first + 2 * i, name],
    [first + 2 * i + 1, about],
  ]);

export const texts: Record<number, string> = {
  ...Object.fromEntries([...pairs(THING, things), ...pairs(FATE, fates)]),
  ...Object.fromEntries(houses.map((line, i) => [HOUSE + i, line])),
  30033743: '确定用如意骰掷出{0}点吗？',
  30033760: '莲池小铺',
  30033769: '经过莲蓬可以拾到莲子，攒够了就来领奖',
};
