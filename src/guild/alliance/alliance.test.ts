/*
 * Plays the guild feature through its real windows and model against a simulated server. A test
 * changes the server's state in `step`, lets time run with `pass`, and then checks the model, the
 * open windows and the tips. The session is shared, so the order of the tests matters: the
 * leader's test creates the guild from which the following test dismisses the player. Changes to
 * the server's behaviour must therefore be undone before a test ends. The sorting test and the
 * check of the window classes work without the session.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { changed, type Guild, guildStore, guildsOf } from '../../../sandbox/alliance/guilds';
import { peopleOf } from '../../../sandbox/bots/people';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { wordsOf } from '../../../sandbox/testing/robot/screen';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { BaseEuiView, type WindowClass } from '../../core/view/BaseEuiView';
import { type DisplayObject, TouchEvent } from '../../engine';
import type { PopupScrollList2 } from '../../ui/popups/lists/PopupList';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { isOpen, openWindow } from '../../ui/windows';
import * as daily from '../daily';
import * as guildBattle from '../guildBattle';
import * as hunting from '../hunting';
import * as support from '../support';
import type {
  AllianceApplyForCell,
  AllianceApplyForView,
  AllianceEntrancePanel,
  AllianceInfoView,
  AlliancePlayerCell,
} from '.';
import * as alliance from '.';
import type { Member } from './messages';
import { SortBy, sorted } from './order';
import { capacity, Identity } from './rules';

let playing: Playing;
/**
 * A function, because the model is looked up at each use and not while the file loads, before the
 * session has started.
 */
const model = () => GameModules.AllianceModel;
const tap = (target: DisplayObject) => target.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
const view = <View>(name: Parameters<typeof isOpen>[0]) =>
  GameModules.ViewManager.getView(registry.get(name) as never) as unknown as View;

// Runs once, so level, items and guild membership carry over from one test to the next.
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 15');
  await playing.gm('give 1 5000');
  await playing.pass(1);
});

test('members are sorted by rank, then online status, then last logout', () => {
  // 04:00 UTC is noon at UTC+8. Going back 16 hours from there gives 20:00 on the previous day, so
  // `yesterday` lies on another calendar day although less than 24 hours have passed.
  const noon = Date.UTC(2026, 4, 6, 4);
  const day = 86_400_000;
  const yesterday = noon - 16 * 3_600_000;
  // The power also serves as the weekly donation, so one number per member is enough for both
  // orders.
  const one = (playername: string, identity: Identity, logouttime: number, power: number) =>
    ({ playername, identity, logouttime, power, weekdonate: power }) as Member;
  const members = [
    one('A', 2, yesterday, 5),
    one('B', 2, yesterday - 500, 900),
    one('C', 2, noon - 4 * day, 50),
    one('D', 1, 0, 1),
    one('E', 2, noon - 5 * day, 70),
    one('F', 2, 0, 3),
    one('G', 2, 0, 8),
    one('L', 0, noon - 5 * day, 1),
  ];
  const order = (by: SortBy, isFlipped = false) =>
    sorted(members, by, isFlipped, noon)
      .map(({ playername }) => playername)
      .join('');
  // L with identity 0 and D with 1 lead. Of the others, G and F are online, B and A left
  // yesterday, and E and C have been away for five and four days.
  expect(order(SortBy.Rank)).toBe('LDGFBAEC');
  // Flipped, the order by power ends with the strongest member, B with 900.
  expect(order(SortBy.Power, true).at(-1)).toBe('B');
  // The three online members may come in any order. After them the latest logout is first: A, then
  // B half a second earlier, then C four days ago.
  expect(order(SortBy.Time, true)).toMatch(/^[DFG]{3}ABC/);
  expect(order(SortBy.Donation)[0]).toBe('B');
});

