/**
 * Holds four numeric ids and a table of Chinese texts.
 */
export const [THING, FATE, WAY, HELP] = [30_092_650, 30_092_670, 30_092_690, 30_092_691];

export const texts: Record<number, string> = {
  30033743: '确定用如意骰掷出{0}点吗？',
  30033760: '莲池小铺',
  30033769: '经过莲蓬可以拾到莲子，攒够了就来领奖',
};
