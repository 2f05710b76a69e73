/*
 * Checks who is listed in a siege and who of them can be attacked. siege builds a building held by
 * camp 2 with one monster, and targets reduces the rows to the ids that canAttack accepts. The
 * rows come from the real attackersOf and defendersOf, so both steps are tested together.
 */
import { expect, test } from 'vitest';
import { IslandPlayerState as State } from '../constants';
import type { BuildingDetail, MovePlayer, QueuedPlayer } from '../messages';
import { attackersOf, canAttack, defendersOf, type QueueRow } from './queues';

const HERE = 7;
const [OWN, HOLDER, THIRD] = [1, 2, 3];
const somebody = (dbid: string, camp: number): QueuedPlayer => ({
  dbid,
  camp,
  name: dbid,
  avatar: 1,
  level: 40,
  troops: 500,
  maxTroops: 1000,
});
const marchingTo = (toBuilding: number, dbid: string, camp: number): MovePlayer => ({
  ...somebody(dbid, camp),
  moveInfo: { srcBuilding: 1, toBuilding, departureTime: 0, arriveTime: 1, useTimes: [] },
});

/**
 * Nobody is fighting, and monster 1 has 80 of 100 strength, so an attackable monster appears in
 * targets as 1.
 */
function siege(players: QueuedPlayer[], marching: MovePlayer[] = []) {
  const detail: BuildingDetail = {
    id: HERE,
    camp: HOLDER,
    players: Object.fromEntries(players.map((player) => [player.dbid, player])),
    monsters: { 1: 80 },
    battleInfos: [],
  };
  return { detail, marching, fullOf: () => 1000, monsterHp: 100 };
}
const me = { state: State.InQueue, building: HERE, camp: OWN };
const targets = (rows: QueueRow[], war = me) =>
  rows.filter((row) => canAttack(row, war)).map(({ player, monsterId }) => player?.dbid ?? monsterId);

test('a player who is in a building and also marching to it is listed once', () => {
  // 'me' is both present and marching, 'late' is only marching, and 'elsewhere' heads for building
  // 8 and is left out.
  const coming = [marchingTo(HERE, 'me', OWN), marchingTo(HERE, 'late', OWN), marchingTo(8, 'elsewhere', OWN)];
  const rows = attackersOf(siege([somebody('me', OWN), somebody('holder', HOLDER)], coming));
  expect(rows.map(({ player, state }) => [player!.dbid, state])).toEqual([
    ['me', State.InQueue],
    ['late', State.Move],
  ]);
});

test('attackers must defeat a third camp before the defenders, and the defenders before the monsters', () => {
  const [self, holder, third] = [somebody('me', OWN), somebody('holder', HOLDER), somebody('third', THIRD)];
  const all = siege([self, holder, third]);
  expect([targets(attackersOf(all)), targets(defendersOf(all, OWN))]).toEqual([['third'], []]);
  expect(targets(defendersOf(siege([self, holder]), OWN))).toEqual(['holder']);
  // A defender on the march is listed but does not protect the monster yet.
  const alone = siege([self], [marchingTo(HERE, 'late', HOLDER)]);
  expect(targets(defendersOf(alone, OWN))).toEqual([1]);
  // Each variant breaks one condition: another building, another state, the same camp as the
  // monster.
  for (const war of [
    { ...me, building: 8 },
    { ...me, state: State.Restore },
    { ...me, camp: HOLDER },
  ])
    expect(targets(defendersOf(alone, OWN), war)).toEqual([]);
});
