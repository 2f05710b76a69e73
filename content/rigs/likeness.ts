/*
 * Chooses a figure for any name, also for names without a drawing. `likeness` tries the exact name
 * first, then walks an ordered list of patterns, where an answer counts only if it exists in the
 * given table. Rules with several possible figures use the number from `numberOf`, so a name keeps
 * its figure as long as the lists it is chosen from stay the same.
 */
import { beasts, birds, floaters, outfits } from './looks';

/**
 * The number in a name, which gives neighbouring names different figures. For names without a number, a number calculated from the letters.
 */
function numberOf(name: string): number {
  // Only the last run of digits counts, because nothing but non-digits may follow it:
  // `sp_equip_30403_h` gives 30403.
  const digits = /(\d+)\D*$/.exec(name)?.[1];
  if (digits) return Number(digits);
  // The same letters give the same number in every run. The name `a` gives 7 * 31 + 97 = 314. The
  // remainder keeps the value small, so the arithmetic stays exact for long names.
  let value = 7;
  for (const char of name) value = (value * 31 + char.charCodeAt(0)) % 65521;
  return value;
}

/**
 * The remainder wraps large numbers round the list. The number must be whole and not negative: -1
 * would give undefined.
 */
const choose = (names: readonly string[], number: number): string => names[number % names.length];

const people = Object.keys(outfits);
/**
 * `nian`, `steed` and the third bird, `messenger`, are left out, so a number never picks them.
 * Eleven names remain.
 */
const animals = [
  ...Object.keys(beasts).filter((name) => name !== 'nian' && name !== 'steed'),
  ...Object.keys(birds).slice(0, 2),
];
const spirits = Object.keys(floaters);

/** The id of clothes consists of the set (even for men, odd for women) and the kind in the last two digits. */
const FIRST_SET = 304;
/**
 * Set 304 is the first outfit. Ten lengths of the list are added so that slightly lower sets do
 * not turn negative: with 30 outfits, set 303 gives 299 % 30 = 29, the last one.
 */
const outfitOf = (set: number): string => choose(people, (set - FIRST_SET + 10 * people.length) % people.length);

/**
 * Kinds that are not listed become `body` in `clothes`.
 */
const PIECES: Record<string, string> = { 1: 'weapon', 2: 'helmet', 9: 'legs' };

/** "sp_equip_30403_h" is the near arm of the hero's clothes. */
function clothes(name: string): string | undefined {
  if (/hand_/.test(name)) return 'torch';
  if (/shovel/.test(name)) return 'shovel';
  // The first group is greedy but must leave two digits: 30403 splits into set 304, an ignored 0
  // and kind 3. With layer `h` the answer is `hero_body_h`.
  const [, set, kind, layer = ''] = /^sp_equip_(\d+)\d(\d)(?:_(\w+))?/.exec(name) ?? [];
  // Undefined does not end the search; `likeness` goes on with the next rules.
  if (!set) return undefined;
  const outfit = outfitOf(Number(set));
  // A `show` name gets the whole person, except kind 1, which gets the hero's weapon for every
  // set.
  if (layer === 'show') return kind === '1' ? 'hero_weapon' : outfit;
  const piece = PIECES[kind] ?? 'body';
  return `${outfit}_${piece}${layer === 'h' || layer === 'b' ? `_${layer}` : ''}`;
}

type Rule = readonly [pattern: RegExp, answer: string | ((name: string, number: number) => string | undefined)];

