/*
 * Plays a war against a sandbox server to test automatic attacks and the report of a defeat. The
 * setup moves the player to the nearest free building and turns on tracking for it. The tests
 * share this one game and run in order, each starting from what the previous one left. They change
 * the war directly on the server and then let game time pass until the client shows the result.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { live } from '../../../../sandbox/island/live';
import { playWar } from '../../../../sandbox/island/playWar';
import type { Fighter } from '../../../../sandbox/island/records';
import type { War } from '../../../../sandbox/island/war';
import type { Playing } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { closeWindow } from '../../../ui/entries/questions';
import { isOpen } from '../../../ui/windows';
import type { IslandModel } from './IslandModel';
import type { IslandSceneModel } from './IslandSceneModel';

let playing: Playing;
/**
 * Id of the building that the setup conquers a place in and that the first two tests fight for.
 */
let mine: number;
const model = () => GameModules.IslandModel as IslandModel;
const island = () => GameModules.IslandSceneModel as IslandSceneModel;
const tips = vi.fn();

/** Changes the war on the server. The other camps do nothing by themselves. */
function inWar(change: (war: War, me: Fighter) => void): void {
  playing.server.step(playing.me.id, (context) => {
    const { war } = live(context)!;
    // Replaced with each change, which keeps the other camps idle whenever a test touches the war.
    war.think = () => {};
    change(war, war.find(playing.me.id)!);
  });
}

/** Lets an enemy with many troops in the player's building attack him. */
function loseTo(war: War, me: Fighter): void {
  // Finds a fighter of another camp and places him in the building without a march, so the attack
  // can start at once.
  const enemy = war.people.find(({ camp }) => camp !== me.camp)!;
  Object.assign(enemy, { building: me.building, move: null, troops: 1e6 });
  war.attack(enemy, { targetId: me.id, monsterId: null });
}

async function until(isDone: () => boolean, seconds: number): Promise<void> {
  // Checks before time passes, so a condition that already holds costs nothing. The expectation
  // below turns running out of seconds into a failure.
  for (let second = 0; second < seconds && !isDone(); second++) await playing.pass(1);
  expect(isDone()).toBe(true);
}

beforeAll(async () => {
  playing = await playWar();
  // The change is empty; the call is made to silence the other camps before the map opens.
  inWar(() => {});
  island().openIslandMapView();
  await playing.pass(8);
  GameModules.UserTips.showTips = tips;
  const free = Object.values(island().buildings).filter(({ camp }) => !camp);
  // An empty path means that the building cannot be reached, so it is dropped.
  const ways = free.map(({ id }) => island().getMovePath(model().building, id)).filter(({ length }) => length);
  // The shortest way wins. Its last cell is the target's anchor, whose id is the building's id.
  mine = ways.sort((a, b) => a.length - b.length)[0].at(-1)!;
  model().requestMove(mine);
  await until(() => model().building === mine, 60);
  model().requestTrackBuilding(mine);
  await playing.pass(1);
});

test('after a lost attack, the troops are refilled and attack again until the barracks are empty', async () => {
  inWar((war) => {
    const { monsters } = war.site(mine)!;
    // A million troops for each monster makes sure that the player's attacks fail.
    for (const monster of Object.keys(monsters)) monsters[Number(monster)] = 1e6;
  });
  // Automatic mode must end by itself, here within 200 s.
  await until(() => !model().autoMode, 200);
  inWar((war, me) => {
    expect(me.reports.filter(({ result }) => result === 1).length).toBeGreaterThan(4);
    expect(war.poolOf(me)).toBeLessThan(model().maxTroops);
  });
  expect(tips).not.toHaveBeenCalled();
});

test('a player who has lost his building attacks it again when its protection ends', async () => {
  inWar((war, me) => {
    war.fillPool(me, 1e6);
    war.refill(me);
    // The building now belongs to the player's camp, has no monsters and is open to attack.
    Object.assign(war.site(mine)!, { camp: me.camp, monsters: {}, atkTime: 0 });
    // No other member may defend the building.
    const { building: home } = war.people.find((one) => one.camp === me.camp && one.building !== mine)!;
    for (const one of war.people)
      Object.assign(one, { building: one.building === mine ? home : one.building, move: null });
    Object.assign(me, { building: mine });
    war.news.buildings.add(mine);
  });
  // The server's state was edited by hand, so the client loads all records again.
  island().requestEnterScene();
  await playing.pass(2);
  model().requestTrackBuilding(mine);
  await playing.pass(1);
  inWar(loseTo);
  await until(() => model().building !== mine, 20);
  // Waits until the client knows of the new protection. Without this step the next wait would end
  // at once, because the old record is still open to attack.
  await until(() => !island().isItTimeForSnatchBuilding(mine), 5);
  await until(() => island().isItTimeForSnatchBuilding(mine), 400);
  await until(() => model().building === mine && model().isInBattle(), 60);
});

test('a defeat is shown for 5 s, whenever the server reports the losses, and the remaining troops stay', async () => {
  model().requestTrackBuilding(0);
  await until(() => !model().isInBattle() && !!model().building, 20);
  const home = model().building;
  // Covers a defeat with troops left and one without.
  for (const troops of [30, 0]) {
    // The window of the previous round would spoil the check that it is still closed.
    closeWindow('IslandBattleFailPanel');
    playing.server.step(playing.me.id, ({ push }) => {
      push('islandDefeat', { shipId: home, name: '' });
      push('islandTroops', { troops });
    });
    await playing.pass(1);
    // A second report of the same losses must not bring the window forward or delay it.
    playing.server.step(playing.me.id, ({ push }) => push('islandTroops', { troops }));
    await playing.pass(2);
    // Three seconds after the defeat the window is still closed; four seconds later it must be
    // open.
    expect(isOpen('IslandBattleFailPanel')).toBe(false);
    await playing.pass(4);
    expect(isOpen('IslandBattleFailPanel')).toBe(true);
    expect([model().troops, model().restore]).toEqual([troops, 1]);
  }
});
