/*
 * Gathers the configuration tables of the mode into one object, `tables`. Some rows are written
 * here, namely the base values, the heroes' strength, the equipment and the marks of effects; the
 * others come ready from neighbouring modules. Equipment runs through the same `build` as skills
 * do, but collects its results in `worn`, which is merged with `built` at the end. That makes the
 * order matter: the equipment rows must exist before `tables` reads `worn`.
 */
import { Attr } from '../../src/modes/doubleTower/constants';
import type { DoubleTowerBase, EquipRow, HeroBaseRow, VfxRow } from '../../src/modes/doubleTower/tables';
import { byId, Item, numbered, stacks, words } from '../kit';
import { figureOf, kinds } from '../valhalla/kinds';
import { own } from './deeds';
import { GuideConfig } from './guides';
import { built, heroes } from './heroes';
import { type Built, build, targets } from './kit';
import { opponentTables } from './opponents';
import { chariotShow, heroShow, unitShows, unitTables } from './units';
import { DoubleTowerSummonConfig } from './waves';
import { attacks } from './worth';

/**
 * Turns seconds into steps of 1/60, so the limit of 300 seconds is stored as 18000. The times in
 * `longTimeBattleLimit` and `matchingTime` are entered without this factor.
 */
const SECOND = 60;

/** Cards of the first battle. The third hand repeats the first one, so that every new player can upgrade a hero. */
const FIRST_HAND = ['赤羽', '红绸', '小篙'];
/**
 * Names must match `kinds` exactly. A name that isn't found yields undefined, and reading its id
 * throws while the module loads.
 */
const firstHands = [FIRST_HAND, ['老秦', '流觞', '采采'], FIRST_HAND].map((names) =>
  names.map((wanted) => kinds.find(({ name }) => name === wanted)!.id),
);

/**
 * `LevelUpCost` has five entries for the steps between six levels, so it has to change together
 * with `CarLevelLimit`. `pet_gain` is added after the names get their prefix and keeps its plain
 * name.
 */
const base: DoubleTowerBase = {
  CombatTimeLimit: 300 * SECOND,
  CarBasicHP: 50_000,
  CarLevelLimit: 6,
  LevelUpCost: [20, 40, 65, 90, 120],
  firstBattleRefresh: firstHands,
  battleWinRewards: stacks({ [Item.Jade]: 10, [Item.FaintSoulCrystal]: 5 }),
  dailyWinCountMax: 10,
  longTimeBattleLimit: [
    { time: 150, hpDec: 0, extraCoin: 1, healDec: 2000, chiyouShieldDec: 2000 },
    { time: 180, hpDec: 50, extraCoin: 2, healDec: 4000, chiyouShieldDec: 4000 },
    { time: 240, hpDec: 200, extraCoin: 3, healDec: 7000, chiyouShieldDec: 7000 },
  ],
  SilverCoinInitialNum: 30,
  SilverCoinBaseNum: 30,
  SilverCoinIncreaseNum: 10,
  SilverCoinMaximumNum: 100,
  BoxBaseWeight: [60, 40],
  BoxEquipWeight: [10, 10, 10],
  matchingTime: [3, 5],
  tipsLibrary: [
    '先选一名英灵上船，他会自己开火',
    '选到船上已有的英灵，他便升一星',
    '升级战船，可以多坐一名英灵',
    '每清一波敌军，天上会落下一只宝箱',
  ].map(words),
  preloadSound: [
    ...['matching', 'mached', 'heroEnter', 'unLock', 'shipLevelUp', 'shipBoom'],
    ...[1, 2, 3, 4, 5].map((cast) => `cast_${cast}`),
  ]
    .map((name) => `effect_dt_${name}`)
    .concat('pet_gain'),
};

