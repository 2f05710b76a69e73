/*
 * Simulates the first hour of a new player with the built tables and checks that the story doesn't
 * leave him stuck. `begin` sets up a server and returns a `turn` that advances the clock by ten
 * seconds and then tries a fixed series of requests, ignoring those that fail. The test repeats it
 * 360 times, claims finished tasks after each turn and measures how long a task stays unfinished.
 */
import { expect, test } from 'vitest';
import { nextJoin, type PetTables } from '../../src/growth/pets/rules';
import type { RequestName } from '../../src/net/protocol/messages';
import { builtTables } from '../../tools/build/tables';
import { Context } from '../core/Context';
import { Server } from '../core/Server';
import { powerOf } from '../core/strength';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

const [STORY, CHAPTERS, HOME] = [1, 1, 1001];
const [RUNNING, DONE] = [10, 20];
const [TURN, HOUR, PATIENCE] = [10, 3600, 20 * 60];

/** Plays like a simple player who does everything that is possible in each turn. */
async function begin() {
  const tables = builtTables();
  // Fixed start value, so that repeated runs of the test draw the same numbers: 7 gives 114404 /
  // 233280, about 0.49. The modulus keeps results below 1.
  let last = 7;
  const random = () => {
    last = (last * 9301 + 49297) % 233_280;
    return last / 233_280;
  };
  const server = new Server({ features, tables, random });
  const me = await TestPlayer.enter(server);
  const attempt = (name: RequestName, fields?: object) => {
    try {
      me.ask(name, fields);
    } catch {}
  };
  const power = () => powerOf(new Context(server, me.player, new Map()));
  const wearBest = () => {
    // Loops over a copy because the requests change the open pieces. A piece that lowers the power
    // is swapped back for the one it replaced, which then lies among the open pieces with the same
    // type and another uid.
    for (const { uid, type } of [...me.player.equip.open]) {
      const before = power();
      attempt('equipReplace', { uid });
      const off = power() < before && me.player.equip.open.find((piece) => piece.type === type && piece.uid !== uid);
      if (off) attempt('equipReplace', { uid: off.uid });
    }
    attempt('equipSale', { uids: me.player.equip.open.map(({ uid }) => uid) });
  };
  const turn = () => {
    server.advance(TURN * 1000);
    for (const id of Object.keys(tables.SystemConfig)) attempt('unlockSystem', { id: Number(id) });
    attempt('openBox', { count: 1 });
    attempt('openBoxSpeedUp', { speedUp: true });
    attempt('summonBoss');
    attempt('boxReward');
    wearBest();
    for (const name of ['boxUpgradeCheck', 'boxStageCheck', 'boxLevelUp', 'boxStageUp'] as const) attempt(name);
    attempt('startFight', { type: CHAPTERS });
    attempt('claimFightReward', { type: CHAPTERS });
    attempt('mapEmoji', { index: 1 });
    attempt('formationUpgrade', { count: 1 });
    attempt('spiritUpgrade');
    for (const index of [0, 1, 2]) attempt('landPlant', { itemId: 29, index });
    for (const id of [24, 25]) attempt('petHatch', { id });
    const join = nextJoin(tables as PetTables, me.player.pets.pets, 5, () => false);
    if (join) attempt(join.kind === 'merge' ? 'petMerge' : 'petFeed', { ...join, matUid: join.uid });
    attempt('stageUpgrade', { stage: me.player.role.stage + 1, items: [] });
  };
  me.ask('enterMap', { mapId: HOME });
  return { me, turn, attempt };
}

test('during the first hour a new player always has a task that he can do, and ascends', async () => {
  const { me, turn, attempt } = await begin();
  const task = () => me.player.tasks[STORY][0];
  let waits = 0;
  for (let second = 0; second < HOUR; second += TURN) {
    turn();
    // Seconds without a finished task. The limit of 1200 is hit at the 120th such turn in a row.
    waits = task().status === DONE ? 0 : waits + TURN;
    expect(waits, `task ${task().id}`).toBeLessThan(PATIENCE);
    // Claiming can bring up a task that is already done, so one turn may claim several.
    while (task().status === DONE) attempt('taskReward', { ids: [task().id], type: STORY });
    expect(task().status).toBe(RUNNING);
  }
  expect(me.player.role.stage).toBeGreaterThan(1);
});
