/*
 * Plays several clients against one server and checks that each sees what the others do. The tests
 * operate the game as players would, by touching parts found by name or text, and read the words
 * on the screen. The three players are created once and keep their progress and place, so a test
 * that cuts a connection has to restore it.
 */
import { beforeAll, expect, test } from 'vitest';
import { meet } from '../../sandbox/testing/together/meet';
import type { Person } from '../../sandbox/testing/together/Person';

// Three friends of one server visit the same places.

let [one, other, third]: Person[] = [];
let people: Person[];
let pass: (seconds: number) => Promise<void>;

beforeAll(async () => {
  ({ people, pass } = await meet(60, '甲木', '乙水', '丙火'));
  [one, other, third] = people;
});

test('friends who meet on a map see each other at once', async () => {
  // The first round goes to the place that `go` reaches without arguments, the second to a map of
  // the dungeon.
  for (const map of [[], ['秘境', 'fbmenu_banner_lxdh']]) {
    for (const each of people) await each.go(...map);
    await pass(2);
    // Checks every pair, including the player's own name on his own screen.
    for (const each of people) for (const { me } of people) expect(each.words).toContain(me.name);
  }
});

test('the buttons of a player who has walked through the dungeon are where he stands', async () => {
  for (const each of [one, other]) await each.go('秘境', 'fbmenu_banner_jjgc');
  // Each time he enters at another place. Beside the edge of the screen, buttons cover him.
  const isCovered = (): boolean => !one.find(/clickGr 乙水/).some((part) => part.localToGlobal(0, 0).x < 480);
  // Entering again gives another place; after ten tries the test goes on with what it has.
  for (let tries = 0; tries < 10 && isCovered(); tries++) await other.go('秘境', 'fbmenu_banner_jjgc');
  // The place before walking, against which the distance is measured.
  const camp = one.placeOf(/clickGr 乙水/);
  const place = () => one.placeOf(/clickGr 乙水/);
  // Other people, monsters and a portal may stand in his way.
  const ways = [200, 260, 320, 380, 440, 500].flatMap((x) => [420, 450, 480].map((y) => ({ x, y })));
  for (let tries = 0; tries < 4 && camp.y - place().y <= 300; tries++) {
    // Every third spot is tried, because three spots share an x. If all 18 are ground, the four
    // tries aim at x = 200, 260, 320 and 380.
    await other.touch(ways.filter((at) => other.isGround(at))[3 * tries]);
    await pass(5);
  }
  expect(camp.y - place().y, 'he has walked').toBeGreaterThan(300);
  await one.touch(/clickGr 乙水/);
  // He is more than 300 px from where he entered, so a button that had stayed there would miss the
  // limit of 200.
  expect(Math.abs(one.placeOf(/BtnPart.infoBtn/).y - place().y)).toBeLessThan(200);
  await one.touch(/BtnPart.infoBtn/);
  expect([one.windows.at(-1), one.words]).toEqual(['OtherPlayerInfoPanel', expect.stringContaining('乙水')]);
});

