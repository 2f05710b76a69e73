import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Attr, BuffEffectKind, BuffStateKind } from '../record/types';

/** A kind of number: its font, and the text before its value. */
export interface NumberKind {
  font: string;
  /** A text id, or a function that returns the text. */
  word?: number | (() => string);
  background?: string;
  spacing?: number;
}

const blow = { font: 'font_battle_pugong_fnt', spacing: -2 };
const harm = { font: 'font_battle_buffDamage_fnt', spacing: -2 };
const gain = { font: 'font_battle_huifu_fnt', spacing: -2, word: 10112 };
const splinter = (element: number): NumberKind => ({ font: `font_battle_wuxing_${element}_fnt`, word: 30035113 }); // 分裂

export const numberKinds = {
  NORMAL: blow,
  PetSoul: { ...blow, word: 30060861 }, // 宠魂
  CRIT: { font: 'font_battle_baoji_fnt', word: 10105, spacing: -2 },
  BURN: { ...harm, word: 10107 },
  Poison: { ...harm, word: 10108 },
  Bleed: { ...harm, word: 10109 },
  Backlash: { ...harm, word: 30036754 }, // 反噬
  TrashIce: { ...harm, word: 10110 },
  FanZhen: { ...harm, word: 30036731 }, // 反震
  FanShang: { ...harm, word: 30036732 }, // 反伤
  XiShou: { ...harm, word: 30036756 }, // 吸收
  ZhanSha: { ...harm, word: 30036757 }, // 斩杀
  ExplodeShield: { ...harm, word: 30036748 }, // 爆盾
  REVIVE: gain,
  HUIXUE: gain,
  SHIELD: { font: harm.font, word: 30095059 }, // 护盾
  EnergyDamage: { font: blow.font },
  EnergyDamage1: splinter(1),
  EnergyDamage2: splinter(2),
  EnergyDamage3: splinter(3),
  EnergyDamage4: splinter(4),
  EnergyDamage5: splinter(5),
  EVADE: { font: 'font_ui_gongjizhe02_fnt', word: () => say('闪避') },
  ENERGY: { font: 'font_ui_energy_fnt', word: () => say('能量') },
  FURY: { font: 'font_ui_angry_fnt', word: () => say('怒气') },
} satisfies Record<string, NumberKind>;

export type NumberName = keyof typeof numberKinds;

export const kindOfNumber = (name: NumberName): NumberKind => numberKinds[name];

export const signed = (value: number): string => (value > 0 ? `+${value}` : String(value));

/** Returns the text of a number in its bitmap font. Without a value, returns only the word. */
export function textOf(name: NumberName, value?: number): string {
  const { word } = kindOfNumber(name);
  const before = typeof word === 'number' ? text(word) : (word?.() ?? '');
  return value === undefined ? before : before + signed(value);
}

const STATES: Partial<Record<BuffStateKind, NumberName>> = {
  [BuffStateKind.Burn]: 'BURN',
  [BuffStateKind.Poison]: 'Poison',
  [BuffStateKind.Bleed]: 'Bleed',
  [BuffStateKind.Backlash]: 'Backlash',
  [BuffStateKind.XiShou]: 'XiShou',
};
const EFFECTS: Partial<Record<BuffEffectKind, NumberName>> = {
  [BuffEffectKind.TrashIce]: 'TrashIce',
  [BuffEffectKind.ExplodeShield]: 'ExplodeShield',
  [BuffEffectKind.FanZhen]: 'FanZhen',
  [BuffEffectKind.FanShang]: 'FanShang',
  [BuffEffectKind.ZhanSha]: 'ZhanSha',
};

/** Returns the text for the health change by a buff. */
export function buffNumber(value: number, [kind, detail]: readonly number[] = []): NumberName {
  const plain = value < 0 ? 'NORMAL' : 'HUIXUE';
  if (kind === BuffEffectKind.PetSoul) return value < 0 ? 'PetSoul' : 'HUIXUE';
  if (kind === BuffEffectKind.State) return STATES[detail as BuffStateKind] ?? plain;
  return EFFECTS[kind as BuffEffectKind] ?? plain;
}

/** Returns the kind of number for the additional damage of a hit, by its attribute. */
export const splinterNumber = (attribute: number): NumberName =>
  attribute > Attr.EnergyDamage && attribute <= Attr.EnergyDamage5
    ? (`EnergyDamage${attribute - Attr.EnergyDamage}` as NumberName)
    : attribute === Attr.EnergyDamage
      ? 'EnergyDamage'
      : 'NORMAL';
