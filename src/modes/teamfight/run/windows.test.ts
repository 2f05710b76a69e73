/*
 * Plays the windows of a run against a local server in one shared session, from buying and selling
 * through matching, fighting and replaying to the end of a run. The tests depend on their order:
 * the run from beforeAll serves the first ones, the fight test leaves one finished fight for the
 * settlement test, which ends that run, and the last two start new runs. State is set either on
 * the server, followed by a request that brings it to the client, or directly in the client's
 * model.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { type DisplayObject, TouchEvent } from '../../../engine';
import { raidMenu } from '../../../main/icons/raidMenu';
import { MainPopupMenuView } from '../../../main/panel/popups/MainPopupMenuView';
import { SocketClient } from '../../../net/socket/SocketClient';
import { isOpen, openWindow } from '../../../ui/windows';
import { SynthTowerPauseView } from '../../base/SynthTowerPauseView';
import { Phase, TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import type { TeamFightDataManager } from '../fight/TeamFightDataManager';
import { TeamFightBattlePanel } from '../show/panel/TeamFightBattlePanel';
import { COIN, OFFERS, type RunData, Season, TeamFightEquipItemType } from './rules';
import type { TeamFightShopBottomHeroCell } from './shopCells';
import { TeamFightAllSettlementView } from './TeamFightAllSettlementView';
import { TeamFightBattleMatchingPanel } from './TeamFightBattleMatchingPanel';
import { TeamFightEntranceMainPanel } from './TeamFightEntranceMainPanel';
import { TeamFightModel } from './TeamFightModel';
import { TeamFightOneSettlementView } from './TeamFightOneSettlementView';
import { TeamFightShopPanel } from './TeamFightShopPanel';
import { TeamFightStartBattlePanel } from './TeamFightStartBattlePanel';
import { TeamFightStatementPanel } from './TeamFightStatementPanel';

const { hero, equip } = TeamFightEquipItemType;
let playing: Playing;
const views = () => GameModules.ViewManager;
const model = () => GameModules.TeamFightModel;
const coins = () => GameModules.ItemModel.GetItemCount(COIN);
const shop = () => views().getView(TeamFightShopPanel)!;
/**
 * Dispatches the event directly to the part, so nothing lying above it can catch the tap; `touch`
 * goes through the stage instead.
 */
const tap = (part: DisplayObject): unknown => part.dispatchEventWith(TouchEvent.TAP);
const middle = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);

/**
 * Without `to` this is a tap. Otherwise the finger moves in five equal steps: from x = 100 to 200
 * it passes 120, 140, 160, 180 and 200. Both points are fixed before the touch begins, so a target
 * that moves meanwhile is not followed. The last second leaves time for the server's reply.
 */
async function touch(from: DisplayObject, to = from): Promise<void> {
  const { touches } = playing.stage;
  const [a, b] = [middle(from), middle(to)];
  touches.begin(1, a.x, a.y);
  for (let i = 1; i <= 5 && to !== from; i++) {
    touches.move(1, a.x + ((b.x - a.x) * i) / 5, a.y + ((b.y - a.y) * i) / 5);
    await playing.pass(0.1);
  }
  touches.end(1, b.x, b.y);
  await playing.pass(1);
}

/** Replaces the offers of the shop on the server. */
async function stock(...offers: [id: number, type: TeamFightEquipItemType][]): Promise<void> {
  // Places without a given offer become null up to OFFERS, so two offers leave six empty places.
  playing.server.step(playing.me.id, ({ player }) => {
    player.teamFight.run!.shopItems = Array.from({ length: OFFERS }, (_, i) => {
      const [id, type] = offers[i] ?? [];
      return id && type ? { id, type } : null;
    });
  });
  // The step above changes the server's state alone; the client's run follows after this request.
  GameModules.TeamFightModel.Rpc(64782, {});
  await playing.pass(1);
}

