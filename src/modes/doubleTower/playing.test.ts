/*
 * Plays the double tower mode from end to end: a client is driven through its windows and models
 * while its server runs alongside and can be inspected directly. The tests share one session, so
 * points, tickets, line-up, log and an open match carry over from one test to the next, and their
 * order matters. Time moves on through playing.pass, so an answer or a window can be expected only
 * after a pass that is long enough. Expectations compare the client's model and windows with the
 * player's record on the server.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { peopleOf } from '../../../sandbox/bots/people';
import { note } from '../../../sandbox/doubleTower/battles';
import { ownTest, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { SocketClient } from '../../net/socket/SocketClient';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import type { ValhallaFormationSkillItem } from '../valhalla/board';
import { take, upgradeCost } from './battle/cards/actions';
import { DoubleTowerFormationInfoPanel } from './battle/cards/infoPanels';
import { DoubleTowerBattleLayer } from './battle/layer/DoubleTowerBattleLayer';
import { RANKED_BATTLE } from './constants';
import { keepRevenge } from './keptResult';
import { DoubleTowerLogPanel } from './ladder/DoubleTowerLogPanel';
import { DoubleTowerFormationView } from './ladder/DoubleTowerPlayerInfoPanel';
import { DoubleTowerRankSettlementView } from './ladder/DoubleTowerRankSettlementView';
import { DoubleTowerSettlementView } from './ladder/DoubleTowerSettlementView';
import { DoubleTowerMainPanel } from './lineup/DoubleTowerMainPanel';
import { DoubleTowerTeamCopy } from './lineup/DoubleTowerTeam';
import { DoubleTowerBattleMatchingPanel } from './matching/DoubleTowerBattleMatchingPanel';
import { DoubleTowerStartBattlePanel, DoubleTowerStartRankBattlePanel } from './matching/starts';
import { type RankLog, Season } from './messages';

/**
 * Assigned only in the first hook, so the helpers below are functions that look things up when
 * called, not constants.
 */
let playing: Playing;
const views = () => GameModules.ViewManager;
const model = () => GameModules.DoubleTowerModel;
/**
 * Count as the client knows it, so a check on it also proves that the change has reached the
 * client.
 */
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * The player's record on the server itself. Writing to it bypasses the client, which learns of the
 * change only through a later message.
 */
const own = () => playing.me.doubleTower;

/** Runs the battle for some seconds and then destroys the ship of one side. */
async function fight(loser: 1 | 2, seconds = 15): Promise<void> {
  // Needs an open battle that is already running, otherwise Instance below is empty. The loser is
  // a side number: fight(2) is a victory for the player on side 1, fight(1) a defeat.
  await playing.pass(seconds);
  const battle = DoubleTowerBattleLayer.Instance!.battle;
  battle.entities.GetChariotEntity(loser).SetNowHp(0, 0);
  // The end of the battle is noticed while time passes, and the settlement window that the callers
  // look up needs this time to open.
  await playing.pass(3);
}

async function reconnect(): Promise<void> {
  // Cut from the server's end, so the client experiences a lost connection and not a deliberate
  // logout.
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  // Picks the notice by its class name, so other windows, such as an open settlement, survive the
  // reconnection.
  views().closeEach((type) => type.name === 'SessionNotice');
  await playing.pass(0.5);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 42');
  await playing.gm('heroes 30');
  await playing.gm('doubletower');
  // The answers to the commands above must have arrived before the first test reads the model.
  await playing.pass(2);
});

beforeEach(async () => {
  // A window left over from the previous test could otherwise satisfy isOpen or getView in the
  // next one.
  views().closeAll();
  await playing.pass(0.5);
});

