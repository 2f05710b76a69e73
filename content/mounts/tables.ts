/*
 * Builds the configuration tables for mounts, keyed by id, quality, level or star. Items, looks,
 * sets and skills are copied from the lists of mounts and skills, while costs and attributes come
 * from formulas over the quality step and the level. Two small helpers, byQuality and numbered,
 * make the nested records, so most growth tables are one formula inside them.
 */
import { Item, type Named, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { bonds, kinds, QUALITIES } from './kinds';
import { mountSkills, stagesOf } from './skills';

export const [NAME, TEXT, SKILL_NAME, SKILL_TEXT] = [91_000_000, 92_000_000, 96_300_000, 96_400_000];
export const RULES = 96_500_100;
const MOUNT = 5;
export const [STONE, TOKEN] = [20, 21];
export const OPENS = 13;
/**
 * Every mount skill shares this effect; what differs between the skills is the rule kept in
 * skills.ts.
 */
const EFFECT = 2103;

/** Items for mounts. */
export const things = [
  { id: STONE, name: '驭风石', says: '石中藏着一缕长风，用于提升坐骑等级', icon: 'item_wind_stone', quality: 4 },
  { id: TOKEN, name: '寻仙令', says: '召唤坐骑，或另寻一批坐骑时使用', icon: 'item_mount_token', quality: 5 },
];

/**
 * Rounds to a whole number but never below 1, so a small cost or attribute cannot round down to
 * nothing.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));
/**
 * Passes both the quality, 3 to 7, and its step, 0 to 4. Formulas that start from a base value use
 * the step, so the lowest quality gets the base unchanged.
 */
const byQuality = <Row>(make: (quality: number, step: number) => Row): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality, i) => [quality, make(quality, i)]));
/**
 * Both ends are included: numbered(0, 40, make) gives 41 rows, with keys 0 to 40.
 */
const numbered = <Row>(from: number, to: number, make: (number: number) => Row): Record<number, Row> =>
  Object.fromEntries(Array.from({ length: to - from + 1 }, (_, i) => [from + i, make(from + i)]));

/** 11 to 13 raise life, attack and defence; 101 to 106 are chances in fights. All are ten-thousandths. */
const [LIFE, ATTACK, GUARD] = [11, 12, 13];
/**
 * Each passive grows by quality and level as quality * 8 + quality * level * 4. Quality 3 at level
 * 1 gives 24 + 12 = 36, or 0.36%, and quality 7 at level 10 gives 56 + 280 = 336, or 3.36%.
 */
const PASSIVES = [101, 102, 103, 104, 105, 106];
const [HIGHEST_STAR, HIGHEST_PASSIVE] = [40, 10];

const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => ({
  id,
  name: words(name),
  desc: words(says),
  icon,
  quality,
  type,
  ifShow,
});

/**
 * Some rows depend on position. Sets are numbered from 1 in the order of bonds, so a new set
 * belongs at the end if the old numbers are to stay. The prices in callConsume pair up with
 * QUALITIES, from 1 token for quality 3 to 50 for quality 7. The callRates add up to 10000, so
 * raising one means lowering another. The wish list takes the mounts of quality 6 and 7. A skill's
 * action is its id times ten, such as 670110 for 67011.
 */
export const tables = {
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => [thing.id, item(thing, thing.icon, 1, 1)]),
    ...kinds.map((kind) => [kind.id, item(kind, `mount_${kind.id}`, MOUNT, 0)]),
  ]),
  AppearanceConfig: Object.fromEntries(
    kinds.map(({ id }) => [id, { picture: '', appearance: `sp_sword_${id}`, ifActive: 1 }]),
  ),
  SwordConfig: Object.fromEntries(
    kinds.map(({ id, quality, look, name }) => [
      id,
      { id, quality, name: words(name), appearId: id, ...stagesOf(look, quality) },
    ]),
  ),
  SwordLevelConfig: byQuality((_quality, step) =>
    numbered(1, 30 + 10 * step, (level) => {
      // The highest level is 30 at step 0 and 70 at step 4. Level 1 at step 0 has a strength of
      // 66, which gives 66 life, 53 attack and 40 defence, and costs 3.9 stones, rounded to 4.
      const strength = (1 + step * 0.6) * (60 + level * 6);
      return {
        consumes: { id: STONE, count: whole((3 + level * 0.9) * (1 + step * 0.3)) },
        attrs: { [LIFE]: whole(strength), [ATTACK]: whole(strength * 0.8), [GUARD]: whole(strength * 0.6) },
      };
    }),
  ),
  SwordStarLevelConfig: byQuality((_quality, step) =>
    numbered(0, HIGHEST_STAR, (star) => {
      // Star 0 has a row with no attributes, so a lookup for a mount without stars still finds
      // one. At star 40 the strength is 480 for step 0 and 1440 for step 4.
      const strength = star * (12 + step * 6);
      return { attrs: star ? { [LIFE]: strength, [ATTACK]: strength } : {} };
    }),
  ),
  SwordPassiveSkillConfig: Object.fromEntries(
    PASSIVES.map((id) => [
      id,
      byQuality((quality) =>
        numbered(1, HIGHEST_PASSIVE, (level) => ({ attrs: { [id]: quality * 8 + quality * level * 4 } })),
      ),
    ]),
  ),
  SwordBondConfig: Object.fromEntries(
    bonds.map(({ name, kinds, attrs }, i) => [i + 1, { name: words(name), addAttrs: attrs, bonds: kinds }]),
  ),
  SwordBaseConfig: {
    gridInitialCount: 8,
    gridCountMax: 24,
    gridBuy: [50, 80, 120, 160, 200, 300],
    resetReturnRate: 90,
    swallowReturnRate: 80,
    resetReturnConsume: byQuality((_quality, step) => ({ id: Item.Jade, count: 10 + 10 * step })),
    swallowReturn: { 3: 10, 4: 25, 5: 60, 6: 200, 7: 600 },
    callConsume: Object.fromEntries([1, 2, 5, 15, 50].map((count, i) => [QUALITIES[i], { id: TOKEN, count }])),
    callRefreshConsume: { id: TOKEN, count: 1 },
    callRefreshFreeCount: 3,
    callWishCount: 60,
    callWishList: kinds.flatMap(({ id, quality }) => (quality > 5 ? [id] : [])),
    callRates: { 3: 5000, 4: 3000, 5: 1500, 6: 420, 7: 80 },
    passiveSkillUseCount: 1,
  },
  SkillConfig: Object.fromEntries(
    mountSkills.map(({ id, icon, name, says }) => [
      id,
      {
        id,
        skillName: words(name),
        desc: words(says),
        icon,
        effectId: EFFECT,
        actions: [id * 10],
        tagIcons: [],
      },
    ]),
  ),
  AdvertisementConfig: { 6: { count: 3 } },
  SystemConfig: {
    202: {
      id: 202,
      name: words('坐骑'),
      does: words('有了坐骑同行，属性更上一层。'),
      icon: 'main_icon_fj',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'race', TOKEN, 10),
    },
  },
};