/** Some servers push the new state of the run before they reply to the next request of this kind. */
function pushEarly(request: 'sendOneGameEnd' | 'sendEarlyEnd', change: (run: RunData) => RunData | null): void {
  // `send` is the real method, detached from the model, hence `apply` below. The replacement holds
  // for one call; later ones reach the real method again.
  const send = model()[request] as (...args: unknown[]) => void;
  vi.spyOn(model(), request).mockImplementationOnce((...args: unknown[]) => {
    send.apply(model(), args);
    // The push comes while the request is still unanswered, so code that reads the run only in the
    // reply finds the changed one.
    model().sc_team_fight_info({ ...model().info!, roundData: change(model().roundInfo!) });
  });
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.gm('teamfight 1');
  playing.server.step(playing.me.id, ({ player }) => {
    player.teamFight.run!.pack = { [hero]: [], [equip]: [] };
  });
  openWindow('TeamFightShopPanel');
  await playing.pass(1);
});

test('a purchase flies into the bag, opens its page, and can be sold by dragging', async () => {
  const [elf] = model().roundInfo!.deck;
  const thing = Number(Object.keys(GameModules.Config.TeamFightEquipConfig!)[0]);
  // Child 2 of the offers stays empty and serves as the place to drop goods for sale.
  await stock([elf, hero], [thing, equip]);
  const before = coins();
  await touch(shop().offerList.children[0]);
  expect(model().roundInfo!.pack[hero]).toMatchObject([{ id: elf, level: 1 }]);
  await touch(shop().offerList.children[1]);
  // The purchase itself has turned the bag to the equipment page, whose label is checked here.
  expect([model().roundInfo!.pack[equip].length, shop().kindLab.text]).toEqual([1, '法器']);
  // Measured before the sales, because they bring the coins back.
  const paid = before - coins();

  // Dropping on the coin display sells nothing.
  await touch(shop().packList.children[0], shop().currencyItem);
  expect(model().roundInfo!.pack[equip]).toHaveLength(1);
  await touch(shop().packList.children[0], shop().offerList.children[2]);
  expect(model().roundInfo!.pack[equip]).toHaveLength(0);
  await touch(shop().changeGr);
  await touch(shop().packList.children[0], shop().offerList.children[2]);
  // Level 1 sells at full value, as valueOf takes off a coin only from level 2, so both sales
  // restore the balance. `paid` must be positive, or this equality would also hold if nothing had
  // been charged.
  expect([model().isPackNoneHero(), before - coins()]).toEqual([true, 0]);
  expect(paid).toBeGreaterThan(0);
});

test('the hand of the tutorial points only at what the player can pay, and at no new offers of a locked shop', async () => {
  await stock([model().roundInfo!.deck[0], hero]);
  const targets = () => Object.entries(shop().GetGuideTarget()).flatMap(([place, target]) => (target ? place : []));
  const before = coins();
  expect(targets()).toEqual(['1', '5', '6', '7']);
  model().roundInfo!.shopLock = true;
  expect(targets()).toEqual(['1', '5', '6']);
  model().roundInfo!.shopLock = false;
  // Takes all the coins away; the same amount is given back at the end, because later tests share
  // the account.
  await playing.gm(`give ${COIN} -${before}`);
  expect(targets()).toEqual(['5']);
  const starts = vi.spyOn(GameModules.GuideUtil, 'Start');
  // Set on the client only, and deleted below so that the shop does not start guides in later
  // tests.
  model().roundInfo!.tutorialFight = 0;
  views().close(TeamFightShopPanel);
  openWindow('TeamFightShopPanel');
  await playing.pass(1);
  expect(starts.mock.lastCall, 'only the fight is left').toEqual([TeamFightModel.Guide_Shop_11055]);
  delete model().roundInfo!.tutorialFight;
  GameModules.GuideUtil.HideGuideHand();
  await playing.gm(`give ${COIN} ${before}`);
});

