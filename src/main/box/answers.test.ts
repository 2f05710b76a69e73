/*
 * Runs the client's box loop against a simulated server and checks what becomes of loot, boss
 * fights and windows when the player, or automatic mode, decides. One session is started in
 * beforeAll and shared by all tests: playing.me is the player as the server knows him, while
 * GameModules holds the client's view of him. A typical test puts the same pieces on both sides,
 * moves the loop with changeState, lets game time pass and then reads the result from either side.
 * The tests run in order and inherit worn equipment, keys, boss counts and open windows from each
 * other, so many of them first close windows or empty the lists of waiting pieces.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { equipId } from '../../../content/main/equipment';
import { maps } from '../../../content/main/maps';
import { makePiece } from '../../../sandbox/equip/pieces';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { IdleMapMark } from '../../battle/bubbles/IdleMapMark';
import { GameMap } from '../../battle/map/GameMap';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { TapEffectLayer } from '../../core/view/LayerManager';
import { PopPanelMgr, PopUpTurn } from '../../core/view/PopPanelMgr';
import { frame, Group, Image, resources, system } from '../../engine';
import * as features from '../../features';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { RequestId } from '../../net/protocol/messages';
import { tap } from '../../ui/testStage';
import type { IdleMapRaid } from '../map/IdleMapRaid';
import { tapMap } from '../map/mapTaps';
import { isOccupied } from '../panel/moments/occupied';
import { RARE } from './automation/EquipCheckModel';
import { LoopState } from './states';

let playing: Playing;
const model = () => GameModules.BoxLayerModel;
const isOpen = () =>
  [features.EquipReplaceView, features.EquipMatrixView].some((type) => GameModules.ViewManager.isShow(type));

/** Opens the window of the bosses and taps its button, late enough not to count as the second half of an earlier double tap. */
function summon(): void {
  const panel = GameModules.ViewManager.open(features.SummonMapBossPanel)!;
  frame.advance(300);
  tap(panel.btnSummon);
}

beforeAll(async () => {
  playing = await startPlaying();
  // Both stubs serve InitMapData alone, which gets the data of the first map from them as JSON.
  // They are removed straight afterwards, so that the tests use the real resources again.
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockResolvedValue(JSON.stringify(maps[0].data) as never);
  await GameMap.InitMapData();
  vi.restoreAllMocks();
  const battleGroup = Object.assign(new Group(), {
    width: 720,
    height: 860,
    touchChildren: false,
    touchEnabled: false,
  });
  // The group takes the place of the battle area on the main screen. It has a fixed size, and it
  // ignores touches.
  playing.stage.addChild(battleGroup);
  // This is a plain assignment and not a spy, so restoreAllMocks leaves it in place for the whole
  // run. The view has no layer except battleGroup. Code that looks for another one has to cope
  // with undefined, as isGridShown does with equipMatrixLayer.
  features.MainPanelHelper.getView = () => ({ battleGroup }) as never;
  GameModules.CommonRaidModel.EnterNormapMap();
  // The keys are given on the server's side. No later test adds any, so these 300 must last for
  // all boxes opened below. Tests that need a player without keys mock GetItemCount instead of
  // taking the keys away.
  playing.server.step(playing.me.id, (context) => give(context, [{ id: Item.BoxKey, count: 300 }]));
  playing.me.box.summonCount = 3;
  await playing.pass(1);
});