test('a normal battle runs from the entrance to the reward, and the first one waits until a card has been taken', async () => {
  GameModules.GuideUtil.Init();
  const panel = views().open(DoubleTowerMainPanel)!;
  await playing.pass(1);
  tap(panel.matchBtn);
  await playing.pass(1);
  tap(views().getView(DoubleTowerStartBattlePanel)!.battleBtn);
  // Covers the search for an opponent and the opening of the battle layer.
  await playing.pass(12);
  expect([isOpen('DoubleTowerBattleLayer'), model().getEnemyName().length > 0]).toEqual([true, true]);
  const { battle, controls, sellHeroInBattle } = DoubleTowerBattleLayer.Instance!;
  const { NowFrame: start } = battle.data;
  await playing.pass(1);
  // A whole second has passed without a single frame: the battle stands still until the card is
  // taken.
  expect(battle.data.NowFrame).toBe(start);
  tap(controls.heroList.getElementAt(1)!);
  await playing.pass(1);
  // More than 30 frames must follow within the second, so a battle that only moves on by a step or
  // two does not pass.
  expect(battle.data.NowFrame).toBeGreaterThan(start + 30);
  // Sells the hero from the tapped card, so that the price and the icons are measured without him.
  battle.entities.GetCampHeroes(1)[0].sellSelf();
  await playing.pass(0.2);
  // His talent makes the next level of the ship cheaper, and has an icon.
  const thrifty = 126_451;
  // Price and number of icons are taken before the hero arrives, because both later checks refer
  // to them. With a price of 30 the label must read 22 while he is there and 30 again after his
  // sale.
  const price = upgradeCost(battle, 1)!;
  const icons = () => controls.ourHead.buffList.numElements;
  const before = icons();
  take(battle, 1, thrifty);
  await playing.pass(0.2);
  expect([controls.upgradeLab.text, icons()]).toEqual([`${price - 8}`, before + 1]);
  // Taken out of the layer by destructuring, the method has lost its object, so call supplies it
  // again.
  sellHeroInBattle.call(DoubleTowerBattleLayer.Instance, thrifty);
  await playing.pass(0.2);
  expect([controls.upgradeLab.text, icons()]).toEqual([`${price}`, before]);
  // First tries an empty list of heroes and then the original one. That order matters, since the
  // second round also puts the list back for the rest of the battle.
  const { setup } = battle.data.sides[1];
  const canRefresh = [[], setup.heroes].map((heroes) => {
    Object.assign(setup, { heroes });
    controls.UpdateCoinNum();
    return controls.refreshBtn.enabled;
  });
  expect(canRefresh, 'new cards are offered only while there are some').toEqual([false, true]);
  const { NowFrame } = battle.data;
  // The bubble stays open on purpose: the end of the battle has to close it, which is checked
  // after the fight.
  CommonDescPop.show({ titleText: '', descText: '', bindNode: controls.ourHead });
  await playing.pass(1);
  expect(battle.data.NowFrame, 'the battle goes on while the player reads').toBeGreaterThan(NowFrame + 30);
  await fight(2);
  expect(isOpen('CommonDescPop')).toBe(false);
  const settlement = views().getView(DoubleTowerSettlementView)!;
  const [reward] = GameModules.Config.DoubleTowerBaseConfig!.battleWinRewards;
  // Read while the settlement is still open, as the reward is credited only after the button has
  // been tapped.
  const owned = held(reward.id);
  // Two taps in a row must pay once: with a reward of 10 the count may rise by 10, not by 20.
  for (let i = 0; i < 2; i++) tap(settlement.certainBtn);
  await playing.pass(1);
  expect(held(reward.id) - owned).toBe(reward.count);
  expect([own().wins, own().prize, isOpen('DoubleTowerBattleLayer')]).toEqual([1, 0, false]);
});