test('the dragged hero is sold, even if the reply to the previous sale arrives meanwhile', async () => {
  const heroes = model().roundInfo!.deck.slice(0, 4);
  const pack = () => model().roundInfo!.pack[hero].map(({ id }) => id);
  const { touches } = playing.stage;
  /** Drags the card of a slot onto the sale area, and holds it there for a while. */
  const sell = async (slot: number, seconds = 0): Promise<void> => {
    const [from, to] = [shop().packList.children[slot], shop().offerList.children[2]].map(middle);
    touches.begin(1, from.x, from.y);
    touches.move(1, to.x, to.y);
    await playing.pass(seconds);
    touches.end(1, to.x, to.y);
  };
  const shown = () => (shop().packList.children as TeamFightShopBottomHeroCell[]).map(({ card }) => card.visible);
  playing.server.step(playing.me.id, ({ player }) => {
    player.teamFight.run!.pack[hero] = heroes.map((id) => ({ id, level: 1, exp: 0 }));
  });
  model().Rpc(64782, {});
  await playing.pass(1);
  // The second card is picked up before the reply to the first sale. When that arrives, the pack
  // shrinks from heroes 0, 1, 2, 3 to 1, 2, 3, and slot 1 now belongs to hero 2. Selling by the
  // slot at the time of release would leave heroes 1 and 3; the expected rest of 2 and 3 proves
  // that the held hero was remembered.
  await sell(0);
  await sell(1, 0.5);
  await playing.pass(0.5);
  expect(pack()).toEqual([heroes[2], heroes[3]]);
  await sell(0);
  await sell(1, 0.5);
  expect(shown().some(Boolean)).toBe(false);
  await playing.pass(0.5);
  expect(pack()).toEqual([]);
});

test('at a new level of the shop, its bar does not run backwards', async () => {
  const { shopLevel, shopExp } = model().roundInfo!;
  // Reaching level 4 drops the experience from 5 to 1. The third entry restores the original run.
  const levels = [
    { shopLevel: 3, shopExp: 5 },
    { shopLevel: 4, shopExp: 1 },
    { shopLevel, shopExp },
  ];
  const shown: number[] = [];
  for (const level of levels) {
    model().sc_team_fight_info({ ...model().info!, roundData: { ...model().roundInfo!, ...level } });
    await playing.pass(0.1);
    // Read early in the animation, when the bar must be heading for its full end, 1, instead of
    // shrinking towards the new share.
    shown.push(shop().expBar.animationValue);
    await playing.pass(1);
  }
  expect(shown[1]).toBe(1);
});

test('each search finds a new opponent, and a refusal allows another try', async () => {
  const panel = () => views().getView(TeamFightBattleMatchingPanel)!;
  playing.server.trouble = { teamFightMatch: 'refused' };
  openWindow('TeamFightBattleMatchingPanel');
  await playing.pass(0.5);
  expect(panel().cancelBtn.visible).toBe(true);
  await playing.pass(7);
  // The window closes by itself after the refusal and leaves no opponent; undefined and null count
  // alike.
  expect([isOpen('TeamFightBattleMatchingPanel'), model().getEnemyInfo() ?? null]).toEqual([false, null]);
  playing.server.trouble = {};
  openWindow('TeamFightBattleMatchingPanel');
  await playing.pass(0.5);
  expect(panel().cancelBtn.visible).toBe(true);
  await playing.pass(6);
  expect(model().getEnemyInfo()?.name).toBeTruthy();
  // The board opens above any other window.
  await playing.pass(8);
  expect([isOpen('TeamFightBattleMatchedPanel'), isOpen('TeamFightBattlePanel')]).toEqual([false, true]);
  views().closeAll();
});