test('the loot of a boss appears at the boss, also if the player opened a box after summoning it', async () => {
  const answers = new Map<number, object[]>();
  const { Rpc } = model() as unknown as { Rpc: (...args: unknown[]) => void };
  // Wraps Rpc on the model itself, to record the items of each reply under its request id, in
  // order of arrival, before the real handler runs. The original is called with the model as its
  // receiver. The wrapper stays after this test, so the later spy on Rpc wraps it in turn.
  Object.assign(model(), {
    Rpc(id: number, data: object, done: (reply: { items: object[] }) => void, ...more: unknown[]) {
      const keep = (reply: { items: object[] }) => {
        answers.set(id, [...(answers.get(id) ?? []), reply.items]);
        done(reply);
      };
      Rpc.call(model(), id, data, keep, ...more);
    },
  });
  const drops = vi.spyOn(GameModules.DroppedItemModel, 'DropItem');
  model().changeState(LoopState.Find);
  // Both bosses are requested right after the loop has started to look for a box, without waiting
  // between the calls. So the replies for the box and for the bosses can overlap, which is the
  // situation in which loot could be dropped at the wrong place.
  for (let i = 0; i < 2; i++) model().sendSummonBoss();
  for (let i = 0; i < 6; i++) {
    await playing.pass(6);
    GameModules.ViewManager.close(features.BossCommingView);
  }
  // Returns the item lists dropped for this player, either those with the source 'boss' or all
  // others. Each list is wrapped in an array, because flatMap removes one level: the calls (A,
  // 'boss') and (B, undefined) give [A] for true and [B] for false, with A and B still whole
  // lists.
  const fell = (isBoss: boolean) =>
    drops.mock.calls.flatMap(([owner, items, source]) =>
      owner === playing.me.id && (source === 'boss') === isBoss ? [items] : [],
    );
  expect(answers.get(RequestId.summonBoss)).toHaveLength(2);
  expect([fell(true), fell(false)]).toEqual([answers.get(RequestId.summonBoss), answers.get(RequestId.openBox)]);
});

test('the question about new equipment waits until the fight is over', async () => {
  await playing.pass(10);
  GameModules.ViewManager.closeAllPopUp();
  const [worn] = playing.me.equip.plans[0];
  // The server and the client each need the piece, with the same uid: the client asks about it,
  // and the server has to know it when the answer arrives. The clone keeps changes on one side
  // from reaching the other. The piece has the type of a worn one, so its slot is not empty and it
  // is not put on without a question.
  playing.me.equip.open = [{ ...worn, uid: worn.uid + 1000 }];
  GameModules.EquipModel.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  // Any object counts as a running fight. Decisions.select then does nothing but start itself
  // again every 300 ms, so no window may open, however long the fight lasts. Once the getter
  // returns undefined, the next of these calls goes on to the question.
  const fight = vi.spyOn(GameModules.RaidMgr, 'mBattleRaid', 'get').mockReturnValue({} as never);
  model().changeState(LoopState.Equip);
  await playing.pass(5);
  expect([isOpen(), GameModules.ViewManager.currOpenNumByLayer()]).toEqual([false, 0]);
  fight.mockReturnValue(undefined);
  await playing.pass(1);
  expect(isOpen()).toBe(true);
  fight.mockReturnValue({} as never);
  MessageCenter.ins().dispatch(MessageDef.ANY_VIEW_OPEN, features.BattleWin);
  await playing.pass(1);
  expect(isOpen(), 'the player has started a fight before his decision').toBe(false);
  fight.mockRestore();
  await playing.pass(1);
  expect(isOpen()).toBe(true);
});

test('a beginner without keys redeems the gift code with which he opened the game when he wants to open a box', () => {
  // The stub keeps the code from being sent and gives no reward. Otherwise new keys could change
  // the condition for the rounds that follow.
  const redeem = vi.spyOn(HttpLogic.getInst(), 'ttGiftPack').mockReturnValue();
  const keys = vi.spyOn(GameModules.ItemModel, 'GetItemCount').mockReturnValue(0);
  platform.launchOptions = { query: { game_cdkey: 'SPRING' } };
  GameModules.EquipModel.info.openListMap = {};
  const { playerInfo } = GameModules.PlayerInfoModel;
  const before = playerInfo!.level;
  // Each of the first three rows breaks one condition: the runtime, the level, the number of keys.
  // Only the last row meets all of them.
  for (const [runtime, level, count] of [
    ['web', 1, 0],
    ['douyin', 2, 0],
    ['douyin', 1, 5],
    ['douyin', 1, 0],
  ] as const) {
    // The check comes before the action, so each round judges the rounds before it. The effect of
    // the last row is therefore not checked here but after the loop, where the same step is
    // repeated once more: two matching attempts must give exactly one call.
    expect(redeem).not.toHaveBeenCalled();
    Object.assign(system, { runtime });
    playerInfo!.level = level;
    keys.mockReturnValue(count);
    model().changeState(LoopState.Find);
    model().changeState(LoopState.Wait);
  }
  model().changeState(LoopState.Find);
  model().changeState(LoopState.Wait);
  expect(redeem).toHaveBeenCalledExactlyOnceWith('SPRING');
  Object.assign(system, { runtime: 'web' });
  playerInfo!.level = before;
  delete platform.launchOptions;
  vi.restoreAllMocks();
});

