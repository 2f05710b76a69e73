/*
 * Lets two players meet in two war features, the rivals' land and the island, and compares what
 * each client shows. The players, `pass` and `server` come from one setup and are shared, so a
 * test starts from the windows and positions that the previous one left. Most steps are touches on
 * a client, while `server.step` reaches into the running war to take the bots out.
 */
import { beforeAll, expect, test } from 'vitest';
import { live } from '../../sandbox/island/live';
import { warOf } from '../../sandbox/rivals/war';
import { meet } from '../../sandbox/testing/together/meet';
import type { Person } from '../../sandbox/testing/together/Person';
import { MapEntityStatus } from '../battle/entity/MapEntityStatus';

let [one, other]: Person[] = [];
/**
 * Partial because both are undefined until the setup has run, hence the `!` wherever the tests use
 * them.
 */
let { pass, server }: Partial<Awaited<ReturnType<typeof meet>>> = {};

beforeAll(async () => {
  const meeting = await meet(60, '甲木', '乙水');
  ({ pass, server } = meeting);
  [one, other] = meeting.people;
});

/** Chooses the second camp, a rival of both, on the list of camps. */
async function chooseLand(person: Person): Promise<void> {
  await person.go('活动', '仙域争锋');
  // A rare prize of the automatic treasure box may open above it.
  await person.goBack('CrossRivalEntrancePanel');
  // The pattern matches one touch group per camp, and index 1 is the second. The touch goes to the
  // middle of that group, converted from its own coordinates to those of the screen.
  const land = person.find(/EntranceItem.touchGroup/)[1];
  await person.touch(land.localToGlobal(land.width / 2, land.height / 2));
}

/** What a player sees of another one in the rivals' land. */
const seen = (by: Person, who: Person) => by.modules.RaidMgr.mCrossRivalRaid!.mEntityList.get(who.me.id)?.m_Info.status;

/** Waits until both players see the other one like this, for at most 30 seconds. */
async function waitFor(status: MapEntityStatus): Promise<void> {
  // Compares the view of `one` with the defeated player's own view. An entity missing from a list
  // gives undefined, which counts as not there yet.
  const states = () => [seen(one, other), seen(other, other)];
  // Checks before each second, so it passes no time if both states already fit.
  for (let second = 0; second < 30 && states().some((state) => state !== status); second++) await pass!(1);
  expect(states()).toEqual([status, status]);
}

test("rivals' land: a defeated player who loses the line disappears, and returns defeated for all", async () => {
  await one.gm('rivals 2');
  await one.gm('stage 1 100');
  server!.step(one.me.id, (context) => {
    // `splice(0)` empties the war's own list and loops over the removed bots. Each must also leave
    // the fighters of its field, if it has one, or it would still stand there.
    for (const bot of warOf(context).bots.splice(0)) bot.field?.fighters.delete(bot.id);
  });
  for (const [i, person] of [one, other].entries()) {
    await person.gm('give 310 1');
    await chooseLand(person);
    await person.touch(/sureBtn/);
    const map = person.placeOf(/mapTouch/);
    // The second player goes 20 px further right, so that both stand close together but not on the
    // same point.
    await person.touch({ x: map.x + 20 * i, y: map.y + 110 });
    await person.touch(/goBtn/);
    await pass!(2);
  }
  // Newcomers cannot be attacked for half a minute.
  await pass!(31);
  await one.touch(/clickGr .*乙水/);
  await one.touch(/fightBtn/);
  await waitFor(MapEntityStatus.Dead);

  await other.loseLine(1);
  // Undefined means that the entity has left the list of `one`, not merely that its status has
  // changed.
  expect(seen(one, other)).toBeUndefined();
  await chooseLand(other);
  await pass!(1);
  // Coming back must not heal: both clients see the old defeat again.
  expect([seen(one, other), seen(other, other)]).toEqual([MapEntityStatus.Dead, MapEntityStatus.Dead]);
  expect(other.find(/rebornBtn/)).toHaveLength(2);
  // Nobody touches a reborn button, so the player has to revive without help within the 30 seconds
  // of `waitFor`.
  await waitFor(MapEntityStatus.None);
});

test("rivals' land: a player reads what others write in the chat", async () => {
  for (const person of [one, other]) await person.touch(/chatGroup/);
  await one.write('守住阵眼');
  await one.touch(/sendBtn/);
  expect(other.words).toMatch(/ 守住阵眼 /);
});

async function goToIsland(person: Person): Promise<void> {
  await person.go('活动', '海岛争夺');
  // The ore of the last war.
  if (person.windows.at(-1) === 'CostTipsView') await person.goBack();
}

/** Opens the window of the teams on the island. */
async function openTeams(person: Person): Promise<void> {
  await goToIsland(person);
  await person.touch(/ExQueue.closeBtn/);
  await person.touch(/followBtn/);
}

test('island war: a captain who loses the line for some seconds still leads his follower', async () => {
  await one.gm('island 2');
  server!.step(one.me.id, (context) => {
    const { war } = live(context)!;
    war.think = () => {};
    // Without bots, the application and the consent below concern just the two players.
    for (const { id, isBot } of war.people) if (isBot) war.leave(id);
  });
  server!.attemptEach(other.me.id, 'entered');
  await other.gm('give 301 1');
  await openTeams(other);
  // The application has to come first, because `one` can only agree to one that is already on the
  // list.
  await other.touch(/applyBtn/);
  await openTeams(one);
  await one.touch(/WindowTabBarItem 我的队伍/);
  await one.touch(/agreeBtn/);
  await one.loseLine(10);
  await openTeams(one);
  await one.touch(/WindowTabBarItem 我的队伍/);
  // The follower's name on the captain's own team tab shows that the team has outlived the 10
  // seconds offline.
  expect(one.words).toContain('乙水');
});

test('island war: an emoji in the chat reaches the other players', async () => {
  for (const person of [one, other]) {
    await goToIsland(person);
    await person.touch(/chatEntrance/);
  }
  await one.touch(/全场/);
  await one.touch(/ChatPanel.emoji/);
  await one.touch(/ChatEmoji/);
  await other.goBack();
  // The emoji is recognised by its word in the text that `other` sees.
  expect(other.words).toContain('微笑');
});