test('a fight can be replayed from its result window, and its reward is given once', async () => {
  const battle = TeamFightBattleManager.ins();
  const watch = async (): Promise<void> => {
    // Stops as soon as the fight is over, at the latest after 200 rounds, so a stuck fight fails
    // the checks instead of hanging the test.
    for (let i = 0; i < 200 && battle.phase !== Phase.Over; i++) await playing.pass(1, 20);
    await playing.pass(1);
  };
  playing.server.step(playing.me.id, ({ player }) => {
    const run = player.teamFight.run!;
    run.pack[hero] = run.deck.slice(0, 3).map((id) => ({ id, level: 2, exp: 0 }));
  });
  model().Rpc(64782, {});
  await playing.pass(0.5);
  openWindow('TeamFightBattlePanel');
  await playing.pass(1);
  const { data } = battle as unknown as { data: TeamFightDataManager };
  for (const [row, { uid }] of data.bagHeroDataList.entries()) data.changeReady(uid, 3, row + 1);
  battle.runTurn();
  await playing.pass(0.5);
  await watch();
  const settlement = () => views().getView(TeamFightOneSettlementView)!;
  expect(isOpen('TeamFightOneSettlementView')).toBe(true);
  const { result } = battle;
  tap(settlement().damageBtn);
  await playing.pass(1);
  const statement = views().getView(TeamFightStatementPanel)!;
  // Heroes that neither dealt nor took damage are not listed. Who they are depends on the opponent.
  const fought = [...data.battleRecordMap.keys()];
  const own = fought.filter((uid) => data.readyRecordDataList.some((placed) => placed.uid === uid));
  // Both sides must have fought, or the comparison of the two lists could pass with an empty one.
  expect([own.length > 0, own.length < fought.length]).toEqual([true, true]);
  expect([statement.selfList.numElements, statement.otherList.numElements]).toEqual([
    own.length,
    fought.length - own.length,
  ]);
  tap(statement.returnBtn);
  // After a reload the client receives the run without the defeated opponent.
  model().Rpc(64782, {});
  await playing.pass(1);
  tap(settlement().replayBtn);
  await playing.pass(1);
  // The opponent is gone from the run by now, so the two heroes on the other side come from data
  // the client kept for the replay.
  expect([battle.isReplay, battle.phase, data.getSetHeroDataList(false).length]).toEqual([true, Phase.Battle, 2]);
  await watch();
  expect([battle.result, isOpen('TeamFightOneSettlementView')]).toEqual([result, true]);
  tap(settlement().confirmBtn);
  await playing.pass(1);
  const { stage, lifeCost } = model().roundInfo!;
  // A win raises `stage` and a loss `lifeCost`, so the sum is 1 whoever won. A replay that counted
  // again would make it 2.
  expect([stage + lifeCost, isOpen('TeamFightBattlePanel')]).toEqual([1, false]);
  views().closeAll();
});

test('leaving the entrance during a run asks for confirmation, and the run can be continued', async () => {
  openWindow('TeamFightEntranceMainPanel');
  await playing.pass(5);
  const entrance = views().getView(TeamFightEntranceMainPanel)!;
  expect([entrance.startBtn.parent!.visible, entrance.hpList.numElements]).toEqual([false, 3]);
  tap(entrance.closeBtn);
  await playing.pass(0.5);
  expect(isOpen('SynthTowerPauseView')).toBe(true);
  const pause = views().getView(SynthTowerPauseView)!;
  // Read before the settlement, since the early push sets the run to null.
  const { stage } = model().roundInfo!;
  pushEarly('sendEarlyEnd', () => null);
  tap(pause.btnSettle);
  await playing.pass(1);
  const end = views().getView(TeamFightAllSettlementView)!;
  // The one earlier fight gives stage + lifeCost = 1. With three lives, 3 − (1 − stage) = 2 +
  // stage are left: 3 after a win, 2 after a loss.
  expect([end.hpLab.text, end.resultLab.text]).toEqual([`剩余生命：${2 + stage}`, `获胜关卡：${stage}`]);
  views().closeAll();
  await playing.pass(1);
  expect(model().roundInfo).toBeNull();
});

test('the start button has a red dot only while a run can be started', async () => {
  openWindow('TeamFightEntranceMainPanel');
  const { startBtn } = views().getView(TeamFightEntranceMainPanel)!;
  const dots: boolean[] = [];
  // The value 2 is no member of Season and stands for a state other than Running.
  for (const stage of [Season.Running, 2]) {
    model().sc_team_fight_info({ ...model().info!, stage });
    await playing.pass(1);
    dots.push(!!startBtn.getChildByName('redPoint')?.visible);
  }
  model().sc_team_fight_info({ ...model().info!, stage: Season.Running });
  expect(dots).toEqual([true, false]);
});