test('the mark of a tapped monster disappears if no fight follows', async () => {
  const raid = GameModules.RaidMgr.mMapRaid as never as IdleMapRaid;
  const monster = raid.GetEntity(raid.findNearestEnemy()!)!;
  const isMarked = () => monster.children.some((child) => child instanceof IdleMapMark);
  const keys = vi.spyOn(GameModules.ItemModel, 'GetItemCount').mockReturnValue(0);
  // Taps above the monster's origin by its own tap radius, or by 60 if it has none.
  tapMap(raid, monster.x, monster.y - (monster.GetInfo().tapRadius ?? 60));
  await playing.pass(0.1);
  expect(isMarked()).toBe(true);
  // Without keys the loop can't open a box, so no fight will come that would use up the mark. The
  // change to Find has to remove it.
  model().changeState(LoopState.Find);
  await playing.pass(0.1);
  expect(isMarked()).toBe(false);
  keys.mockRestore();
});

test('for a new player, automatic opening does not stop for bosses, unless he wants it', () => {
  const settings = features.OpenBoxAutoSettingModel;
  // Returns copies of the two flags and not autoConfig itself, so that later changes to the
  // settings can't alter a result that is still to be compared.
  const open = () => {
    GameModules.ViewManager.open(features.AutoOpenBoxPanel);
    const { isSummonBoss, isSilentMode } = settings.autoConfig;
    return { isSummonBoss, isSilentMode };
  };
  expect(open()).toEqual({ isSummonBoss: false, isSilentMode: false });
  const chosen = { isSummonBoss: true, isSilentMode: true };
  Object.assign(settings.autoConfig, chosen);
  settings.updateRecord();
  GameModules.ViewManager.close(features.AutoOpenBoxPanel);
  expect(open()).toEqual(chosen);
  // The flag is changed without updateRecord, while the last explicit record still says true.
  // Closing the panel and calling Init again must not bring that value back.
  settings.autoConfig.isSilentMode = false;
  GameModules.ViewManager.close(features.AutoOpenBoxPanel);
  settings.Init();
  expect(settings.autoConfig.isSilentMode, 'closed without a start').toBe(false);
});

test('automatic opening wears a stronger piece without a question, even a rare one, also if only its special attributes are higher', async () => {
  const [worn] = playing.me.equip.plans[0];
  const [DEFENCE, CRITICAL] = [3, 101];
  const better = {
    ...worn,
    uid: worn.uid + 2000,
    quailty: RARE,
    attrs: { ...worn.attrs, [DEFENCE]: 0, [CRITICAL]: 9000 },
  };
  playing.me.equip.open = [better];
  GameModules.EquipModel.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  // Guards the premise of the test. The piece loses all its defence and gains only a special
  // attribute. If its total gain were not positive, automatic mode would have no reason to wear
  // it.
  expect(GameModules.EquipModel.gainOf(better)).toBeGreaterThan(0);
  const automation = features.OpenBoxAutoSettingModel;
  automation.isOpen = true;
  model().changeState(LoopState.Equip);
  await playing.pass(1);
  automation.isOpen = false;
  expect(playing.me.equip.plans[0].map(({ uid }) => uid)).toContain(better.uid);
});

test('before a sale, only pieces of the best qualities are called rare, not all that change the appearance', () => {
  const weapon = (quailty: number) => ({ uid: 1, id: equipId(5, 1, quailty), type: 1, quailty, lv: 40, attrs: {} });
  // Shows that even the piece of quality 1 has an appearance of its own. The null expected for it
  // below therefore proves that quality decides about the warning, and not the appearance.
  expect(GameModules.Config.AssetsConfig![weapon(1).id]!.param).toBeGreaterThan(0);
  expect([1, 7].map((quality) => model().getSaleEquipWarnWinType(weapon(quality)))).toEqual([
    null,
    'SalePreciousEquip',
  ]);
});

