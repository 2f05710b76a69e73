// Simulates the first week of a new player on the local server. Prints level, keys, gold and jade of each day.
// node --import @oxc-node/core/register bench/week.ts [DAYS [--each]]
import '../src/engine/headless';
import { TaskKind } from '../content/tasks/kinds';
import { chanceFrom } from '../sandbox/chance';
import { Context } from '../sandbox/core/Context';
import { Server } from '../sandbox/core/Server';
import type { Equip } from '../sandbox/equip/pieces';
import { features } from '../sandbox/features';
import { countOf } from '../sandbox/items/counts';
import { TestPlayer } from '../sandbox/TestPlayer';
import { systemsOpenTo } from '../sandbox/unlock';
import { FightType } from '../src/battle/fight/fightKinds';
import { Item } from '../src/core/ids';
import type { SystemRow } from '../src/core/unlock/UnlockHints';
import { TaskStatus } from '../src/shop/tasks/rules';
import { gather } from '../tools/build/gather';

const DAYS = Number(process.argv[2] ?? 7);
const HOUR = 3_600_000;
/** Seconds that opening boxes and a fight take on the screen. */
const [OPENING, FIGHT] = [3.7, 25];
/** Number of boxes opened between two attempts at the next chapter. */
const PATIENCE = 40;
/** Hours of the daily visits, and their duration in ms. The first visit lasts an hour. */
const VISITS = [12, 20];
const VISIT = HOUR / 2;

const { tables, texts } = await gather();
let now = new Date('2027-03-10T10:00:00+08:00').getTime();
const server = new Server({ features, tables, now: () => now, random: chanceFrom(1) });
let me = await TestPlayer.enter(server);
const { player } = me; // the record stays the same while the server runs
const context = () => new Context(server, player, new Map());

/** Sends a request and ignores refusals, since the player tries all possible actions. */
// biome-ignore lint/suspicious/noExplicitAny: answers of many requests
function attempt(name: Parameters<TestPlayer['ask']>[0], fields: object = {}): any {
  try {
    return me.ask(name, fields);
  } catch {
    return undefined;
  }
}

me.ask('kungfuSwitch', { kungfuId: 1, gender: 0 });

const held = (id: number): number => player.items[id] ?? 0;
const strength = ({ attrs }: Equip): number =>
  (attrs[1] ?? 0) / 5 + (attrs[2] ?? 0) + (attrs[3] ?? 0) + (attrs[4] ?? 0);

/** Equips better items and sells the others. */
function dress(): void {
  for (const piece of [...player.equip.open]) {
    const worn = player.equip.plans[player.equip.plan]?.find(({ type }) => type === piece.type);
    if (!worn || strength(piece) > strength(worn)) attempt('equipReplace', { uid: piece.uid });
  }
  attempt('equipSale', { uids: player.equip.open.map(({ uid }) => uid) });
}

/**
 * Tasks that this player completes. The others are assumed to be done soon, since they take a few taps in other
 * windows.
 */
const OWN = [
  TaskKind.OpenBoxes,
  TaskKind.BoxLevel,
  TaskKind.BoxStage,
  TaskKind.Level,
  TaskKind.PassLevel,
  TaskKind.Power,
  TaskKind.SummonBosses,
];

function doOtherTasks(): void {
  const rows = tables.TaskConfig as Record<number, { activeId: TaskKind }>;
  for (const task of Object.values(player.tasks).flat())
    if (task.status === TaskStatus.Running && rows[task.id] && !OWN.includes(rows[task.id].activeId)) {
      task.status = TaskStatus.Done;
      now += 10_000;
    }
}

const opened: { at: number; id: number }[] = [];
let isLost = false;
let opens = 0;

/** Claims all rewards and letters, and makes all possible upgrades. */
function tidyUp(): void {
  for (const id of systemsOpenTo(context()))
    if (!player.unlock.unlocked.includes(id) && attempt('unlockSystem', { id })?.result === 0)
      opened.push({ at: now, id });
  attempt('unlockReward', { ids: player.unlock.unlocked });
  doOtherTasks();
  for (const [type, list] of Object.entries(player.tasks)) {
    const done = list.filter(({ status }) => status === TaskStatus.Done).map(({ id }) => id);
    if (done.length) attempt('taskReward', { type: Number(type), ids: done });
  }
  const steps = Object.keys((tables.ConstConfig as { dailyReward?: object }).dailyReward ?? {}).map(Number);
  for (const aps of steps) if (!player.dailyRewards.includes(aps)) attempt('activityDailyReward', { aps: [aps] });
  attempt('takeMail', { handles: player.mail.letters.map(({ handle }) => handle) });
  attempt('boxUpgradeCheck');
  attempt('boxStageCheck');
  while (attempt('boxLevelUp'));
  while (attempt('boxStageUp'));
  for (const skill of [0, 1, 2, 3, 4]) while (attempt('kungfuSkillUpgrade', { id: player.role.kungfuId, skill }));
  while (attempt('stageUpgrade', { stage: player.role.stage + 1 }));
}

/** Plays until the time is over or the keys are used up. Returns the time played. */
function play(ms: number): number {
  const begin = now;
  isLost = false;
  for (let boxes = 0; now < begin + ms; boxes++) {
    if (boxes % 5 === 0) tidyUp();
    const tier = context().row<{ count: number }>('BoxTierConfig', player.box.tier)?.count ?? 1;
    const count = Math.min(tier, countOf(context(), Item.BoxKey));
    if (boxes % PATIENCE === 20) isLost = false;
    if (!isLost && boxes > 10) {
      isLost = !attempt('startFight', { type: FightType.Chapter })?.fightResult.win;
      now += FIGHT * 1000;
      attempt('claimFightReward', { type: FightType.Chapter });
      attempt('chapterReward', { chapter: player.chapters.rewardChapter + 1 });
      if (!isLost) continue;
    }
    if (!count) break;
    if (player.box.summonCount && countOf(context(), Item.BoxKey) > 30 && attempt('summonBoss')) now += 8000;
    else if (attempt('openBox', { count })) opens += count;
    else break;
    now += OPENING * 1000;
    attempt('boxReward');
    dress();
  }
  tidyUp();
  return now - begin;
}

const rows: Record<string, object> = {};
const report = (when: string, played: number): void => {
  rows[when] = {
    level: player.level,
    power: player.power,
    boxes: opens,
    keys: countOf(context(), Item.BoxKey),
    gold: held(Item.Gold),
    jade: held(Item.Jade),
    box: player.box.level,
    chapter: player.chapters.id,
    skills: player.role.kungfus[player.role.kungfuId]?.skillLevel.join(' '),
    minutes: Math.round(played / 60_000),
    opens: opened
      .splice(0)
      .map(({ id }) => texts[(tables.SystemConfig as Record<number, SystemRow>)[id].name])
      .join(' '),
  };
};

const midnight = new Date('2027-03-10T00:00:00+08:00').getTime();
for (const part of [15, 30, 45, 60]) report(`${part} min`, play(HOUR / 4));
for (let day = 0; day < DAYS; day++) {
  let played = 0;
  for (const hour of VISITS) {
    const at = midnight + (day * 24 + hour) * HOUR;
    if (at < now) continue;
    me.leave();
    while (now < at) {
      now = Math.min(at, now + HOUR);
      server.game.tick();
    }
    me = await TestPlayer.enter(server);
    played += play(VISIT);
  }
  report(`day ${day + 1}`, played);
}
console.table(rows);
process.exit(0);