test('a ranked victory gives a star, a defeat takes one, and both cost tickets', async () => {
  // Sets the points to 4, from which the two rounds follow: the victory leads to 5, and the defeat
  // back to 4. Swapping the rounds would break the expected numbers.
  await playing.gm('doubletower 4');
  for (const [loser, point] of [
    [2, 5],
    [1, 4],
  ] as const) {
    const tickets = held(Item.DoubleTowerTicket);
    const start = views().open(DoubleTowerStartRankBattlePanel)!;
    await playing.pass(1);
    tap(start.battleBtn);
    await playing.pass(12);
    const { battle, controls } = DoubleTowerBattleLayer.Instance!;
    // The price is read before the cards are renewed, so it is the one that the first click has to
    // pay.
    const [purse, price] = [battle.rewards.purses[1], battle.data.GetHeroRefreshCostNum(1)];
    purse.coins = 100;
    for (let i = 0; i < 2; i++) {
      controls.OnRefreshClick();
      await playing.pass(0.1);
    }
    // A precision of -1 accepts a difference below 5, which leaves room for coins that arrive
    // during the 0.2 seconds. At a price of 20, a second payment would make it 40 and fail.
    expect(100 - purse.coins, 'a double tap pays for new cards once').toBeCloseTo(price, -1);
    // Places 4 and 5 of the guide's targets are filled only while the purse can pay for them. The
    // list is fetched anew on each call, so it follows the change of the purse.
    const canPay = () => [4, 5].map((place) => !!controls.GetGuideTarget()[place]);
    expect(canPay()).toEqual([true, true]);
    purse.coins = 0;
    expect(canPay(), 'the hand points at nothing that he cannot pay').toEqual([false, false]);
    await fight(loser);
    // Checked before the settlement is confirmed: points and ticket are settled by the end of the
    // battle, not by the button.
    expect([model().myPoint, held(Item.DoubleTowerTicket)]).toEqual([point, tickets - 1]);
    tap(views().getView(DoubleTowerRankSettlementView)!.certainBtn);
    await playing.pass(1);
    expect(isOpen('DoubleTowerBattleLayer')).toBe(false);
  }
});

test('a ranked victory counts although the page restarts before the server has received it', async () => {
  const point = model().myPoint;
  views().open(DoubleTowerBattleMatchingPanel, RANKED_BATTLE);
  await playing.pass(10);
  // Neither request gets an answer, so the client can deliver its victory neither directly nor by
  // asking for the current state.
  playing.server.trouble = { doubleTowerRankEnd: 'silent', doubleTowerInfo: 'silent' };
  await fight(2);
  await playing.pass(16, 1);
  playing.server.trouble = {};
  // The match is still open on the server and the points are unchanged, which proves that the
  // victory has not been counted yet.
  expect([model().myPoint, !!own().match]).toEqual([point, true]);
  views().closeAll();
  // The new page knows neither the opponent nor the request.
  Object.assign(model(), { _enemyId: '', repeatReport: undefined });
  PopPanelMgr.ins().Reset();
  // Reports that no other pop-up is in the way while the result is due. The real method is back
  // before the expectation runs.
  const isBusy = vi.spyOn(PopPanelMgr.ins(), 'isBusy').mockReturnValue(false);
  // The test sends no result itself. This request for the state must be enough to make the client
  // deliver the victory it has kept, which raises the points by one and opens the settlement.
  model().Rpc(RequestId.doubleTowerInfo, {});
  await playing.pass(2);
  isBusy.mockRestore();
  expect([model().myPoint, isOpen('DoubleTowerRankSettlementView')]).toEqual([point + 1, true]);
});

test('the reward is doubled after an advert although the connection was lost meanwhile', async () => {
  // Set before the battle, so that it already holds when the settlement window opens.
  AppInfo.supportAd = true;
  views().open(DoubleTowerBattleMatchingPanel);
  await playing.pass(10);
  await fight(2);
  const [reward] = GameModules.Config.DoubleTowerBaseConfig!.battleWinRewards;
  // Taken after the victory but before anything is claimed, so the difference at the end is the
  // whole reward.
  const owned = held(reward.id);
  // Replaces the advert. The server's count goes up first and the callback follows, so when the
  // client claims the double reward, the server already knows of the advert. An id without a count
  // starts at zero.
  const advert = vi.spyOn(GameModules.AdModel, 'showRewardAd').mockImplementation((id, seen) => {
    playing.server.step(playing.me.id, ({ player }) => {
      player.adverts[id] = (player.adverts[id] ?? 0) + 1;
    });
    seen?.(null);
  });
  // The settlement stays open across the lost connection, and its button must work on the new one.
  await reconnect();
  tap(views().getView(DoubleTowerSettlementView)!.watchAdsBtn);
  advert.mockRestore();
  await playing.pass(1);
  // With a reward of 10 the count rises by 20, and the server keeps no prize that could be claimed
  // again.
  expect([held(reward.id) - owned, own().prize]).toEqual([2 * reward.count, 0]);
});