test('a rare piece for an empty slot is put on and then shown', async () => {
  const plan = playing.me.equip.plans[0];
  const rare = { ...plan[0], uid: plan[0].uid + 3000, quailty: 7 };
  // The slot has to be empty on both sides: here for the server, and below in the client's map for
  // the same plan. Only then does choose take the path that wears the piece without a question and
  // announces it afterwards.
  playing.me.equip.plans[0] = plan.slice(1);
  playing.me.equip.open = [rare];
  GameModules.EquipModel.info.openListMap = { 1: [structuredClone(rare)] };
  delete GameModules.EquipModel.getEquipMapByPlan(0)[rare.type];
  // The announcement is opened in turn with other pop-ups. With isBusy fixed to false, nothing
  // left over from earlier tests can hold it back.
  const busy = vi.spyOn(PopPanelMgr.ins(), 'isBusy').mockReturnValue(false);
  model().changeState(LoopState.Equip);
  await playing.pass(4);
  expect(playing.me.equip.plans[0].map(({ uid }) => uid)).toContain(rare.uid);
  const shown = GameModules.ViewManager.getView(features.EquipObtainView)!;
  tap(shown.confirmBtn);
  await playing.pass(1);
  expect(GameModules.ViewManager.isShow(features.EquipObtainView)).toBe(false);
  busy.mockRestore();
});

test('a tap while a piece is being put on does not send it twice, and a piece unknown to the server does not block the chest', async () => {
  const { EquipModel: equips, UserTips } = GameModules;
  const [piece, other] = playing.me.equip.plans[0];
  // Empties the slot, offers one piece for it and taps the chest the given number of times. If the
  // piece is not known, only the client lists it, so the server has to refuse it. The number of
  // taps is part of the uid, which gives the two calls different pieces (+4003 and +4001). Returns
  // whether the client wears the piece in the end.
  const wear = async (known: boolean, taps: number) => {
    playing.me.equip.plans[0] = [other];
    delete equips.getEquipMapByPlan(0)[piece.type];
    const uid = piece.uid + 4000 + taps;
    playing.me.equip.open = known ? [{ ...piece, uid }] : [];
    equips.info.openListMap = { 1: [{ ...piece, uid }] };
    for (let i = 0; i < taps; i++) model().changeState(LoopState.Find);
    await playing.pass(1);
    return equips.getMapEquipInfo(piece.type)?.uid === uid;
  };
  const tip = vi.spyOn(UserTips, 'showTipsByLangId');
  // The array is evaluated from left to right, so the tips are read after the piece has been
  // handled. Three taps must cause no tip. The spy is not reset in between, so the single tip
  // expected next belongs to the refused piece alone.
  expect([await wear(true, 3), tip.mock.calls]).toEqual([true, []]);
  expect([await wear(false, 1), tip.mock.calls]).toEqual([false, [[30032709]]]);
  const keys = playing.me.items[Item.BoxKey];
  model().changeState(LoopState.Find);
  await playing.pass(10);
  expect(playing.me.items[Item.BoxKey]).toBeLessThan(keys);
  tip.mockRestore();
});

test('guides and news reach a player who watches his boxes open by themselves', async () => {
  const { OpenBoxAutoSettingModel: automation, MainPanelHelper } = features;
  GameModules.ViewManager.closeAll();
  await playing.pass(1);
  const isShow = vi.spyOn(MainPanelHelper, 'isShow').mockReturnValue(true);
  // Sets how long the screen has not been touched and asks whether a window of this turn has to
  // wait. During automatic opening, a guide may come after 3000 but not after 100, while an offer
  // still waits at 3000.
  const waits = (turn: PopUpTurn, idle: number): boolean => {
    TapEffectLayer.idleTouchTime = idle;
    return isOccupied(turn);
  };
  automation.isOpen = true;
  expect(waits(PopUpTurn.Guide, 3000)).toBe(false);
  expect([waits(PopUpTurn.Guide, 100), waits(PopUpTurn.News, 60_000), waits(PopUpTurn.Offer, 3000)]).toEqual([
    true,
    true,
    true,
  ]);
  const { getAsset } = Image;
  // The image never arrives, so the window stays invisible. It must count as occupying the player
  // all the same, or a guide could start just before it appears.
  Image.getAsset = () => {};
  const window = GameModules.ViewManager.open(features.SummonMapBossPanel)!;
  expect([window.visible, waits(PopUpTurn.Guide, 3000)], 'its landscape is loading').toEqual([false, true]);
  Image.getAsset = getAsset;
  window.CloseSelf();
  automation.isOpen = false;
  isShow.mockRestore();
});