/** Which figure replaces a name without a drawing. Special rules come before general ones. */
const rules: readonly Rule[] = [
  // Replaces all missing backs.
  [/^sp_equip_30113_b$/, 'hero_body_b'],
  [/^sp_equip_/, clothes],
  [/^sp_lian_/, (_name, number) => `${outfitOf(Math.floor(number / 10))}_face`],
  [/^sp_bone_action/, 'bones'],
  [/^sp_wuqi_eff/, 'slash'],
  [/^sp_wing_/, (_name, number) => choose(['butterfly', 'wings', 'flameWings'], number)],
  [/^sp_sword_/, (_name, number) => choose(['leaf', 'flyingSword', 'cloud', 'gourd'], number)],
  [/^sp_spirit_/, (_name, number) => `${choose(spirits, number)}_companion`],
  [/^sp_yaoling_|elf/, (_name, number) => `${choose(spirits, Math.floor(number / 100))}_elf`],
  [/xinshoulibao/, () => `${choose(spirits, 24006)}_companion`],
  [/boss|nianshou/i, 'nian'],
  [/baoxiang|baoxia|_bx|_box|chest/, 'box'],
  [/guanggaoniao|_niao/, 'messenger'],
  [
    /^sp_(pet|shouhun|bloodvessel|monster|mon|xiaolingshou)|lingshou|monster/,
    (_name, number) => choose(animals, number),
  ],
  [/hero|role|npc|people|_ren/, (_name, number) => choose(people, number)],

  [/dianji$/, 'tap'],
  [/yunwu|zezhao/, 'clouds'],
  [/zezhao/, 'curtain'],
  [/jingjie_dj_zi/, 'thunderCalls'],
  [/jingjie_dj$|lei(dian|ji)?$/, 'thunder'],
  [/tupo_cg$/, 'ascended'],
  [/gongxijinji/, 'promoted'],
  [/yihanzhibu/, 'stopped'],
  [/tianxiadiyi_guanjun/, 'champion'],
  [/shengli|_cg$|cheng_?gong/, 'victory'],
  [/shibai|_sb$/, 'defeat'],
  [/shengfuweifen/, 'draw'],
  [/weitongguan/, 'uncleared'],
  [/tiaozhanjieshu/, 'ended'],
  [/wancheng/, 'finished'],
  [/_kbg_(yellow|orange|red)$/, (name) => `${name.slice(name.lastIndexOf('_') + 1)}Frame`],
  [/yaoling_sg/, 'roundGlow'],
  [/kelingqu|djkg|txklg|_kbg|kuang/, 'frameGlow'],
  [/swordrain/, 'swordRain'],
  [/arrowrain/, 'arrowRain'],
  [/_hit_fire/, 'fireBurst'],
  [/_hit_ice/, 'iceBurst'],
  [/_hit_ink/, 'inkBurst'],
  [/_fly_fireball/, 'fireball'],
  [/_fly_ice/, 'iceball'],
  [/_fly_sunarrow/, 'sunArrow'],
  [/_fly_sword/, 'flyingBlade'],
  [/_fly_dragon/, 'dragon'],
  [/^sp_skill_(scroll|roar|bell|eye|rebirth|flowers)$/, (name) => name.slice('sp_skill_'.length)],
  [/aura_gold/, 'gather'],
  [/buff_burn|wendingbahuang_yw/, 'burning'],
  [/buff_poison/, 'poisoned'],
  [/buff_freeze/, 'frozen'],
  [/buff_156202/, 'ember'],
  [/_fly_arrow/, 'arrow'],
  [/_fly_leaf/, 'gust'],
  [/_fly_streak/, 'streak'],
  [/_fly_|feidan/, (_name, number) => choose(['missile', 'jadeMissile', 'redMissile'], number)],
  [/_ray_|shexian|jiguang/, 'ray'],
  [/footprint|jiaoyin/i, (_name, number) => choose(['footprint', 'jadeFootprint', 'blueFootprint'], number)],
  [/_yanwu_as?$/, 'dust'],
  [/yanwu|smoke/, 'smoke'],
  [/stun|xuanyun/, 'dizzy'],
  [/sleep/, 'sleep'],
  [/changshengjue|hudun|shield/, 'shield'],
  [/ruchang|chuchang/, 'beam'],
  [/_hf$|huixue|_fh$|fuhuo/, 'heal'],
  [/shouhun_xlyh/, 'blueAura'],
  [/shouhun_xlsgyh/, 'goldAura'],
  [/shenwen_dj_/, 'openLight'],
  [/_pkz$/, 'clash'],
  [/_hm_|_hong|_red/, 'redAura'],
  [/shenbing_buff_jin/, 'goldAura'],
  [/shenbing_buff_mu/, 'greenAura'],
  [/shenbing_buff_shui/, 'blueAura'],
  [/shenbing_buff_huo/, 'redAura'],
  [/shenbing_buff_tu/, 'earthAura'],
  [/buff|zbzt|_fl_/, 'aura'],
  [/shengji|levelup|_tp$|tupo|jinjie/, 'levelUp'],
  [/drop_light/, 'dropLight'],
  [/open_light/, 'openLight'],
  [/row_shine/, 'rowShine'],
  [/ui_zhuangbei/, 'slotShine'],
  [/_hit_crit/, 'crossCut'],
  [/_hit_ground/, 'quake'],
  [/_hit_(blade|arrow)/, 'cut'],
  [/_hit_jade/, 'jadeCut'],
  [/_hit_|baodian|_boom|baozha|dilie|zhadan/, 'hit'],
];

/** Returns the existing figure that replaces the given name. */
export function likeness(name: string, made: Readonly<Record<string, unknown>>): string {
  if (Object.hasOwn(made, name)) return name;
  for (const [pattern, answer] of rules) {
    if (!pattern.test(name)) continue;
    const found = typeof answer === 'string' ? answer : answer(name, numberOf(name));
    // An answer without a figure is skipped, so a later and more general rule can still help:
    // without `crossCut`, a `_hit_crit` name could reach `hit` through `_hit_`.
    if (found && Object.hasOwn(made, found)) return found;
  }
  return 'flash';
}
