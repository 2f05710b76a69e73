/*
 * Spends the player's material on upgrades, system by system. The entry point first raises skills
 * and the stage, then runs the upgrade of each system that the player has. Upgrades keep no state
 * of their own: they pick targets from the player's current data, send requests, and read the data
 * again where an earlier request may have changed it. Several loops walk a copy of a list, because
 * the requests inside them may alter the original.
 */
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { quenchCost } from '../../src/growth/artifacts/growing';
import { qualityOf, TYPES, typeOf } from '../../src/growth/artifacts/rules';
import { firstPlace, freeGems, gridOf, shapeOf } from '../../src/growth/gems/rules';
import type { Gamer } from './Gamer';
import { growHeroes } from './heroes';
import { growPets, growSouls } from './pets';

/**
 * Sent in place of a single index or id to address all of them at once.
 */
const ALL = -1;
const SKILLS = [0, 1, 2, 3, 4];
const SLOTS = [0, 1, 2, 3, 4, 5];
/** Item that calls other mounts. */
const WHISTLE = 21;

/** Upgrades in each system, as far as the player's material lasts. */
const upgrades: { [system in System]?: (me: Gamer) => void } = {
  [System.Formation](me) {
    me.repeat(5, () => me.ask('formationUpgrade', { count: 100 }));
    me.ask('formationUpgradeGrade');
  },
  [System.Enchantment]: (me) => me.repeat(5, () => me.ask('formationEnchant', { index: ALL })),
  [System.Spirits]: (me) => me.repeat(20, () => me.ask('spiritUpgrade', { upgradeAll: true })),
  [System.Pets]: growPets,
  [System.PetSouls]: growSouls,
  [System.Valhalla]: growHeroes,
  [System.Artifacts](me) {
    for (const type of TYPES) {
      const own = me.player.artifacts.artifacts.filter((one) => typeOf(me.tables, one) === type);
      // Sorting is stable, so among equal qualities the artifact listed first wins.
      const best = own.toSorted((a, b) => qualityOf(me.tables, b) - qualityOf(me.tables, a))[0];
      if (!best) continue;
      const { uid, count } = best;
      me.ask('artifactWear', { type, uid }, 0);
      me.repeat(12, () => me.ask('artifactUpgrade', { type, uid, useItem: 0 }));
      me.ask('artifactForge', { type, uid, count });
      const trans = quenchCost(me.tables, best, (id) => me.count(id)).replaced;
      me.ask('artifactQuench', { type, uid, element: 0, trans });
      // Collected after the wear request and from all equipment choices, so that an artifact used
      // in another choice is not decomposed below.
      const used = Object.values(me.player.equip.choices).flatMap(({ artifact }) => Object.values(artifact ?? {}));
      // Returning an empty array drops the artifact and a one-element array keeps its uid, so this
      // filters and maps in one pass.
      const others = own.flatMap((one) => (one.uid === uid || used.includes(one.uid) ? [] : [one.uid]));
      if (others.length) me.ask('artifactDecompose', { uids: { [type]: others } });
    }
  },
  [System.Mounts](me) {
    me.repeat(10, () => {
      // Offered mounts are taken before the list is refreshed, as a refresh may replace them.
      for (const { uid, isTaken } of [...(me.player.mounts.optionalSwords ?? [])])
        if (!isTaken) me.ask('mountSummon', { uid });
      // Refreshing ends at two whistles or at ten mounts, whichever comes first.
      return me.count(WHISTLE) > 2 && me.player.mounts.data.length < 10 && me.ask('mountRefresh', { free: false });
    });
    // The highest id counts as best; level and other values play no part.
    const best = me.player.mounts.data.toSorted((a, b) => b.id - a.id)[0];
    if (!best) return;
    me.ask('mountRide', { uid: best.uid }, 0);
    me.repeat(20, () => me.ask('mountUpgrade', { uid: best.uid }));
    // Runs after riding and upgrading, and lets go of all mounts except the chosen one.
    for (const { uid } of [...me.player.mounts.data]) if (uid !== best.uid) me.ask('mountRelease', { uid });
  },
  [System.Fate](me) {
    const talents = records(me.tables.FateSkillConfig);
    // Takes the first talent that is accepted and stops there. The next round starts from the top
    // again, so a talent refused earlier gets another try once others have been chosen.
    const chooseOne = () =>
      talents.some(({ id }) => !me.player.fate[0].includes(id) && me.ask('fateChoose', { id: 0, skill: id }));
    me.repeat(talents.length, chooseOne);
  },
  [System.Bloodlines](me) {
    // Undefined when the player has no bloodlines; the wear request is then skipped.
    const [first] = me.player.bloodlines.bloodlines;
    for (const { uid } of [...me.player.bloodlines.bloodlines]) me.repeat(10, () => me.ask('bloodlineRefine', { uid }));
    if (first) me.ask('bloodlineWear', { uid: first.uid }, 0);
    me.ask('bloodlineBook');
  },
  [System.Elves](me) {
    const { id, count } = me.tables.ElfBaseConfig!.callOne;
    // The price is compared before each summon, so the loop ends when the material runs short.
    me.repeat(30, () => me.count(id) >= count && me.ask('elfSummon', { type: 0 }));
    me.ask('elfStarUp', { id: ALL });
    const { owned } = me.player.elves;
    for (const elf of [...owned]) me.ask('elfWeaponUp', { id: elf.id, auto: 1 });
    // Slots count from 1: the first five elves in the list, at positions 0 to 4, go to slots 1 to
    // 5.
    for (const [slot, elf] of owned.slice(0, 5).entries()) me.ask('elfSet', { id: elf.id, slot: slot + 1 }, 0);
    me.ask('elfBook');
  },
  [System.Gems](me) {
    for (let level = 9; level >= 1; level--) me.ask('gemAutoCompose', { level });
    for (const gem of freeGems(me.player.gems)) {
      // The grid is built anew for each gem, because a gem just set takes up cells. A gem without
      // a fitting place stays free.
      const place = firstPlace(gridOf(me.tables, me.player.gems), shapeOf(me.tables, gem.shapeId));
      if (place) me.ask('gemSet', { id: gem.id, uid: gem.uid, ...place, set: true });
    }
  },
  [System.Curios](me) {
    me.ask('curioBoxes');
    me.repeat(20, () => me.ask('curioSummon', { shopId: 1, index: 0, cache: 0 }));
    for (const { id } of records(me.tables.CuriosConfig)) me.ask('curioCompose', { id });
    // Read after the compose requests, so newly composed curios are levelled in the same call.
    for (const { id } of [...me.player.curios.owned]) {
      me.repeat(10, () => me.ask('curioLevelUp', { id }));
      me.ask('curioStarUp', { id });
    }
  },
  [System.Alchemy](me) {
    // The key of a formula serves as an item id too: formulas whose item the player lacks are
    // passed over.
    for (const id of Object.keys(me.tables.AlchemyFormulaConfig ?? {}).map(Number))
      if (me.count(id)) me.ask('alchemyAuto', { id, count: 20, auto: 1, wish: 0 });
  },
  [System.Orbs](me) {
    me.repeat(20, () => me.ask('orbSummon', { count: 1 }));
    // Tries the slots in order and stops at the first one that accepts the orb.
    for (const { id } of [...me.player.orbs.orbs]) SLOTS.some((slot) => me.ask('orbSet', { id, slot }, 0));
    // Each request names the level to reach, so it is computed again every round: a slot without a
    // level asks for 1, then for 2 once that is granted.
    for (const slot of SLOTS)
      me.repeat(5, () => me.ask('orbLevelUp', { slot, level: (me.player.orbs.levels[slot] ?? 0) + 1 }));
    for (const { id, star, exp } of [...me.player.orbs.orbs]) me.ask('orbStarUp', { id, star, exp });
  },
};

/** Makes all upgrades that are possible now. */
export function grow(me: Gamer): void {
  const { role } = me.player;
  for (const skill of SKILLS) me.repeat(5, () => me.ask('kungfuSkillUpgrade', { id: role.kungfuId, skill }));
  me.ask('stageUpgrade', { stage: role.stage + 1, items: [] });
  // Keys that are whole numbers are listed in ascending order, so the systems run by their number
  // and not in the order written above.
  for (const [system, upgrade] of Object.entries(upgrades)) if (me.has(Number(system))) upgrade(me);
}