test.each<[where: string, find: (() => string) | undefined]>([
  ['without a free monster', () => ''],
  ['while the player is on a map without such monsters', undefined],
])('automatic opening waits %s', async (_where, findNearestEnemy) => {
  const settings = features.OpenBoxAutoSettingModel;
  GameModules.EquipModel.openEquipList.splice(0);
  await playing.pass(20);
  const keys = () => playing.me.items[Item.BoxKey];
  const map = vi.spyOn(GameModules.RaidMgr, 'mMapRaid', 'get');
  // Inherits everything from the real map and replaces only findNearestEnemy. In the second case
  // the value is undefined, and this own property hides the inherited method, so the map looks
  // like one that doesn't have it.
  map.mockReturnValue(Object.create(GameModules.RaidMgr.mMapRaid!, { findNearestEnemy: { value: findNearestEnemy } }));
  settings.isOpen = true;
  model().changeState(LoopState.Find);
  await playing.pass(2);
  // Read after the wait and before the real map returns. A lower number at the end therefore shows
  // that opening went on by itself, without another changeState.
  const before = keys();
  expect(settings.isOpen).toBe(true);
  map.mockRestore();
  await playing.pass(15);
  expect([settings.isOpen, keys() < before]).toEqual([true, true]);
  settings.isOpen = false;
});

test('a boss interrupts automatic opening only for the fight, and a refused one not at all', async () => {
  const settings = features.OpenBoxAutoSettingModel;
  settings.isOpen = model().isFastMode = true;
  // No more bosses can be stored, and free ones are left.
  const { mapBossMaxNum: summonCount = 0 } = GameModules.Config.ConstConfig!;
  const summonFreeCount = 0;
  // The counts are set on the server and on the client, so that both start from the same numbers.
  for (const box of [playing.me.box, model().getBoxInfo()]) Object.assign(box, { summonCount, summonFreeCount });
  summon();
  await playing.pass(1);
  expect(model().getBoxInfo().summonCount, 'boxes attract bosses again').toBe(summonCount - 1);
  expect([settings.isOpen, GameModules.ViewManager.isShow(features.SummonMapBossPanel)]).toEqual([false, false]);
  // Waits for at most ten rounds and ends as soon as automatic mode is on again. The window that
  // announces a boss is closed in each round.
  for (let i = 0; i < 10 && !settings.isOpen; i++) {
    await playing.pass(3);
    GameModules.ViewManager.close(features.BossCommingView);
  }
  const after = model().getBoxInfo();
  expect(summonFreeCount + summonCount).not.toBe(after.summonFreeCount + after.summonCount);
  expect([settings.isOpen, model().isFastMode]).toEqual([true, true]);
  // The server refuses the next boss. Automatic mode is off right after the tap, while the reply
  // is pending, and has to be on again after the refusal, although no fight has taken place.
  playing.server.trouble = { summonBoss: 'refused' };
  summon();
  expect(settings.isOpen).toBe(false);
  await playing.pass(1);
  playing.server.trouble = {};
  expect([settings.isOpen, model().isFastMode]).toEqual([true, true]);
  settings.isOpen = false;
  await playing.pass(20);
});

test('automatic opening does not go on after a boss if the player has tapped the map meanwhile', async () => {
  const settings = features.OpenBoxAutoSettingModel;
  settings.isOpen = true;
  summon();
  await playing.pass(1);
  expect([settings.isOpen, model().bosses.length]).toEqual([false, 1]);
  const { x, y } = GameModules.RaidMgr.mMapRaid!.getMainRole()!;
  // Taps the ground 40 to the right of the player's figure. This is his own decision to do
  // something else, and it cancels the planned return to automatic mode.
  tapMap(GameModules.RaidMgr.mMapRaid as unknown as IdleMapRaid, x + 40, y);
  for (let i = 0; i < 10; i++) {
    await playing.pass(3);
    GameModules.ViewManager.close(features.BossCommingView);
  }
  // No boss may be left. Otherwise automatic mode could be off merely because the fight is still
  // going on, which would prove nothing.
  expect([settings.isOpen, model().bosses.length]).toEqual([false, 0]);
});