test('a player finds a guild, is accepted and leaves it again', async () => {
  // The number of requests for help on the main screen depends on the members.
  const helpChanged = vi.fn();
  // The function is also passed as the owner of the listener, so that `removeAll(helpChanged)` can
  // remove it at the end.
  MessageCenter.ins().addListener(MessageDef.Guild_Assist_Update, helpChanged, helpChanged);
  openWindow('AllianceApplyForView');
  await playing.pass(1);
  const list = view<AllianceApplyForView>('AllianceApplyForView').list;
  expect(list.dataProvider?.length).toBe(5);
  const needLevels = (needLevel: number): void =>
    playing.server.step(playing.me.id, (context) => {
      for (const guild of guildsOf(context)) changed(context, guild).needLevel = needLevel;
    });
  // No guild accepts the player at level 15 now, so applying to all of them must end in a tip.
  needLevels(999);
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  tap(view<AllianceApplyForView>('AllianceApplyForView').allBtn);
  await playing.pass(1);
  // The list gets no answer during this time. The comparison below expects exactly one tip, so the
  // silence must not add another.
  playing.server.trouble = { guildList: 'silent' };
  await playing.pass(50);
  playing.server.trouble = {};
  expect(told.mock.calls.map(([words]) => words)).toEqual(['这些仙盟暂时都不能申请']);
  needLevels(1);
  // Requests the list again, so that the rows know the lowered level.
  model().sendGetApplyForList();
  await playing.pass(1);
  // A guild fills up while the player looks at it.
  const [row] = list.children as unknown as AllianceApplyForCell[];
  const change = (change: (guild: Guild) => void): void =>
    playing.server.step(playing.me.id, (context) => {
      change(changed(context, guildsOf(context).find(({ id }) => id === row.data.id)!));
    });
  let members: Guild['members'] = [];
  change((guild) => {
    members = guild.members;
    // Repeats one member until the guild is full, as only the number counts here. The real members
    // are kept in `members` and put back after the check.
    guild.members = Array.from({ length: capacity(GameModules.Config, guild.level) }, () => members[0]);
  });
  tap(row.applyBtn);
  await playing.pass(1);
  // The single tap must show the tip, change the text of the row and hide its button.
  expect([told.mock.lastCall, row.stateLab.text, row.applyBtn.visible]).toEqual([['仙盟人数已满'], '已满员', false]);
  change((guild) => {
    guild.members = members;
  });
  const [quick] = model().searchGuild('青竹');
  // The search also takes an id written as text and finds the same guild.
  expect(model().searchGuild(String(quick.id))).toEqual([quick]);
  const done = vi.fn();
  model().sendGuildDetail(quick.id, (guild) => openWindow('AllianceOtherGuildInfo', guild));
  await playing.pass(1);
  expect(isOpen('AllianceOtherGuildInfo')).toBe(true);
  // Opens a third window of a player without a guild, so that the check below proves that joining
  // closes all three.
  openWindow('AllianceCreateView', () => {});
  model().sendApplayFor(quick.id, done);
  await playing.pass(1.5);
  const entrance = ['AllianceOtherGuildInfo', 'AllianceApplyForView', 'AllianceCreateView'] as const;
  expect(entrance.filter((name) => isOpen(name))).toEqual([]);
  expect([done.mock.calls.length, model().getGuildId(), model().getIdentity()]).toEqual([1, quick.id, Identity.Member]);
  // `quick` comes from the list before joining, so the player himself is the one added to its
  // count.
  expect(model().getMemberList()).toHaveLength(quick.playercount + 1);
  expect(helpChanged).toHaveBeenCalled();
  // Forgets the calls caused by joining; otherwise the check after leaving would pass without a
  // new one.
  helpChanged.mockClear();

  openWindow('AllianceInfoView');
  await playing.pass(0.5);
  model().sendQuitAlliance();
  // Leaving twice in a row must have the same result as leaving once.
  model().sendQuitAlliance();
  await playing.pass(1);
  expect([model().isHaveAlliance(), isOpen('AllianceInfoView'), model().isCanApplayFor()]).toEqual([
    false,
    false,
    false,
  ]);
  expect(helpChanged).toHaveBeenCalled();
  MessageCenter.ins().removeAll(helpChanged);
  // The next application is possible 3,600,000 ms, which is one hour, after leaving.
  expect(model().getApplyTime()).toBe(model().alliancePlayerData!.leaveTime + 3_600_000);
});

