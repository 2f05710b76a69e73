/*
 * Builds the configuration tables of the elves from the short lists in kinds.ts and skills.ts.
 * Each elf yields an item, a piece, its main entry, its star rows and its weapon rows, with the
 * quality choosing the factors and amounts. The summoning rates are worked out from the pool
 * levels and the guaranteed summon. Names pass through words, while texts.ts takes the items and
 * the bases of the text ids from here, so both have to stay in step.
 */
import { Item, type Named, numbered, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { exchangeWays, waysHere } from './exchange';
import { help } from './help';
import { type Kind, kinds, pieceOf, RACES } from './kinds';
import { elfSkills, skillsOf, tagsOf } from './skills';

/**
 * Added to an item or skill id to get its text id. The highest skill id is 76_762, so skill names
 * end at 96_076_762, below the first skill text.
 */
export const [NAME, TEXT, SKILL_NAME, SKILL_TEXT] = [91_000_000, 92_000_000, 96_000_000, 96_100_000];
/**
 * Help texts take two ids each, a name and then its text. Race names take the first five ids from
 * RACE_NAME, and role names follow.
 */
export const [RULES, RACE_NAME] = [96_222_000, 300_940_501];
const ELF = 29;
const OPENS = 19;

/** By quality. */
const QUALITIES = [4, 6, 7] as const;
type Quality = (typeof QUALITIES)[number];
/**
 * The seals that can replace pieces of any elf of the same quality. Pieces start at 157_101, so
 * the ids don't clash.
 */
export const GENERAL: Record<Quality, number> = { 4: 157_004, 6: 157_006, 7: 157_007 };
/** The number of fragments for a duplicate elf, and the dust for a spare fragment. */
const PIECES: Record<Quality, number> = { 4: 10, 6: 15, 7: 20 };
const WORTH: Record<Quality, number> = { 4: 1, 6: 5, 7: 20 };
/**
 * Scales the attributes from both stars and weapons.
 */
const FORCE: Record<Quality, number> = { 4: 1, 6: 1.8, 7: 2.8 };

/** Items for elves. */
export const things = [
  { id: Item.ElfBell, name: '唤灵铃', says: '轻轻一摇，附近的妖灵就会循声而来', icon: 'item_elf_bell', quality: 5 },
  { id: Item.ElfDust, name: '灵尘', says: '多余的妖灵碎片化成的微光，可用于兑换', icon: 'item_elf_dust', quality: 5 },
  { id: Item.ElfCore, name: '灵器之魄', says: '用于提升妖灵的专属灵器', icon: 'item_elf_core', quality: 5 },
  { id: GENERAL[4], name: '史诗灵印', says: '可代替任意史诗妖灵的碎片', icon: 'item_elf_seal_4', quality: 4 },
  { id: GENERAL[6], name: '神话灵印', says: '可代替任意神话妖灵的碎片', icon: 'item_elf_seal_6', quality: 6 },
  { id: GENERAL[7], name: '至尊灵印', says: '可代替任意至尊妖灵的碎片', icon: 'item_elf_seal_7', quality: 7 },
];

/**
 * Returns an empty object when there is no way, so that spreading it leaves out the key instead of
 * adding an empty list.
 */
function waysTo(id: number): { itemWay?: number[] } {
  const itemWay = waysHere(id);
  return itemWay.length ? { itemWay } : {};
}

const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => ({
  id,
  name: words(name),
  desc: words(says),
  icon,
  quality,
  type,
  ifShow,
  ...waysTo(id),
});

/**
 * Rounds to a whole number and keeps small results from becoming 0.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));
/**
 * The cast checks nothing: a quality outside QUALITIES would find no factor and turn the
 * attributes into NaN.
 */
const qualityOf = ({ quality }: Kind) => quality as Quality;

// ---- stars

const [TOP_STAR, TIER, AWAKES] = [25, 5, 10];
/** The cost of a star, by the number of completed rows of stars. */
const STAR_COSTS = [4, 6, 10, 14, 20];

/**
 * One row for each star from 1 to 25, with the total attributes at that star and the pieces needed
 * to leave it. Star 4 costs 4 pieces, star 5 already 6.
 */
function starRows(kind: Kind) {
  return Object.fromEntries(
    Array.from({ length: TOP_STAR }, (_, i) => {
      const star = i + 1;
      // Grows evenly from 1 at the first star, with a jump of a fifth on awakening. For quality 7,
      // star 9 gives 2.8 * 4.2 = 11.76 and star 10 gives 2.8 * 4.6 * 1.2 = 15.456, so attribute 1
      // goes from 1058 to 1391.
      const strength = FORCE[qualityOf(kind)] * (0.6 + star * 0.4) * (star >= AWAKES ? 1.2 : 1);
      const attrs = {
        1: whole(90 * strength),
        2: whole(9 * strength),
        3: whole(4 * strength),
        4: whole(1.5 * strength),
      };
      // The top star has no next one and so no cost; its index, 25 / 5 = 5, would also lie past
      // the end of STAR_COSTS.
      const consumes = star < TOP_STAR ? [{ id: pieceOf(kind.id), count: STAR_COSTS[Math.floor(star / TIER)] }] : [];
      return [star, { star, attrs, consumes }];
    }),
  );
}

// ---- weapons

/** The attributes raised by the parts of a weapon, in order. */
const PLACES: { attribute?: number; most: number }[] = [
  { attribute: 1, most: 10 },
  { attribute: 2, most: 10 },
  { most: 2 },
  { attribute: 3, most: 10 },
  { most: 3 },
];
const PER_LEVEL: Record<number, number> = { 1: 60, 2: 6, 3: 3 };

/**
 * The two parts without an attribute raise the awakened skill by 2 + 3 = 5 levels, which takes it
 * from the first to the last of the six levels in skillsOf.
 */
function weaponRows(kind: Kind) {
  const force = FORCE[qualityOf(kind)];
  return Object.fromEntries(
    PLACES.map(({ attribute, most }, i) => {
      const insert = i + 1;
      const price = 2 + 2 * i;
      // Attribute parts cost gold and cores, skill parts cores and the elf's own pieces. The third
      // part has a price of 6 and so takes 18 cores and 15 pieces.
      const row = attribute
        ? {
            type: 1,
            attrs: { [attribute]: whole(PER_LEVEL[attribute] * force * (1 + i * 0.25)) },
            icon: `elf_weapon_${attribute}`,
            iconBlack: `elf_weapon_${attribute}_dark`,
            consumes: [
              { id: Item.Gold, count: 2000 * insert },
              { id: Item.ElfCore, count: price },
            ],
          }
        : {
            type: 2,
            skillGroupId: 100,
            icon: `elf_awake_${kind.race}`,
            iconBlack: `elf_awake_${kind.race}`,
            consumes: [
              { id: Item.ElfCore, count: price * 3 },
              { id: pieceOf(kind.id), count: 5 * insert },
            ],
          };
      return [insert, { insert, attrLevel: most, ...row }];
    }),
  );
}

// ---- summoning

/** The maximum number of summons without the highest quality. */
const PASSES = 59;
/** By level of the pool: the summons needed for the next level, and the probabilities of the two better qualities. */
const POOL: [exp: number, epic: number, best: number][] = [
  [30, 800, 120],
  [80, 900, 140],
  [150, 1000, 160],
  [300, 1100, 180],
  [0, 1200, 200],
];
/**
 * Rates are parts of 10,000, so 120 means 1.2%.
 */
const RATES = 10_000;

/**
 * The commonest quality gets what the other two leave, so the single rates add up to 10,000: 9080,
 * 800 and 120 at level 1.
 */
const callRow = ([exp, epic, best]: (typeof POOL)[number], i: number) => {
  const single: Record<Quality, number> = { 4: RATES - epic - best, 6: epic, 7: best };
  // The average number of summons for one of the best quality, including the guaranteed ones.
  const chance = best / RATES;
  // With a guaranteed hit on summon 60, the average wait is (1 - (1 - chance) ** 60) / chance. At
  // level 1 that is about 42.9 summons, which lifts the rate from 120 to 233.
  const often = chance / (1 - (1 - chance) ** (PASSES + 1));
  // Shrinks the other two qualities by the same factor to make room for the guaranteed ones. At
  // level 1 they become 8976 and 791, which with 233 make 10,000 again.
  const others = (1 - often) / (1 - chance);
  const inAll = (quality: Quality): number => Math.round(quality === 7 ? often * RATES : single[quality] * others);
  return {
    id: i + 1,
    exp,
    elfRate: QUALITIES.map((id) => ({ id, rate: single[id] })),
    callRateShow1: single,
    callRateShow2: Object.fromEntries(QUALITIES.map((quality) => [quality, inAll(quality)])),
  };
};

/**
 * texts.ts builds the same name and description for pieces, so keep the wording alike in both.
 */
const pieceOfKind = ({ id, quality, name }: Named): Named => ({
  id: pieceOf(id),
  quality,
  name: `${name}碎片`,
  says: `用于提升妖灵${name}的星级`,
});

export const tables = {
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => [thing.id, item(thing, thing.icon, 1, 1)]),
    ...kinds.flatMap((kind) => [
      [kind.id, item(kind, `head_${kind.id}`, ELF, 0)],
      [pieceOf(kind.id), item(pieceOfKind(kind), `elf_piece_${kind.id}`, 1, 1)],
    ]),
  ]),
  AppearanceConfig: Object.fromEntries(kinds.map(({ id }) => [id, { picture: '', appearance: `sp_yaoling_${id}` }])),
  ElfConfig: Object.fromEntries(
    kinds.map((kind) => [
      kind.id,
      {
        id: kind.id,
        quality: kind.quality,
        races: [kind.race],
        jobs: kind.jobs,
        ...skillsOf(kind),
        piece: { id: pieceOf(kind.id), count: PIECES[qualityOf(kind)] },
        headIcon: `head_${kind.id}`,
        icon: `elf_card_${kind.id}`,
        drawShow: `elf_show_${kind.race}`,
        tags: tagsOf(kind),
        atlasReward: { id: 1, count: 10 * kind.quality },
        appearId: kind.id,
        weaponShow: kind.race,
      },
    ]),
  ),
  ElfBaseConfig: {
    skillLevelCond: TIER,
    awakeCond: AWAKES,
    callOne: { id: Item.ElfBell, count: 1 },
    callMany: { id: Item.ElfBell, count: 10 },
    callCount: PASSES,
    fightPlan: { 1: [1, 2, 3, 4, 5], 2: [5, 4, 3, 2, 1], 3: [2, 4, 1, 3, 5], 4: [1, 3, 5, 2, 4] },
    generalPiece: GENERAL,
    pieceChange: Object.fromEntries(QUALITIES.map((quality) => [quality, { id: Item.ElfDust, count: WORTH[quality] }])),
    name: numbered(RACES.map(words)),
    racesBg: numbered(RACES.map((_, i) => `elf_hall_${i + 1}`)),
    weaponBg: numbered(RACES.map((_, i) => `elf_forge_${i + 1}`)),
  },
  ElfStarUpConfig: Object.fromEntries(kinds.map((kind) => [kind.id, starRows(kind)])),
  ElfWeaponConfig: Object.fromEntries(kinds.map((kind) => [kind.id, weaponRows(kind)])),
  ElfCallConfig: numbered(POOL.map(callRow)),
  ElfFieldConfig: numbered([1, 3, 4, 6, 8].map((stageLevel) => ({ stageLevel, openDay: 1 }))),
  SkillConfig: Object.fromEntries(
    elfSkills.map(({ id, icon, effectId, name, says }) => [
      id,
      { id, skillName: words(name), desc: words(says), icon, effectId, actions: [id * 10], tagIcons: [] },
    ]),
  ),
  ...help,
  ItemWayConfig: exchangeWays,
  SystemConfig: {
    222: {
      id: 222,
      name: words('妖灵'),
      does: words('召唤妖灵，带着它们的本领出战。'),
      icon: 'entry_elf_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'forest', Item.ElfBell, 10),
    },
  },
};