test('a server that refuses the content of a box is asked once, and the next box contains it', async () => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  views.closeAllPopUp();
  equips.info.openListMap = {};
  playing.me.equip.open = [];
  const ask = vi.spyOn(model(), 'sendBoxReward');
  const keys = () => playing.me.items[Item.BoxKey];
  const before = keys();
  playing.server.trouble = { boxReward: 'refused' };
  model().changeState(LoopState.Find);
  await playing.pass(20);
  // Twenty units of time leave room for repeated requests, yet there must be only one. The loop
  // has to be back in Wait, so that the next tap can start it again.
  expect([ask.mock.calls.length, model().isInState(LoopState.Wait)]).toEqual([1, true]);
  playing.server.trouble = {};
  model().changeState(LoopState.Find);
  await playing.pass(10);
  expect([ask.mock.calls.length, keys() < before]).toEqual([2, true]);
  expect(equips.openEquipList.length).toBeGreaterThan(0);
  ask.mockRestore();
});

test('equipment that waits for a decision is shown before a boss or automatic opening can start', async () => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  views.closeAllPopUp();
  equips.openEquipList.splice(0);
  model().changeState(LoopState.Wait);
  for (const type of [1, 2]) {
    const piece = makePiece(() => 0.5, 900 + type, 1, 1, type);
    // An equal piece with another uid is worn first, so that the slot is taken. Otherwise the
    // waiting piece would be put on at once, and there would be nothing to ask.
    equips.addEquip({ ...piece, uid: 800 + type }, equips.getPresetIdx());
    equips.addEquipToOpenList(piece);
  }
  summon();
  await playing.pass(1);
  expect([isOpen(), views.isShow(features.SummonMapBossPanel)]).toEqual([true, false]);
});

test('a double tap on the button that equips a piece sends it once', async () => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  views.closeAllPopUp();
  await playing.pass(20);
  views.closeAllPopUp();
  const [worn] = playing.me.equip.plans[0];
  const better = { ...worn, uid: worn.uid + 7000, attrs: { ...worn.attrs, 1: 99_999 } };
  playing.me.equip.open = [better];
  equips.info.openListMap = { 1: [structuredClone(better)] };
  const tip = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  model().changeState(LoopState.Equip);
  await playing.pass(4);
  const { replaceBtn } = views.getView(features.EquipReplaceView)!;
  // The taps are 100 apart, closer than the 300 that summon keeps to avoid a double tap. A refused
  // request shows a tip, as with the unknown piece above, so the empty list of tips speaks for a
  // single request.
  for (let i = 0; i < 2; i++) {
    tap(replaceBtn);
    frame.advance(100);
  }
  await playing.pass(2);
  expect([equips.getMapEquipInfo(worn.type)?.uid, tip.mock.calls]).toEqual([better.uid, []]);
  tip.mockRestore();
});

test('a tap on the figure above the chest asks about the waiting piece, and its question closes after the answer', async () => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  views.closeAllPopUp();
  const [worn] = playing.me.equip.plans[0];
  const piece = { ...worn, uid: worn.uid + 8000 };
  playing.me.equip.open = [piece];
  equips.info.openListMap = { 1: [structuredClone(piece)] };
  model().changeState(LoopState.Wait);
  // Opens the question directly while the loop is in Wait, and not through the Equip state as in
  // the other tests. The answer has to work from there too.
  model().openEquipReplaceView(model().waitingEquips);
  await playing.pass(4);
  // The slot is empty now, as in a new plan.
  playing.me.equip.plans[0] = playing.me.equip.plans[0].slice(1);
  delete equips.getEquipMapByPlan(0)[worn.type];
  tap(views.getView(features.EquipReplaceView)!.replaceBtn);
  await playing.pass(2);
  expect([equips.getMapEquipInfo(worn.type)?.uid, isOpen()]).toEqual([piece.uid, false]);
});

