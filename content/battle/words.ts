/*
 * Turns short words into brush-lettered pictures. `word` does the drawing, and `battleWords` calls
 * it for fixed fight terms, attributes and skill names, including those of beasts, heroes, fish
 * and talents. Picture names are built from ids or keys in those lists, so changing an id there
 * renames its picture. `SKILLS` also supplies names to the skill tables, which keeps text and
 * picture the same.
 */
import { BRUSH, fade, type Picture, path, picture } from '../art/draw';
import { talentSkillList } from '../fate/skills';
import { fishSkills } from '../fishing/skills';
import { beasts } from '../orbs/bonds';
import { heroWords } from '../valhalla/skills';

/**
 * The order counts, since `word` unpacks by position: `light` and `deep` are the two ends of the
 * gradient in the letters, and `rim` is the outermost outline.
 */
export type Colors = readonly [light: string, deep: string, rim: string];

const fire: Colors = ['#fff3b8', '#f0701f', '#6a1710'];
const jade: Colors = ['#f2fff8', '#4fae9a', '#1d4a42'];
const gold: Colors = ['#fffbe0', '#f0b43c', '#6a3f10'];
const sky: Colors = ['#ffffff', '#7fb8e8', '#22415e'];
/**
 * Serves as the fifth entry of `ELEMENTS`, where heroes look up their colours with `element - 1`.
 * It is not among the exported `colors`.
 */
const earth: Colors = ['#fff6e2', '#b98a52', '#4a301a'];
const plum: Colors = ['#fff0ff', '#b07fd8', '#43245e'];

export const colors = { fire, jade, gold, sky, plum };

/** A word in brush lettering. */
export function word(name: string, text: string, [light, deep, rim]: Colors, size = 56): Picture {
  const face = fade(light, deep);
  // The width grows with the number of characters plus a fixed 34 for the margins. Two characters
  // at size 56 give 114.24 + 34, rounded up to 149; the height is 78.4, rounded up to 79.
  const width = Math.ceil(size * text.length * 1.02 + 34);
  const height = Math.ceil(size * 1.4);
  // Shared by the three layers below, so that they lie exactly on top of each other. `text-anchor`
  // centres the word at half the width, and `y` is the baseline, not the top.
  const common = `x="${width / 2}" y="${size * 1.08}" text-anchor="middle" font-family="${BRUSH}" font-size="${size * 1.08}"`;
  // Painted from back to front: rim, ivory, gradient. Half of a stroke lies outside the letter, so
  // at size 56 the rim reaches 6.72 out and the ivory 2.52, leaving 4.2 of the rim visible.
  // Another order would hide the thinner outlines.
  return picture(name, width, height, [
    face.def,
    `<text ${common} fill="${rim}" stroke="${rim}" stroke-width="${size * 0.24}" stroke-linejoin="round">${text}</text>`,
    `<text ${common} fill="#fffaf0" stroke="#fffaf0" stroke-width="${size * 0.09}" stroke-linejoin="round">${text}</text>`,
    `<text ${common} fill="${face.paint}">${text}</text>`,
  ]);
}

/** Skill → its name. */
export const SKILLS: Record<number, [text: string, colors: Colors]> = {
  2002: ['烈焰咆哮', fire],
  2003: ['碎地冲撞', gold],
  2004: ['引雷', plum],
  2005: ['寒冰吐息', sky],
  5011: ['流云剑', jade],
  5012: ['断水', sky],
  5013: ['万剑归宗', gold],
  5014: ['人剑合一', gold],
  5021: ['清风拂面', jade],
  5022: ['墨龙', plum],
  5023: ['山河图', jade],
  5024: ['妙笔生花', jade],
  5031: ['连珠箭', jade],
  5032: ['逐日', fire],
  5033: ['箭雨', sky],
  5034: ['鹰眼', gold],
  5041: ['金钟', gold],
  5042: ['降龙', fire],
  5043: ['狮吼', gold],
  5044: ['浴火', fire],
};

/** A brush stroke, the background of skill names. */
const stroke = picture('ui_zd_bm_jinengmingBG', 300, 84, [
  path(
    'M6 44 C40 14 120 8 190 14 C240 18 276 26 296 34 C270 36 284 44 262 48 C276 54 238 66 196 68 C110 76 30 72 6 44 Z',
    {
      fill: '#1d1a22',
      opacity: 0.62,
    },
  ),
  path('M250 30 L294 28 M236 56 L282 60 M222 20 L268 18', { stroke: '#1d1a22', strokeWidth: 4, opacity: 0.5 }),
]);

/** Attributes, as used in the names of artifacts. */
const ATTRIBUTES: Record<string, string> = {
  sudu: '速度',
  xixue: '吸血',
  shanbi: '闪避',
  baoji: '暴击',
  jiyun: '击晕',
  xixuekangxing: '抗吸血',
  fanjikangxing: '抗反击',
  lianjikangxing: '抗连击',
  shanbikangxing: '抗闪避',
  baojikangxing: '抗暴击',
  jiyunkangxing: '抗击晕',
  pvezengshang: '对妖增伤',
  pvejianshang: '对妖减伤',
  pvpzengshang: '对人增伤',
  pvpjianshang: '对人减伤',
};

/** The colours of the elements. */
const ELEMENTS: Colors[] = [gold, jade, sky, fire, earth];

/** Words that appear above fighters. */
export const battleWords: Picture[] = [
  stroke,
  word('shiwan6_txt_kszd', '开始战斗', fire, 110),
  word('battle_txt_fanji', '反击', sky),
  word('battle_txt_lianji', '连击', fire),
  word('battle_txt_fuhuo', '复活', jade),
  word('battle_txt_burn', '灼烧', fire, 44),
  word('battle_txt_stun', '晕眩', gold, 44),
  word('battle_txt_poison', '中毒', jade, 44),
  word('battle_txt_freeze', '冰冻', sky, 44),
  word('battle_txt_attack', '攻击提升', fire, 38),
  word('battle_txt_eye', '暴击提升', gold, 38),
  ...Object.entries(ATTRIBUTES).map(([name, text]) => word(`battle_txt_${name}`, text, jade, 44)),
  ...Object.entries(SKILLS).map(([id, [text, colors]]) => word(`battle_skill_${id}`, text, colors, 62)),
  ...beasts.map(({ type, name }) => word(`battle_skill_orb_${type}`, name, gold, 62)),
  ...heroWords.map(({ icon, name, element }) => word(`battle_${icon}`, name, ELEMENTS[element - 1], 62)),
  ...fishSkills.map(({ id, name }) => word(`battle_skill_${id}`, name, sky, 62)),
  ...talentSkillList.map(({ id, name }) => word(`battle_skill_${id}`, name, id > 5720 ? gold : sky, 62)),
];