ownTest('a ranked battle whose page restarts before it has begun can be fought later, also a revenge', async () => {
  // The revenge needs a real person from the player's own world. The test relies on at least one
  // being above level 60.
  const rival = peopleOf(playing.server, playing.server.worldOf(playing.me)).find(({ level }) => level > 60)!.id;
  // Writes a defeat against the rival into the log, which is the entry that the revenge answers at
  // the end.
  playing.server.step(playing.me.id, (context) => void note(context, rival, -1));
  // Without a replacement the spy only counts: the real report is still sent to the server.
  const report = vi.spyOn(model(), 'sendRankBattleFailFinish');
  // Forgets the opponent, as a fresh page would, and asks for the state. The client then finds a
  // match that it knows nothing about and reports it.
  const restart = async (): Promise<void> => {
    Object.assign(model(), { _enemyId: '' });
    model().Rpc(RequestId.doubleTowerInfo, {});
    await playing.pass(30);
  };
  const point = model().myPoint;
  model().sendDoubleTowerRankBattle(1, 1, rival);
  await playing.pass(1);
  for (let i = 0; i < 2; i++) await restart();
  // Both restarts report a defeat, yet the match with the same rival stays open and costs no
  // point, because its battle had not begun.
  expect([report.mock.calls.length, own().match?.info.dbid, model().myPoint]).toEqual([2, rival, point]);

  // The match is already paid.
  await playing.gm(`give ${Item.DoubleTowerTicket} ${-held(Item.DoubleTowerTicket)}`);
  // The player now has no ticket, so the battle can open only if the server resumes the paid
  // match.
  const start = views().open(DoubleTowerStartRankBattlePanel)!;
  await playing.pass(1);
  tap(start.battleBtn);
  await playing.pass(10);
  expect(isOpen('DoubleTowerBattleLayer')).toBe(true);
  // This time the restart interrupts the battle, which counts as a defeat.
  await playing.pass(20);
  await restart();
  const answers = model().logList.filter(({ dbid }) => dbid === rival);
  // The match is closed, and the rival's first entry in the list counts as answered although the
  // revenge itself was lost.
  expect([own().match, answers[0].revenge]).toEqual([null, 1]);
  report.mockRestore();
  await playing.gm('doubletower');
});

test('an empty message about the mode changes nothing', async () => {
  const [point, lineup] = [model().myPoint, model().GetBattleTeamHeros()];
  // Pushes the message without any content, past the handlers that would normally fill it.
  playing.server.step(playing.me.id, ({ push }) => push('doubleTower', undefined));
  await playing.pass(1);
  expect([model().myPoint, model().GetBattleTeamHeros()]).toEqual([point, lineup]);
  // Guards the comparison above, which would also succeed if both values were simply empty from
  // the start.
  expect(point).toBeGreaterThan(0);
});

test('a match with a lost answer can be fought later without new tickets', async () => {
  const tickets = held(Item.DoubleTowerTicket);
  views().open(DoubleTowerBattleMatchingPanel, RANKED_BATTLE);
  await playing.pass(1);
  // Creates a match on the server without the client's knowledge.
  model().sendDoubleTowerRankBattle(1, 1);
  // Closes the matching window before time moves on, so it is gone when the answer arrives.
  views().closeAll();
  await playing.pass(1);
  const { dbid } = own().match!.info;
  // The ticket was paid for the match that the client has missed.
  expect(held(Item.DoubleTowerTicket)).toBe(tickets - 1);
  views().open(DoubleTowerBattleMatchingPanel, RANKED_BATTLE);
  await playing.pass(10);
  // The same opponent and an unchanged number of tickets show that the second search has taken up
  // the open match.
  expect([own().match!.info.dbid, held(Item.DoubleTowerTicket)]).toEqual([dbid, tickets - 1]);
  await fight(2);
  expect(own().match).toBeNull();
});

test('giving up a duel ends it with a result', async () => {
  // An opponent with a single hero is enough. The id comes from the player's own line-up, so it
  // certainly has a configuration.
  const outbound = [{ id: model().GetBattleTeamHeros()[0], level: 3 }];
  model().startDuelBattle({ name: 'Ann', point: 4, outbound, formationSkill: {} });
  await playing.pass(5);
  // Answers the question with yes at once, without showing a window.
  const ask = vi.spyOn(UserWarn.ins(), 'showWarnLabel').mockImplementation((_text, yes) => void yes?.func?.());
  // Call the function directly, because the button has no size without its picture.
  DoubleTowerBattleLayer.Instance!.askToQuit();
  ask.mockRestore();
  await playing.pass(1);
  expect([isOpen('DoubleTowerDuelSettlementView'), isOpen('DoubleTowerBattleLayer')]).toEqual([true, false]);
});