test('a leader accepts, promotes and dismisses members, and a refusal leaves his window unchanged', async () => {
  // The waiting period of the previous test is still running, so this also shows that it does not
  // prevent creating a guild.
  model().sendAllianceCreate('云游');
  await playing.pass(1.5);
  expect([model().getIdentity(), model().allianceInfo?.summary.name]).toEqual([Identity.Leader, '云游']);
  const [guest] = peopleOf(playing.server, playing.server.worldOf(playing.me));
  playing.server.step(playing.me.id, (context) => {
    const all = guildsOf(context).map((guild) => changed(context, guild));
    // The guest comes from the server's existing people and may already be in a guild. He is taken
    // out of each one before he applies to the last guild, the one just created.
    for (const guild of all) guild.members = guild.members.filter(({ playerid }) => playerid !== guest.id);
    all.at(-1)!.applicants.push({ playerid: guest.id, at: 0 });
  });
  openWindow('AllianceApplyForListView');
  await playing.pass(1);
  expect(model().getMemberApplylist()).toHaveLength(1);
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  model().seedHandleApply(guest.id, 1);
  model().seedHandleApply(guest.id, 1);
  await playing.pass(1.5);
  expect(tips, 'a second tap sends no request').not.toHaveBeenCalled();
  // The guest has moved from the applicants to the members, with identity 2.
  expect([model().getMemberApplylist().length, model().getMemberInfoByID(guest.id)?.identity]).toEqual([0, 2]);
  model().sendSetIdentity(guest.id, Identity.Deputy);
  await playing.pass(1);
  expect(model().getMemberInfoByID(guest.id)?.identity).toBe(Identity.Deputy);

  const { trouble } = playing.server;
  // The server refuses the change, so the setting must still be off afterwards.
  trouble.guildAuto = 'refused';
  model().seedAutoAdd(1);
  await playing.pass(1);
  expect(model().isAutoAdd()).toBe(false);
  // The next test switches the same setting on and needs the server to accept it.
  delete trouble.guildAuto;

  openWindow('AllianceInfoView');
  await playing.pass(1);
  // Two rows: the leader and the accepted guest.
  expect(view<AllianceInfoView>('AllianceInfoView').playerList.list.dataProvider?.length).toBe(2);
  tap(view<AllianceInfoView>('AllianceInfoView').donateBtn);
  await playing.pass(0.5);
  const isFree = () => GameModules.RedManager.getKeyRedStatu(RedTrees.GuildTree, 'GuildDonate');
  expect(isFree(), 'the first donation of the day').toBe(true);
  model().sendDonate();
  // Sent before the first reply. The counts below, 1 donation and 20 experience, show that only
  // one of the two took effect.
  model().sendDonate();
  await playing.pass(1);
  expect(isFree()).toBe(false);
  expect([model().alliancePlayerData?.donateCount, model().allianceInfo?.exp]).toEqual([1, 20]);
});

test('a player dismissed while disconnected has no guild and none of its settings after the reconnection', async () => {
  model().seedAutoAdd(1);
  await playing.pass(1);
  expect(model().isAutoAdd()).toBe(true);
  playing.server.step(playing.me.id, ({ server }) => {
    // The guild disappears on the server, and the client learns of it from the record below, which
    // contains no `guild`, as after a reconnection.
    guildStore(server).remove(model().getGuildId());
  });
  model().initData({ own: { leaveTime: 0, donateCount: 0, bossAssist: 0 }, applied: [] });
  await playing.pass(0.5);
  expect([model().isHaveAlliance(), model().isAutoAdd(), isOpen('AllianceInfoView')]).toEqual([false, false, false]);
});

test("the signs of the guild's buildings can be tapped, also behind members", async () => {
  await playing.gm('guild');
  openWindow('AllianceEntrancePanel');
  await playing.pass(2);
  const ground = view<AllianceEntrancePanel>('AllianceEntrancePanel');
  for (const item of [ground.huntingItem, ground.guileBattleItem, ground.shopItem]) {
    // The point lies right of the middle and near the lower edge: for a sign of 100 by 50 it is
    // (70, 40).
    const { x, y } = item.localToGlobal(item.width * 0.7, item.height - 10);
    expect(item.contains(playing.stage.hitTest(x, y)!)).toBe(true);
  }
  ground.CloseSelf();
});

test('members in front of the hall stand beside the signs, and the elves at their left are complete', async () => {
  await playing.gm('guild');
  openWindow('AllianceEntrancePanel');
  await playing.pass(2);
  const { yard, scienceItem, taskItem } = view<AllianceEntrancePanel>('AllianceEntrancePanel');
  const signs = [scienceItem.parent!, taskItem.parent!];
  // Figures have no size in tests. Their hair rises 20 px above the touch area, and the wings of an elf reach 155 px to the left.
  for (const guest of yard.children) {
    const hair = guest.localToGlobal(guest.width / 2, -20);
    // Whatever lies at the height of the hair must not belong to either column of signs, or the
    // figure would cover a sign.
    const hit = playing.stage.hitTest(hair.x, hair.y)!;
    expect(signs.some((column) => column.contains(hit))).toBe(false);
    const wing = guest.localToGlobal(guest.width / 2 - 155, 0);
    // The tip of the wing must lie right of the left edge of the yard's parent, or it would be cut
    // off.
    expect(wing.x).toBeGreaterThan(yard.parent!.localToGlobal(0, 0).x);
  }
  GameModules.ViewManager.closeAllPopUp();
});

