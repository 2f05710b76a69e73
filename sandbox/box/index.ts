import { CardPrivilege, Item } from '../../src/core/ids';
import type { OpenInfo } from '../../src/main/box/messages';
import { cardRate, countBoxes, eventFinds } from '../activity';
import { privilegeOf } from '../cards';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { curioPrivilege } from '../curios';
import type { Equip } from '../equip/pieces';
import { give, type Stack, take } from '../items/counts';
import { tellOthers } from '../map';
import { TaskList } from '../tasks';
import { growthRequests, NEW_GROWTH } from './growth';
import { equipsIn, equipsOfBoss, findsIn } from './loot';
import { hunt } from './neighbours';

declare module '../core/records' {
  interface Player {
    box: {
      level: number;
      /** Number of paid steps towards the next level. */
      exp: number;
      /** End of the current level upgrade in seconds; 0 if there is none. */
      upgradeFinishTime: number;
      tier: number;
      tierExp: number;
      tierUpTime: number;
      summonCount: number;
      summonExp: number;
      summonFreeCount: number;
      /** Uid of the newest piece of equipment. */
      uid: number;
      /** Unclaimed content of opened boxes. */
      unclaimed: Equip[];
      finds: Stack[];
      /** Hundredths of experience that remain from earlier boxes. Without them, small bonuses would be lost. */
      restExp: number;
    };
  }
}

const EXPERIENCE_EACH = 12;
/** Curio privilege: free bosses. */
const BOSSES_BY_CURIOS = 41;
/** Number of undecided pieces of equipment at which boxes give no more. */
const MOST_WAITING = 500;
/** Minimum number of attacks, even for a single box. */
const FEWEST_BLOWS = 3;
const BOSS_LEVELS = 5;

const NEW_BOX = { ...NEW_GROWTH, summonCount: 0, summonExp: 0, summonFreeCount: 0, uid: 0, restExp: 0 };

/** The experience of opened boxes, in hundredths. */
const experienceOf = (context: Context, boxes: number): number =>
  Math.round(
    EXPERIENCE_EACH * boxes * (100 + privilegeOf(context, CardPrivilege.BoxExperience) + cardRate(context)) +
      context.player.box.restExp,
  );
const experienceItem = (hundredths: number): Stack => ({ id: Item.Experience, count: Math.floor(hundredths / 100) });

/** Result of opening boxes: the fight, then the loot. */
function opening(context: Context, equips: Equip[], finds: Stack[] = [], lv = context.player.level): OpenInfo {
  return {
    items: [
      experienceItem(experienceOf(context, equips.length)),
      ...finds,
      ...equips.map(({ id }) => ({ id, count: 1 })),
    ],
    count: Math.max(FEWEST_BLOWS, equips.length),
    lv,
    seed: Math.floor(context.random() * 233_280),
  };
}

/** Opens boxes for the player. He claims the content later; other players on the map see the fight. */
function openOwn(context: Context, equips: Equip[], { index = -1, speedUp }: Fields, lv?: number): OpenInfo {
  const { box, equip } = context.player;
  if (box.unclaimed.length + equip.open.length > MOST_WAITING) throw new Refusal('请先处理已获得的装备');
  const finds = [...findsIn(context, equips.length), ...eventFinds(context, equips.length)];
  box.unclaimed.push(...equips);
  box.finds.push(...finds);
  const shown = opening(context, equips, finds, lv);
  tellOthers(context, 'otherOpenBox', { index: whole(index, -1, 1000), speedUp: speedUp === true, ...shown });
  return shown;
}

const constant = ({ row }: Context, name: 'mapBossMaxNum' | 'mapBossCallCost' | 'mapBossFreeNum'): number =>
  row('ConstConfig', name) ?? 0;

/** Counts opened boxes. A certain number of them adds a summon, until the store is full. */
function gather(context: Context, count: number): void {
  const { box } = context.player;
  const [most, cost] = [constant(context, 'mapBossMaxNum'), constant(context, 'mapBossCallCost')];
  if (box.summonCount >= most) return;
  box.summonExp += count;
  box.summonCount += Math.floor(box.summonExp / cost);
  box.summonExp = box.summonCount >= most ? 0 : box.summonExp % cost;
}

/** Treasure boxes and their contents. */
export const box: Feature = {
  prepare(player) {
    player.box = { ...NEW_BOX, ...player.box };
    player.box.unclaimed ??= [];
    player.box.finds ??= [];
  },
  record({ player }) {
    const { uid: _uid, unclaimed: _unclaimed, finds: _finds, restExp: _rest, ...boxInfo } = player.box;
    return { boxInfo };
  },
  tick(context) {
    hunt(context, (who, pieces) => opening(who, equipsIn(who, pieces)));
  },
  newDay({ player }) {
    player.box.summonFreeCount = 0;
    return { summonFreeCount: 0 };
  },
  tasks: ({ player, row }) => ({
    [TaskList.Box]: row('BoxTierConfig', player.box.tier)?.task ?? [],
  }),
  measures: { 4: ({ player }) => player.box.level },
  gm: {
    /** GM command: counts boxes for the growing card, as if the player had opened them: "boxes 500". */
    boxes: (context, count) => countBoxes(context, whole(Number(count), 1, 100_000)),
  },
  requests: {
    ...growthRequests,
    openBox(context, fields) {
      const { row, player } = context;
      const atOnce = row('BoxTierConfig', player.box.tier)?.count ?? 1;
      const count = whole(fields.count ?? 1, 1, atOnce + privilegeOf(context, CardPrivilege.BoxesAtOnce));
      take(context, [{ id: Item.BoxKey, count }]);
      gather(context, count);
      countBoxes(context, count);
      return { boxes: count, ...openOwn(context, equipsIn(context, count), fields) };
    },
    openBoxSpeedUp(context, fields) {
      const speedUp = fields.speedUp === true;
      tellOthers(context, 'otherOpenSpeedUp', { speedUp });
      return { speedUp };
    },
    summonBoss(context, { speedUp }) {
      const { player, row } = context;
      const { box } = player;
      const byPrivilege = privilegeOf(context, CardPrivilege.FreeBosses) + curioPrivilege(context, BOSSES_BY_CURIOS);
      // Boxes add no summons to a full store, so use a stored one before the free ones.
      const isFull = box.summonCount >= constant(context, 'mapBossMaxNum');
      const isFree = !isFull && box.summonFreeCount < constant(context, 'mapBossFreeNum') + byPrivilege;
      if (!isFree && !box.summonCount) throw new Refusal('没有召唤次数');
      const { mapBossSummonCost: count } = row('BoxConfig', box.level)!;
      take(context, [{ id: Item.BoxKey, count }]);
      if (isFree) box.summonFreeCount++;
      else box.summonCount--;
      const { summonCount, summonFreeCount } = box;
      const shown = openOwn(context, equipsOfBoss(context), { speedUp }, player.level + BOSS_LEVELS);
      return { summonCount, summonFreeCount, ...shown };
    },
    boxReward(context) {
      const { box, equip } = context.player;
      const { unclaimed: equips, finds } = box;
      box.unclaimed = [];
      box.finds = [];
      equip.open.push(...equips);
      if (!equips.length) return { rewardInfo: { items: give(context, finds).items, equips } };
      const experience = experienceOf(context, equips.length);
      box.restExp = experience % 100;
      return { rewardInfo: { items: give(context, [experienceItem(experience), ...finds]).items, equips } };
    },
  },
};