test('a hero can replace another one, but the same character cannot be in the line-up twice', async () => {
  const [first, second, ...others] = model().GetBattleTeamHeros();
  model().ChangeBattleHeroPos(first, second);
  await playing.pass(0.5);
  // Only the first two change places. The destructuring above relies on a line-up of at least two
  // heroes.
  expect(own().lineups[1]).toEqual([second, first, ...others]);
  const rows = GameModules.Config.DoubleTowerHeroConfig!;
  // Finds an owned hero whose group is not in the line-up yet. The group identifies the character,
  // so two different ids can still be the same one.
  const free = model()
    .GetHaveHeroIds()
    .find((id) => !own().lineups[1].some((other) => rows[other]!.group === rows[id]?.group))!;
  model().ExchangeBattleHero(free, first);
  await playing.pass(0.5);
  // The line-up is now second, free and the others. Place 0 refuses the free hero, who already
  // stands at place 1, while the first hero may return to place 1, where he would replace him.
  expect([own().lineups[1][1], model().IsCanExchange(free, 0), model().IsCanExchange(first, 1)]).toEqual([
    free,
    false,
    true,
  ]);
  // The server refuses a hero that the player does not own, and the line-up stays unchanged.
  model().sendDoubleTowerOutbound(1, [model().GetLockHeroIds()[0]]);
  await playing.pass(1);
  expect(model().GetBattleTeamHeros()).toEqual([second, free, ...others]);
});

test('an attack marks no older defeat as avenged, and a new season does not confirm a copied line-up', async () => {
  const lost = { dbid: 'rival', name: 'Ann', score: -1, logtime: 1, revenge: 0 } as const;
  // Notes an attack on this opponent. That alone must not mark the defeats arriving next.
  keepRevenge(lost.dbid);
  // Two defeats by the same opponent that differ only in their time, so a match by id alone would
  // be noticed.
  for (const logtime of [1, 2])
    playing.server.step(playing.me.id, ({ push }) => push('doubleTowerLog', { ...lost, logtime }));
  views().open(DoubleTowerTeamCopy, [{ id: model().GetBattleTeamHeros()[0], level: 1 }]);
  await playing.pass(0.5);
  const attacks = model().logList.filter(({ name }) => name === lost.name);
  expect(attacks.map(({ revenge }) => revenge)).toEqual([0, 0]);
  // The new state reaches the client while the question is open. The window must neither close nor
  // take the line-up over until its button is tapped.
  model().Rpc(RequestId.doubleTowerInfo, {});
  await playing.pass(0.5);
  const copy = views().getView(DoubleTowerTeamCopy)!;
  expect(copy.isShow()).toBe(true);
  tap(copy.copyBtn);
  await playing.pass(1);
  expect(copy.isShow()).toBe(false);
});

test('the highest rank: a cancelled revenge leaves no window behind, a defeat shows the lower rank, and the season can end', async () => {
  const { kingsMinScore } = GameModules.Config.DoubleTowerRankBaseConfig!;
  // Puts the player exactly on the lowest score of the highest rank, so a single lost point leads
  // out of it.
  await playing.gm(`doubletower ${kingsMinScore}`);
  const main = views().open(DoubleTowerMainPanel)!;
  views().open(DoubleTowerStartRankBattlePanel);
  views().open(DoubleTowerLogPanel);
  await playing.pass(0.5);
  // The search has to close the start and log windows but keep the main panel. After cancelling,
  // only the main panel of the three may be left.
  model().revenge({ dbid: 'rival' } as RankLog);
  await playing.pass(0.5);
  tap(views().getView(DoubleTowerBattleMatchingPanel)!.cancelBtn);
  await playing.pass(0.5);
  expect([main.isShow(), isOpen('DoubleTowerStartRankBattlePanel'), isOpen('DoubleTowerLogPanel')]).toEqual([
    true,
    false,
    false,
  ]);

  // Points before and after the battle: from the threshold to one below it. The window must
  // therefore show stars and the icon of the lower rank, not the display of the highest.
  const lost = { ...model().settlementFor(1, []), points: [kingsMinScore, kingsMinScore - 1] } as const;
  const settlement = views().open(DoubleTowerRankSettlementView, lost)!;
  await playing.pass(1);
  expect([settlement.kingGr.visible, settlement.rankStarLayer.visible, settlement.iconImg.source]).toEqual([
    false,
    true,
    settlement.getIconImg(model().getRankAndStar(kingsMinScore - 1).rank),
  ]);

  const start = views().open(DoubleTowerStartRankBattlePanel)!;
  await playing.pass(0.5);
  // Changes the season only in the client and announces it, as no season ends on the server during
  // the test.
  Object.assign(model(), { _seasonState: Season.Closed });
  dispatch(MessageDef.DOUBLETOWER_INFO_UPDATE);
  await playing.pass(0.5);
  expect(start.isShow()).toBe(false);
  // Fetches the real season again, because the following tests use the same model.
  model().Rpc(RequestId.doubleTowerInfo, {});
});