test('the menu of a member stays beside him when the order changes, and its questions name him', async () => {
  await playing.gm('guild');
  openWindow('AllianceInfoView');
  await playing.pass(1);
  const { list } = view<AllianceInfoView>('AllianceInfoView').playerList;
  const names = () => (list.children as AlliancePlayerCell[]).map(({ data }) => data.playername);
  const before = names();
  // Opens the menu of the second row, whose member must stay there while the menu is open.
  tap((list.children as AlliancePlayerCell[])[1].moreBtn);
  playing.server.step(playing.me.id, (context) => {
    const guild = changed(context, guildsOf(context).find(({ id }) => id === model().getGuildId())!);
    // The fifth member in the displayed order becomes deputy, which should move him up to the
    // second row.
    guild.members.find(({ playerid }) => playerid === list.dataProvider!.getItemAt(4).playerid)!.identity =
      Identity.Deputy;
  });
  await playing.pass(31);
  // Enough time has passed for the new rank to arrive, yet the order must wait for the menu to
  // close.
  expect(names()).toEqual(before);
  const menu = view<AllianceInfoView>('AllianceInfoView').children.at(-1) as PopupScrollList2;
  tap(menu.popupList.children.at(-1)!);
  await playing.pass(1);
  expect(wordsOf(GameModules.ViewManager.getView(WarnWin)!)).toContain(before[1]);
  expect(names()[1], 'the list follows as soon as the menu has closed').toBe(before[4]);
  GameModules.ViewManager.close(WarnWin);
  await playing.pass(31);
  expect(names()[1]).toBe(before[4]);
});

test("the guild's power is the one that the server sends, or otherwise the sum of all members", async () => {
  const sum = model().allianceInfo!.summary.totalPower;
  expect(sum).toBeGreaterThan(0);
  // 1 is a power sent by the server and must be shown as it is. 0 means that none was sent, so
  // `totalPower || sum` expects the sum.
  for (const totalPower of [1, 0]) {
    const { allianceInfo } = model();
    playing.server.step(playing.me.id, ({ push }) =>
      push('guild', { ...allianceInfo!, summary: { ...allianceInfo!.summary, totalPower } }),
    );
    await playing.pass(1);
    expect(model().allianceInfo!.summary.totalPower).toBe(totalPower || sum);
  }
});

test('an open page keeps the newest messages, and all requests for help that are still open', async () => {
  await playing.gm('guild');
  await playing.pass(1);
  const playerId = model().getMemberList()[1].playerid;
  const talk = { type: 2, chatinfo: { str: '早' } };
  const ask = (finish: boolean) => ({ type: 1, assistData: { type: 3 as const, name: '安', avatar: 1, finish } });
  // The remainder of the uid selects the kind: 0 and 1 are talk, 2 is a finished request and 3 an
  // open one. Of 500 records, 125 are open requests and 375 are others.
  const kinds = [talk, talk, ask(true), ask(false)];
  playing.server.step(playing.me.id, ({ push }) => {
    for (let uid = 10_000; uid < 10_500; uid++)
      push('guildRecord', { record: { uid, time: uid, playerId, ...kinds[uid % 4] } });
  });
  await playing.pass(1);
  const records = model().getRecordDataList()!;
  const isOpen = ({ assistData }: (typeof records)[0]) => !!assistData && !assistData.finish;
  const others = records.filter((record) => !isOpen(record));
  // The lower limit leaves out requests that the guild already had before the push.
  expect(records.filter((record) => isOpen(record) && Number(record.uid) >= 10_000)).toHaveLength(125);
  expect(others).toHaveLength(100);
  // 10,499 is an open request, so the newest other record is 10,498. Each four uids hold three
  // others: 33 groups back to 10,368 give 99, and 10,366 is the hundredth, as 10,367 is open
  // again.
  expect([others[0].uid, others.at(-1)!.uid]).toEqual([10_366, 10_498]);
});

test('every guild window declares that it requires a guild', () => {
  // These four are meant for players without a guild, or show other guilds.
  const open = ['AllianceRankView', 'AllianceOtherGuildInfo', 'AllianceApplyForView', 'AllianceCreateView'];
  const all = [alliance, daily, support, hunting, guildBattle].flatMap((room) => Object.entries(room));
  // The rooms also export values that are not classes, so the type is checked before the prototype
  // is used.
  const windows = all.filter(([, type]) => typeof type === 'function' && type.prototype instanceof BaseEuiView);
  const others = windows.filter(([, type]) => !(type as unknown as WindowClass).NEEDS_GUILD).map(([name]) => name);
  // Windows with results of fights close automatically.
  expect(others.filter((name) => !name.endsWith('SettlementPanel')).sort()).toEqual(open.sort());
});