/** Attack and health at level 1 by quality. */
const strengthOf: Record<number, Record<number, number>> = Object.fromEntries(
  Object.entries(attacks).map(([quality, attack], step) => [
    quality,
    { [Attr.Attack]: attack, [Attr.MaxHp]: 300 + 30 * step },
  ]),
);

/**
 * `strengthOf` raises health by 30 with each quality in `attacks`: 300, 330, 360 and so on.
 */
const heroBase: HeroBaseRow = {
  AttributionBase: strengthOf,
  AttributionParameter: { [Attr.Attack]: 100, [Attr.MaxHp]: 100 },
  HeroHitBase: 0,
  HeroCritBase: 1000,
  HeroCritDamageBase: 0,
  HeroArmorBase: 0,
  HeroArmorPenetrationBase: 0,
  HeroPenetrationResisBase: 0,
  HeroPenetrationBase: 0,
  HeroTearingDecreaseBase: 0,
  HeroTearingIncreaseBase: 0,
};

/** Equipment for the whole side, given by balloons. The effect of each type grows with the quality. */
const EQUIPMENT: [name: string, attribute: Attr, share: number][] = [
  ['战鼓', Attr.AttackPercent, 0.06],
  ['风帆', Attr.AttackSpeedPercent, 0.06],
  ['虎符', Attr.Crit, 0.05],
];
/**
 * The position sets the quality and the strength, so a new make belongs at the end.
 */
const MAKES = ['竹', '铁', '银', '金'];
const worn: Built = { skills: [], buffs: [], halos: [] };
const equipment: EquipRow[] = EQUIPMENT.flatMap(([name, attribute, share], type) =>
  MAKES.map((make, step) => {
    // The tens hold the type and the units the quality: the third make of the second type is 23,
    // with a share of 0.06 * 3 = 0.18. More than ten makes would run into the ids of the next
    // type.
    const id = (type + 1) * 10 + step + 1;
    const { says } = own(attribute, share * (step + 1));
    const halo = { gives: own(attribute, share * (step + 1)).deeds };
    // Adds the halo to `worn`, and the row below takes the last one there. Another `build` into
    // `worn` between the two would link the wrong halo.
    build(worn, 9000 + id, 0, '', { says, deeds: [{ kind: 4, halo }] }, 1);
    return {
      id,
      equipType: type + 1,
      quality: step + 1,
      haloList: [worn.halos.at(-1)!.id],
      nameDesc: words(`${make}${name}`),
      equipSkillDesc: words(`全体英灵的${says}`),
      icon: `dt_equip_${type + 1}`,
    };
  }),
);

const marks: VfxRow[] = ['fire', 'poison', 'bleed', 'slow', 'stun', 'shield', 'alone'].map((name) => ({
  spineName: `sp_dt_buff_${name}`,
  part: 0,
  scale: 0.5,
  isLoop: 1,
  // Slow and stun have no effect on ships, which do not move.
  exceptShip: name === 'slow' || name === 'stun' ? 1 : 0,
}));

/**
 * Where lists are joined into one table, their ids must differ. The show table mixes the ship's id
 * 1 with those of units and heroes.
 */
export const tables = {
  DoubleTowerBaseConfig: base,
  DoubleTowerHeroConfig: byId(heroes),
  DoubleTowerHeroBaseConfig: heroBase,
  DoubleTowerSkillConfig: byId(built.skills),
  DoubleTowerSkillTargetConfig: byId(Object.values(targets)),
  DoubleTowerSkillBuffConfig: byId([...built.buffs, ...worn.buffs]),
  DoubleTowerHaloConfig: byId([...built.halos, ...worn.halos]),
  ...unitTables,
  DoubleTowerSummonConfig,
  DoubleTowerShowConfig: byId([chariotShow, ...unitShows, ...kinds.map(({ id }) => heroShow(id, figureOf(id)))]),
  DoubleTowerVFXConfig: numbered(marks),
  DoubleTowerEquipConfig: byId(equipment),
  ...opponentTables,
  GuideConfig,
};