test('revenge without a ticket offers tickets instead of searching for the opponent', async () => {
  const lost = { dbid: 'rival' } as RankLog;
  await playing.gm(`give ${Item.DoubleTowerTicket} ${-held(Item.DoubleTowerTicket)}`);
  // First whether the search is open, then whether there is any open window at all, which stands
  // for the offer of tickets.
  const opens = () => [isOpen('DoubleTowerBattleMatchingPanel'), views().currOpenNumByLayer() > 0];
  await playing.pass(0.5);
  model().revenge(lost);
  await playing.pass(0.5);
  expect(opens()).toEqual([false, true]);
  await playing.gm(`give ${Item.DoubleTowerTicket} 1`);
  views().closeAll();
  model().revenge(lost);
  // Checked without letting time pass: with a ticket in hand the search opens at once.
  expect(opens()[0]).toBe(true);
});

test('a ranked battle costs no tickets for rewards that are no longer given today', async () => {
  await playing.gm(`give ${Item.DoubleTowerTicket} 9`);
  await playing.gm(`give ${Item.Multiplier} 9`);
  const before = own().wins;
  // Leaves exactly one rewarded victory for today: with a limit of 10 the server now has 9. The
  // client learns of it through the request that follows.
  own().wins = GameModules.Config.DoubleTowerBaseConfig!.dailyWinCountMax - 1;
  model().Rpc(RequestId.doubleTowerInfo, {});
  await playing.pass(1);
  const start = views().open(DoubleTowerStartRankBattlePanel)!;
  await playing.pass(1);
  for (let i = 0; i < 2; i++) tap(start.switchBtn);
  // Passing held directly to map works because it takes one parameter and ignores the index.
  const goods = () => [Item.DoubleTowerTicket, Item.Multiplier].map(held);
  const [tickets, multipliers] = goods();
  tap(start.battleBtn);
  // The first tap only lowers the multiplier to 1 and starts nothing. The second one, a second
  // later, begins the search.
  expect([model().multipleChallengeData!.multiple, isOpen('DoubleTowerBattleMatchingPanel')]).toEqual([1, false]);
  await playing.pass(1);
  tap(start.battleBtn);
  await playing.pass(10);
  // A single ticket is gone and no multiplier, although a higher stake had been chosen.
  expect(goods()).toEqual([tickets - 1, multipliers]);
  // Gives the record its old number of victories back for the tests after this one.
  own().wins = before;
});

test("another player's boards show the levels of their skills, and a battle those that work there", async () => {
  model().updateTopRank();
  await playing.pass(1);
  const { formationSkill } = model().topRanklist[0];
  const boards = views().open(DoubleTowerFormationView, formationSkill)!;
  const inBattle = views().open(DoubleTowerFormationInfoPanel, 2, formationSkill)!;
  await playing.pass(1);
  const levels = (boards.skillList.children as ValhallaFormationSkillItem[]).map(({ levelLab }) => levelLab.text);
  // As sets, repeated levels do not matter, but each of the three must occur and no other text
  // may.
  expect(new Set(levels)).toEqual(new Set(['1级', '2级', '3级']));
  const { tierLab_1, tierLab_2, tierLab_3 } = inBattle;
  for (const { text } of [tierLab_1, tierLab_2, tierLab_3]) expect(text).toContain('双塔中');
  views().closeAll();
});