test('robots keep the name of their server, and a fight its placement if the server replies with the seed only', () => {
  const robot = { dbid: 'robot_12', name: '木偶', avatar: 7, scoreLevel: 3, elves: [] };
  model().roundInfo = model().parseRoundData({ cachedEnemy: robot } as never);
  expect(model().getEnemyInfo()).toEqual(robot);
  const elves = [{ id: 1, level: 1, star: 1, coord: { row: 0, col: 3 } }];
  const ask = vi.spyOn(model() as never as { askOnce(...request: unknown[]): void }, 'askOnce');
  // Answers at once through the callback, the fourth argument, with a seed and an empty placement,
  // so no time has to pass.
  ask.mockImplementationOnce((...[, , , done]) => (done as (reply: object) => void)({ seed: 5, elves: [] }));
  model().sendBattleGetSeed(1, elves, () => {});
  ask.mockRestore();
  // The placement that was sent is kept instead of the empty one from the reply.
  expect(model().roundInfo?.elves).toEqual(elves);
  model().roundInfo = null;
});

test('a run can be played from the challenge menu to its end, also after a lost connection', async () => {
  openWindow('MainPopupMenuView', raidMenu());
  await playing.pass(1);
  await touch(views().getView(MainPopupMenuView)!.findIconItemBySystemId(System.TeamFight)!);
  await playing.pass(3);
  const entrance = views().getView(TeamFightEntranceMainPanel)!;
  await touch(entrance.startBtn);
  await touch(views().getView(TeamFightStartBattlePanel)!.battleBtn);
  await playing.pass(5);
  expect(model().roundInfo).toMatchObject({ stage: 0, lifeCost: 0 });

  const fight = async (): Promise<void> => {
    model().sendStartBattle(1);
    await playing.pass(1);
    model().StartBattleLayer();
    await playing.pass(1);
    TeamFightBattleManager.ins().giveUp();
  };
  // The request to give up is lost with the connection, so the run continues.
  playing.server.trouble = { teamFightEnd: 'silent' };
  await fight();
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  playing.server.trouble = {};
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  expect([model().roundInfo?.lifeCost, isOpen('TeamFightBattlePanel')]).toEqual([0, false]);
  // Affects just the first of the three losses. The pushed run lacks the opponent and already has
  // more experience, so the result window must not take it for the state before the fight; a gain
  // measured from it could show as +0.
  pushEarly('sendOneGameEnd', (run) => ({ ...run, cachedEnemy: null, shopExp: run.shopExp + 1 }));
  // Three losses use up the three lives, so the last confirmation leads to the end of the run.
  for (let lost = 1; lost <= 3; lost++) {
    // A player without heroes can begin the fight and loses it, instead of waiting for the countdown.
    model().sendStartBattle(1);
    await playing.pass(1);
    model().StartBattleLayer();
    await playing.pass(1);
    tap(views().getView(TeamFightBattlePanel)!.readyBtn);
    await playing.pass(1);
    const settlement = views().getView(TeamFightOneSettlementView)!;
    expect(settlement.spViewEff.res).toBe('sp_ui_zhandoushibai');
    expect(model().getEnemyInfo()?.name).toBeTruthy();
    expect(settlement.addLab.text).not.toContain('+0');
    tap(settlement.confirmBtn);
    await playing.pass(2);
  }
  const end = views().getView(TeamFightAllSettlementView)!;
  expect([model().roundInfo?.lifeCost, isOpen('TeamFightAllSettlementView')]).toEqual([3, true]);
  tap(end.confirmBtn);
  await playing.pass(1);
  expect([model().roundInfo, entrance.startGr.visible]).toEqual([null, true]);
  await touch(entrance.closeBtn);
  // The entrance was closed just before, so its being open afterwards is due to the jump.
  GameModules.JumpSystem.jumpToView(410);
  await playing.pass(1);
  expect(isOpen('TeamFightEntranceMainPanel')).toBe(true);
});

test('the first guide leads to the first hero, also if the picture of the shop comes late', async () => {
  await playing.gm('teamfight 1');
  await stock([model().roundInfo!.deck[0], hero]);
  await playing.gm(`give ${COIN} 10`);
  const starts = vi.spyOn(GameModules.GuideUtil, 'Start');
  // With an affordable hero on offer the guide starts at 11051; without coins, as in the earlier
  // test, it was 11055.
  model().roundInfo!.tutorialFight = 0;
  views().closeAll();
  openWindow('TeamFightShopPanel');
  await playing.pass(1, 5);
  expect(starts.mock.lastCall).toEqual([TeamFightModel.Guide_Shop_11051]);
});
