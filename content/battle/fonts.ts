/** A bitmap font: digits in one colour and the words that are shown before them. */
export const font = (words: string, size: number, colors: [light: string, deep: string], rim: string) => ({
  characters: `0123456789+-×${words}`,
  size,
  colors,
  rim,
});

/**
 * Light and deep colour of each element's digits. The position makes the name of the font: the
 * third pair belongs to font_battle_wuxing_3_fnt, so a pair put in between would shift the colours
 * of the later ones. Size, rim and characters are the same for all five.
 */
const elements: [string, string][] = [
  ['#fff3c0', '#e2a52c'],
  ['#d5ffd0', '#4fae55'],
  ['#d8f1ff', '#3f8fd0'],
  ['#ffe0c8', '#e2562c'],
  ['#f1e2c4', '#a87a3c'],
];

/** Fonts of numbers, by name. */
export const fonts = {
  font_battle_pugong_fnt: font('宠魂', 46, ['#ffffff', '#f6d9b0'], '#5a1d14'),
  font_battle_baoji_fnt: font('暴击', 54, ['#fff6a8', '#f0791f'], '#7a1410'),
  font_battle_buffDamage_fnt: font('灼烧中毒流血反噬碎冰震伤吸收斩杀爆盾护', 34, ['#ffe7c2', '#e8703a'], '#4a1a14'),
  font_battle_huifu_fnt: font('恢复', 38, ['#f2ffdc', '#58b84a'], '#1f4f23'),
  font_ui_gongjizhe02_fnt: font('闪避', 42, ['#ffffff', '#9fd0f2'], '#27475e'),
  font_ui_energy_fnt: font('能量', 30, ['#fffbe0', '#e9b84c'], '#5a4318'),
  font_ui_angry_fnt: font('怒气', 30, ['#ffe6dc', '#d2503c'], '#54140f'),
  ...Object.fromEntries(
    elements.map((colors, i) => [`font_battle_wuxing_${i + 1}_fnt`, font('暴击元素分裂', 32, colors, '#3a2a1c')]),
  ),
};