test('whoever comes too late on a farm is told, and sees the farm as it is', async () => {
  const TOO_LATE = '来晚了一步';
  const STEAL = /BlockItem.stealBtn/;
  const visit = async (guest: Person) => {
    await guest.touch(/MainPanel.stealBtn/);
    await guest.touch(/LandStealItem 甲木/);
    await pass(4);
  };
  const steal = async (thief: Person) => {
    await thief.touch(STEAL);
    await thief.touch(/actBtn/);
  };
  for (const each of people) await each.go('洞府', 'ltrk_bm_lt');
  await one.gm('farm sown');
  for (const guest of [other, third]) {
    await guest.gm('give 32 100');
    await visit(guest);
    await guest.touch(/growingGr/);
  }
  // Both touch at the same moment, so either may be the first. The news are sorted before the
  // comparison for that reason: one player has none, the other is told that he was too late.
  await Promise.all([other.touch(/speedUpBtn/), third.touch(/speedUpBtn/)]);
  await pass(4);
  expect([other.news, third.news].sort()).toEqual(['', TOO_LATE]);
  for (const guest of [other, third]) expect(guest.find(STEAL), 'the crop is ripe').toHaveLength(1);

  // The farm is changed from outside, so both guests leave and visit it again.
  await one.gm('farm ripe');
  for (const guest of [other, third]) {
    await guest.touch(/returnBtn/);
    await visit(guest);
  }
  // Here the order is fixed: the second thief must find the crop taken.
  await steal(other);
  await steal(third);
  expect(third.news).toBe(TOO_LATE);
  await one.gm('dress 600 7');
  await one.touch(/stealingGr/);
  await one.touch(/fightBtn/);
  await one.goBack('LandMainPanel');
  expect(other.news).toBe('灵鼠空手而归');
  // With the thief driven off, he is offered as many crops to steal as the owner has to harvest.
  expect(other.find(STEAL), 'the mouse is gone').toHaveLength(one.find(/harvestBtn/).length);
  await other.touch(/logBtn/);
  await other.touch(/斗法记录/);
  expect(other.words).toContain('甲木');
});

test('a guest sees what happens in a home, and disappears when he closes his page', async () => {
  const board = async (guest: Person) => {
    guest.modules.HomelandModel.openMessageBoard(one.me.id);
    await pass(1);
  };
  await one.gm('homeland 10');
  await one.go('洞府', 'ltrk_bm_hzg');
  await one.touch(/inviteBtn/);
  // Posts the invitation to the world chat, where the guests find it and follow its link.
  await one.touch(/currentCell/);
  for (const guest of [other, third]) {
    await guest.gm('homeland 3');
    await guest.go('chatGroup');
    await guest.touch(/goto/);
  }
  await pass(5);
  for (const each of people) for (const { me } of people) expect(each.words).toContain(me.name);

  for (const each of [one, other]) await board(each);
  await other.touch(/btnMsg/);
  await other.write('你好');
  await other.touch(/sureBtn/);
  // The host deletes the message before its writer revokes it. Whichever comes second must do no
  // harm, and the text must be gone from both boards.
  await one.touch(/deleteBtn/);
  await other.touch(/revokeBtn/);
  for (const each of [one, other]) expect(each.words).not.toContain('你好');

  await one.goBack();
  other.cutLine();
  // The server needs a moment to notice the lost connection and take the guest out of the home.
  await pass(2);
  expect(one.words).not.toContain('乙水');
  await other.findLine();
});

test('the member list of a guild shows who has gone, and the guild counts the power of all', async () => {
  await one.gm('guild 山水');
  await other.go('仙盟');
  await other.write('山水');
  await other.touch(/searchBtn/);
  await other.touch(/ApplyForCell.applyBtn/);
  await one.go('仙盟', 'hallItem');
  await one.touch(/memberBtn/);
  await one.touch(/审核申请/);
  // Refuses applicants until none is left, as there may be others besides the friend.
  while (one.find(/ForListCell.cancelBtn/).length) await one.touch(/ForListCell.cancelBtn/);
  // He can soon apply again.
  await pass(31);
  await other.touch(/ApplyForCell.applyBtn/);
  while (one.find(/ForListCell.confirmBtn/).length) await one.touch(/ForListCell.confirmBtn/);
  await one.goBack();
  const isOnline = () => /乙水 战力 \S+ 在线/.test(one.words);
  expect(isOnline()).toBe(true);
  // Keeps the first power shown on the page. It must no longer appear there once the friend has
  // put on better equipment.
  const before = /战力 \S+/.exec(one.words)![0];
  await other.gm('dress 600 7');
  other.cutLine();
  // The open list has to change by itself: the host touches nothing between the two checks.
  await pass(32);
  expect([isOnline(), one.words.includes(before)]).toEqual([false, false]);
  // Reconnects the friend, so that he is online again when the test ends.
  await other.findLine();
});