test('the grid of waiting equipment stays as it is while its pieces are put on or sold', async () => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  // For each slot a better or a worse piece than the equipped one.
  playing.me.equip.open = [40, 40, 0, 0].map((level, i) => makePiece(() => 0.5, 9000 + i, level, 1, 3 + i));
  equips.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  model().changeState(LoopState.Equip);
  await playing.pass(1);
  const grid = views.getView(features.EquipMatrixView)!;
  // The numbers are the pieces left in the grid after each answer: 4 - 1 = 3 after wearing one, 2
  // after a sale, 1 after wearing another. The arrow on a cell tells which pieces are better, and
  // those are the ones to wear.
  for (const [button, left] of [
    ['replaceBtn', 3],
    ['saleBtn', 2],
    ['replaceBtn', 1],
  ] as const) {
    const cells = grid.list.children as features.EquipMatrixItem[];
    tap(cells.find(({ data }) => data.showUpArrow === (button === 'replaceBtn'))!);
    await playing.pass(1);
    tap(views.getView(features.EquipReplaceView)![button]);
    // Collects the product of opacity and scale over 60 small steps. If the grid faded or grew for
    // even one of them, a second value such as 0.5 would join the 1. The expected [1] thus means
    // that it never closed and opened again.
    const seen = new Set<number>();
    for (let i = 0; i < 60; i++) {
      await playing.pass(1 / 60, 60);
      seen.add(grid.alpha * grid.scaleX);
    }
    const isAsked = views.isShow(features.EquipReplaceView);
    expect([[...seen], cells.filter(({ visible }) => visible).length, isAsked], button).toEqual([[1], left, false]);
  }
});

test.each([
  ['a question', 1],
  ['a grid', 2],
])('automatic opening stops if the player closes %s about equipment that it keeps', async (_what, count) => {
  const { ViewManager: views, EquipModel: equips } = GameModules;
  const { OpenBoxAutoSettingModel: automation } = features;
  model().changeState(LoopState.Wait);
  playing.me.equip.open = Array.from({ length: count }, (_, i) => makePiece(() => 0.5, 9100 + i, 40, 7, 3 + i));
  equips.info.openListMap = { 1: structuredClone(playing.me.equip.open) };
  automation.isOpen = true;
  // He looks for certain attributes, so nothing is put on without him.
  automation.autoConfig.filterAttrs1.isSelected = true;
  model().changeState(LoopState.Equip);
  await playing.pass(1);
  const type = count > 1 ? features.EquipMatrixView : features.EquipReplaceView;
  // Taps the background near its corner, beside the content, which is how a player dismisses
  // either window without an answer. The cast only serves to reach bg, which both windows have.
  tap((views.getView(type) as features.EquipMatrixView).bg, { x: 20, y: 20 });
  await playing.pass(1);
  expect([isOpen(), automation.isOpen]).toEqual([false, false]);
});

test('a double tap on a monster opens one box', async () => {
  GameModules.EquipModel.info.openListMap = {};
  playing.me.equip.open = [];
  model().changeState(LoopState.Wait);
  await playing.pass(10);
  GameModules.ViewManager.closeAllPopUp();
  // The pause above lets running steps finish, and these may bring new loot or windows. So the
  // list is emptied a second time, or the tap would lead to a question instead of a box.
  GameModules.EquipModel.info.openListMap = {};
  model().changeState(LoopState.Wait);
  const raid = GameModules.RaidMgr.mMapRaid as never as IdleMapRaid;
  const monster = raid.GetEntity(raid.findNearestEnemy()!)!;
  // Puts the player's figure close to the monster, so that a long walk does not delay the request
  // beyond the short wait below.
  raid.getMainRole()!.setPosition({ x: monster.x + 80, y: monster.y });
  const ask = vi.spyOn(model(), 'Rpc');
  for (let i = 0; i < 2; i++) {
    tapMap(raid, monster.x, monster.y - (monster.GetInfo().tapRadius ?? 60));
    // The chest is not on the screen.
    model().changeState(LoopState.Find);
  }
  await playing.pass(1);
  // Rpc carries other requests as well, so only those that open a box are counted.
  expect(ask.mock.calls.filter(([id]) => id === RequestId.openBox).length).toBe(1);
  ask.mockRestore();
});
