import type { Equip } from '../../sandbox/equip/pieces';
import { systemsOpenTo } from '../../sandbox/unlock';
import { FightType } from '../../src/battle/fight/fightKinds';
import { Item } from '../../src/core/ids';
import { joinEvents } from './events';
import { fight, fights } from './fights';
import { type Gamer, MINUTE } from './Gamer';
import { readLetters, shop, takeGifts, useItems } from './goods';
import { grow } from './growth';
import { places } from './places';
import { claimTasks, storyTask } from './tasks';

/** Duration of the opening of a box on the screen, and of a boss fight, in seconds. */
const [OPENING, BOSS] = [3.7, 8];
/** Number of box openings between two looks at the tasks, all upgrades, and a lost level of the campaign. */
const [GLANCE, UPGRADES, RETRY] = [5, 50, 40];
/** The player keeps this number of keys when he summons bosses. */
const SOME_KEYS = 30;
/** A visit of fewer minutes is too short for all modes. */
const HURRY = 30;
const HOME_MAP = 1001;
const PLACE = { x: 0, y: 0 };
const HASTE_SECONDS = 300;

const strengthOf = ({ attrs }: Equip): number =>
  (attrs[1] ?? 0) / 5 + (attrs[2] ?? 0) + (attrs[3] ?? 0) + (attrs[4] ?? 0);

/** Equips better pieces and sells the others. */
function dress(me: Gamer): void {
  const { equip } = me.player;
  for (const piece of [...equip.open]) {
    const worn = equip.plans[equip.plan]?.find(({ type }) => type === piece.type);
    if (!worn || strengthOf(piece) > strengthOf(worn)) me.ask('equipReplace', { uid: piece.uid, mapId: equip.plan }, 0);
  }
  const uids = equip.open.map(({ uid }) => uid);
  if (uids.length) me.ask('equipSale', { uids }, 0);
}

function unlock(me: Gamer): void {
  for (const id of systemsOpenTo(me.context)) if (!me.has(id)) me.ask('unlockSystem', { id }, 2);
  const { unlocked, rewarded } = me.player.unlock;
  const ids = unlocked.filter((id) => !rewarded.includes(id));
  if (ids.length) me.ask('unlockReward', { ids }, 0);
}

/** Upgrades the treasure box, and spends talismans on the upgrade that is running. */
function improveBox(me: Gamer): void {
  for (const name of ['boxUpgradeCheck', 'boxStageCheck'] as const) me.ask(name, {}, 0);
  for (const name of ['boxLevelUp', 'boxStageUp'] as const) me.repeat(5, () => me.ask(name));
  const { box } = me.player;
  const ends = [
    ['level', box.upgradeFinishTime],
    ['tier', box.tierUpTime],
  ] as const;
  for (const [kind, end] of ends) {
    const left = end - me.now / 1000;
    const count = Math.min(me.count(Item.Haste), Math.ceil(left / HASTE_SECONDS));
    if (left > 0 && count) me.ask('boxSkip', { kind, count });
  }
  if (box.upgradeFinishTime * 1000 > me.now) me.ask('boxAskHelp');
}

/** Looks after everything on the main screen. */
function tidyUp(me: Gamer, isThorough: boolean): void {
  unlock(me);
  const task = storyTask(me);
  claimTasks(me);
  improveBox(me);
  // A new task often needs an upgrade.
  if (!isThorough && storyTask(me) === task) return;
  readLetters(me);
  useItems(me);
  grow(me);
  claimTasks(me);
}

/** Visits all modes and events, or every day others if there is not enough time for all. */
function tour(me: Gamer, end = Number.POSITIVE_INFINITY): void {
  const open = Object.entries({ ...fights, ...places }).filter(([system]) => me.has(Number(system)));
  const first = me.day % Math.max(1, open.length);
  for (const [, play] of [...open.slice(first), ...open.slice(0, first)]) if (me.now < end) play(me);
  joinEvents(me);
  shop(me);
  tidyUp(me, true);
}

/** Fights for the next level of the campaign. Returns whether the player has won. */
function advance(me: Gamer): boolean {
  const type = FightType.Chapter;
  const isWon = !!fight(me, type);
  if (isWon) me.ask('claimFightReward', { type }, 2);
  me.ask('chapterReward', { chapter: me.player.chapters.rewardChapter + 1 });
  return isWon;
}

/** Opens boxes or summons a boss. Returns whether there were enough keys. */
function openBoxes(me: Gamer): boolean {
  const keys = me.count(Item.BoxKey);
  const most = me.tables.BoxTierConfig?.[me.player.box.tier]?.count ?? 1;
  const isOpen =
    (keys > SOME_KEYS && me.ask('summonBoss', { speedUp: false, pos: PLACE, checkCount: 1 }, BOSS)) ||
    (keys > 0 && me.ask('openBox', { index: 0, speedUp: false, count: Math.min(most, keys), pos: PLACE }, OPENING));
  if (isOpen) me.ask('boxReward', {}, 0);
  dress(me);
  return !!isOpen;
}

/** A visit of some minutes. In the first one, the player discovers everything. */
export function visit(me: Gamer, minutes: number, isFirst = false): void {
  const end = me.now + minutes * MINUTE;
  const tourEnd = minutes < HURRY ? me.now + (minutes * MINUTE) / 3 : undefined;
  if (isFirst) me.ask('kungfuSwitch', { kungfuId: 1, gender: 0 });
  me.ask('enterMap', { mapId: HOME_MAP }, 0);
  takeGifts(me);
  tidyUp(me, true);
  if (!isFirst) tour(me, tourEnd);
  let isLost = isFirst;
  for (let boxes = 1; me.now < end; boxes++) {
    if (boxes % GLANCE === 0) {
      tidyUp(me, boxes % UPGRADES === 0);
      me.ask('openBoxSpeedUp', { speedUp: true }, 0);
      me.ask('mapEmoji', { id: me.player.id, mapId: HOME_MAP, index: 1 });
    }
    if (isFirst && boxes % RETRY === 30) tour(me, tourEnd);
    if (boxes % RETRY === 10) isLost = false;
    while (!isLost) isLost = !advance(me);
    if (!openBoxes(me)) break;
  }
  joinEvents(me);
  tidyUp(me, true);
}
