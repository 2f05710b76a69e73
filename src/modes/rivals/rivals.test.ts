/*
 * Plays the rival maps through the client's models and scene, with a simulated war whose state
 * some tests change directly. One session starts before the tests and they share it, so order
 * matters: the test of waiting players uses the map entered by the line change, and the next one
 * still needs its player a. Requests and pushes take effect while playing.pass lets time go by;
 * several calls to the raid itself are checked at once. Tests that alter barriers or configuration
 * put the former values back.
 */
import { beforeAll, expect, test } from 'vitest';
import { warOf } from '../../../sandbox/rivals/war';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { XY } from '../../core/random/MathUtils';
import { setFrameRateSetting } from '../../core/util/userSettings';
import { closeWindow } from '../../ui/entries/questions';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { CrossRivalBoxStatus, RivalEffect, RivalKind, RivalPlace, WALK_SPEED } from './constants';
import { CrossRivalTransferItemInfo } from './entrance/CrossRivalTransferItemInfo';
import { CrossRivalBattleTipView } from './hud/CrossRivalBattleTipView';
import type { MapPlayer } from './messages';
import { distance } from './scene/ways';

let playing: Playing;
const event = () => GameModules.CrossRivalModel;
const rooms = () => GameModules.CrossRivalRoomModel;
const raid = () => GameModules.RaidMgr.mCrossRivalRaid!;
const places = (type: RivalPlace): XY[] =>
  records(GameModules.Config.CrossRivalPositionConfig?.[type]).map(({ position }) => position);

const playerOf = (id: string): MapPlayer => ({
  ...{ id, name: id, avatar: 11_301, level: 40, power: 1, kungfuId: 1, camp: 1, serverId: 1, x: 0, y: 0 },
  ...{ bloodPer: 10_000, speedUp: 0, sinLv: 0, status: 0, targetId: '', explode: 0, protectTime: 0 },
});

async function enter(camp: number, { x, y }: XY): Promise<void> {
  // The second argument is the line, and the third is 0 for a chosen point. The reconnection test
  // passes 1 with -1, -1 instead, to come back where the player was.
  event().sendMapEnter(camp, 0, 0, x, y);
  await playing.pass(1.5);
}

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  // At the normal setting, the few frames of this test count as slow, and each map asks whether to hide other players.
  setFrameRateSetting(10);
  GameModules.GuideUtil.Init();
  await playing.gm('rivals 2');
  await playing.gm('give 310 20');
  await playing.pass(2);
});

test('a player walks to herbs on a rival map, collects them for points, and leaves', async () => {
  const rival = event()
    .getCrossRivalCampList()
    .find(({ camp }) => camp !== event().getCrossRivalCamp())!.camp;
  const [herbs] = places(RivalPlace.Box);
  await enter(rival, { x: herbs.x + 600, y: herbs.y });
  const own = raid().getMainRole()!;
  expect([isOpen('CrossRivalMainView'), own.x, raid().mEntityList.size > 10]).toEqual([true, herbs.x + 600, true]);

  // Copies the coordinates, since the entities are live: after the pause, the same objects would
  // be compared with themselves and show no movement.
  const before = new Map([...raid().mEntityList].map(([id, { x, y }]) => [id, { x, y }]));
  await playing.pass(4);
  const moved = [...raid().mEntityList].filter(
    ([id, { x, y }]) => before.has(id) && distance(before.get(id)!, { x, y }) > 5,
  );
  expect(moved.length).toBeGreaterThan(3);

  const { GuideUtil: guide } = GameModules;
  const view = GameModules.ViewManager.getView(registry.get('CrossRivalMainView')!)!;
  const steps = [guide.RunningStep];
  for (const button of [view.battleUIPanel.btnFind, view.taskBtn]) {
    tap(button);
    await playing.pass(1);
    steps.push(guide.RunningStep);
    GameModules.ViewManager.close(registry.get('CrossRivalTaskMainWin')!);
    await playing.pass(1);
  }
  expect(steps, 'the guide shows an opponent and the rewards, and then waits for herbs').toEqual([1, 2, null]);

  const showsTip = (): boolean => {
    CrossRivalBattleTipView.showCollectBoxTip(1, ['herb', 20]);
    const isShown = isOpen('CrossRivalBattleTipView');
    closeWindow('CrossRivalBattleTipView');
    return isShown;
  };
  expect(showsTip()).toBe(true);
  openWindow('CrossRivalTaskMainWin');
  expect(showsTip(), 'scores do not cover other windows').toBe(false);
  closeWindow('CrossRivalTaskMainWin');

  // Prevents attacks by bots from now on.
  const war = warOf(playing.context());
  // splice(0) empties the war's own array and hands its former members to the loop. Each bot then
  // has to go from its field, if it has one, and from the scene as well.
  for (const { id, field } of war.bots.splice(0)) {
    field?.fighters.delete(id);
    raid().RemoveTeamAndEntity(id);
  }
  // A fight that has already begun ends first.
  await playing.pass(20);
  const free = [...raid().contest.boxes.values()].filter(({ openBtn }) => openBtn.visible);
  const [box] = free.sort((a, b) => distance(a, own) - distance(b, own));
  tap(box.openBtn);
  // Walking time plus 1 for the start of the collection: at a speed of 200, for example, a box 600
  // px away would take 600 / 200 + 1 = 4.
  await playing.pass(distance(box, own) / WALK_SPEED + 1);
  expect(distance(own, box)).toBeLessThan(230);
  expect([own.m_Info.actionEvent.isInBox, own.isCanMove()]).toEqual([true, false]);
  raid().OnMapClick(own.x + 100, own.y);
  await playing.pass(1);
  const { actionEvent, barData } = own.m_Info;
  expect([actionEvent.isInBox, barData.isShow], 'a tap on the ground ends the collection').toEqual([false, false]);
  tap(box.openBtn);
  await playing.pass(17);
  expect([own.m_Info.actionEvent.isInBox, rooms().getTurnScore() > 0]).toEqual([false, true]);

  event().sendMapLeave();
  await playing.pass(1);
  expect([isOpen('CrossRivalMainView'), GameModules.RaidMgr.mCrossRivalRaid]).toEqual([false, undefined]);
});

test('a lost connection closes the map, and the player returns to his previous position', async () => {
  await playing.pass(12);
  const camp = event().getCrossRivalCamp();
  await enter(camp, { x: 2048, y: 700 });
  expect(raid().getMainRole()!.y).toBe(700);
  // Announces a reconnection without cutting the connection. The string has to keep this spelling,
  // since listeners are found by it.
  MessageCenter.ins().dispatchImmediate('RECONNET_SUCCESS');
  await playing.pass(1);
  expect([isOpen('CrossRivalMainView'), GameModules.RaidMgr.mCrossRivalRaid]).toEqual([false, undefined]);
  // With -1, -1 no point is requested, so the 700 checked below must come from the remembered
  // position.
  event().sendMapEnter(camp, 0, 1, -1, -1);
  await playing.pass(1.5);
  expect([isOpen('CrossRivalMainView'), raid().getMainRole()!.y]).toEqual([true, 700]);
});

test('herbs and robots are shown also after a change of the line', async () => {
  await playing.pass(12);
  // Changes the line without leaving the map first, so the herbs and robots of the new line may
  // arrive while the client is still entering.
  event().sendMapEnter(event().getCrossRivalCamp(), 1, 0, 2048, 700);
  await playing.pass(1.5);
  const robots = [...raid().mEntityList.values()].filter(({ m_Info }) => m_Info.type === RivalKind.Robot);
  expect([event().getCrossRivalLine(), robots.length > 0, raid().contest.boxes.size > 0]).toEqual([1, true, true]);
});

test('players are added to the map one after the other, and updates of waiting ones apply', async () => {
  const { x, y } = raid().getMainRole()!;
  const person = (id: string, far: number) => ({ ...playerOf(id), x: x + far, y });
  // The second list names the visible players, so c starts hidden. Nobody is on the map right
  // after the call, because the characters wait for their turn.
  raid().CreateRoleList([person('c', 300), person('a', 100), person('b', 200)], ['a', 'b']);
  const shown = () => ['a', 'b', 'c'].filter((id) => raid().mEntityList.has(id));
  expect(shown()).toEqual([]);
  // An update for a waiting player creates him at once and out of turn: b appears before a,
  // already with 5000.
  raid().updatePlayerBloodPer('b', 5000, 0);
  expect([shown(), raid().GetEntity('b')!.m_Info.hp]).toEqual([['b'], 5000]);
  // The target has the same x, so c walks straight down and y alone measures the way: after 0.5 it
  // should have grown by 0.5 * WALK_SPEED, give or take 45. Moving also makes the hidden c
  // visible.
  raid().OtherMoveTo('c', [{ x: x + 300, y: y + 400 }]);
  await playing.pass(0.5);
  const { visible, y: walked } = raid().GetEntity('c')!;
  expect([shown(), visible]).toEqual([['a', 'b', 'c'], true]);
  expect(Math.abs(walked - y - 0.5 * WALK_SPEED)).toBeLessThan(45);
});

test('a repeated arrival hides nobody, and players can hide the others without robots and defenders', async () => {
  const own = raid().getMainRole()!;
  // Sends a known player and the player himself through the regular push, with records that lie at
  // 0, 0. The model has to drop the second one, or the own character would be replaced.
  for (const id of ['a', GameModules.ActorModel.actorID])
    playing.server.step(playing.me.id, ({ push }) => push('rivalEntered', { mapPlayer: playerOf(id) }));
  await playing.pass(0.3);
  expect([raid().getMainRole(), own.visible, raid().GetEntity('a')!.visible]).toEqual([own, true, true]);
  const shown = (kind: RivalKind): number =>
    [...raid().mEntityList.values()].filter(({ visible, m_Info: { type } }) => visible && type === kind).length;
  raid().setPlayerFrameVisHide();
  expect([shown(RivalKind.Player), shown(RivalKind.Robot) > 0, shown(RivalKind.Defender) > 0]).toEqual([1, true, true]);
  raid().setPlayerFrameVisHide(false);
});

test("new data of the event do not separate the player's character from his item effects", async () => {
  // The clone makes the event data a new object with equal content. The character was given the
  // effect record on entry, so the value set next reaches buffData only if that record is still
  // the one in use.
  event()['doCrossRivalInfo'](structuredClone(event()['_crossRivalInfo']!));
  event().setItemEffectTime(RivalEffect.Explode, 3);
  expect(raid().getMainRole()!.m_Info.buffData[RivalEffect.Explode]).toBe(3);
});

test('the bar of an interrupted collector pauses, and disappears when the herbs are free again', () => {
  raid().CreateRoleMoveTeam(playerOf('collector'));
  const box = { id: 101, type: 1, boxid: 1, x: 0, y: 0, playerId: 'collector', isHide: false };
  const bar = raid().GetEntity('collector')!.m_Info.barData;
  const shown = [CrossRivalBoxStatus.opening, CrossRivalBoxStatus.break, CrossRivalBoxStatus.can].map((status) => {
    // Calls the scene directly, without parseBoxData, which is why sulpTime is given by hand. The
    // three states run on one bar, so their order matters.
    raid().updateBoxInfo({ ...box, status, time: 5000, collectTime: 8000, sulpTime: 5000 });
    return [bar.isShow, bar.isAnim];
  });
  expect(shown).toEqual([
    [true, true],
    [true, false],
    [false, false],
  ]);
});

test('defenders can be attacked even if they stand inside the blocked circle of their core', () => {
  const core = { center: { x: 1000, y: 1000 }, radius: 200, type: RivalPlace.Core, id: 1 };
  const { barriers } = raid().gameMapDataPart;
  raid().gameMapDataPart.setBarrier([core]);
  const own = raid().getMainRole()!;
  const { x, y } = own;
  own.SetPos(1000, 1800);
  // The target lies 112 and 58 px from the centre, about 126 in all, and so 74 px inside the rim.
  // With stop 0 the player would have to stand there; with 180 a place outside the circle is close
  // enough.
  const begins = (stop: number) => raid().MoveTo(-1, 1112, 942, stop);
  expect([begins(0), begins(180)]).toEqual([false, true]);
  raid().GetMyTeam()!.StopMove();
  own.SetPos(x, y);
  raid().gameMapDataPart.setBarrier(barriers);
});

test('robots and defenders have details', async () => {
  const robot = [...raid().mEntityList.values()].find(({ m_Info }) => m_Info.type === RivalKind.Robot)!;
  rooms().sendWandersDetail(Number(robot.m_Info.handle));
  await playing.pass(1);
  expect(isOpen('OtherPlayerInfoPanel')).toBe(true);
  closeWindow('OtherPlayerInfoPanel');
});

test('the buttons of a tapped defender lie above his neighbours', async () => {
  const [core] = raid().contest.cores.values();
  for (const defender of core.mapEntityList) {
    // As on the map of another camp, where he has two buttons.
    defender.isShowFightBtn = () => true;
    defender.onClickBtnGroup();
    await playing.pass(0.5);
    const { infoBtn, parent } = defender;
    // A point on the button in stage coordinates. hitTest gives the topmost object there, which
    // belongs to the button unless a neighbour covers it.
    const { x, y } = infoBtn.localToGlobal(100, 32);
    expect(infoBtn.contains(parent!.hitTest(x, y))).toBe(true);
  }
});

test('the items of a defeated player are closed until he opens them again', () => {
  const panel = rooms().view!.battleUIPanel;
  // First defeated for another 30 s, then alive again with 0; the items must stay closed in both
  // cases.
  const seen = [GameModules.GameServer.serverTimeMilli + 30_000, 0].map((time) => {
    raid().updateRebornTime(time);
    // Setting the time on the raid skips the handler that would announce it, so the message is
    // sent by hand.
    MessageCenter.ins().dispatchImmediate('CROSS_RIVAL_REBORN_TIME_UPDATE');
    panel.initViewUI();
    return panel.bagItemListGroup.visible;
  });
  panel.onOpenBag(true);
  expect([...seen, panel.bagItemListGroup.visible]).toEqual([false, false, true]);
});

test('the HP and the flags at stake are the same on the map, on the transfer map and at the entrance', () => {
  const { flag, cores } = raid().contest;
  const base = GameModules.Config.CrossRivalBaseConfig!;
  const { initialFlagBlood, initialCoreBlood } = base;
  // Different amounts for flag and core show that the percentage does not depend on them: 5034 of
  // 10_000 is 50.34% everywhere. For the 5 flags, 5 * 0.5034 = 2.517, which is cut to x2.
  Object.assign(base, { initialFlagBlood: 40_000, initialCoreBlood: 5000 });
  const [core] = cores.values();
  flag!.update({ hp: 5034, count: 5, rebornTime: 0 });
  core.update({ hp: 5034 });
  const mark = new CrossRivalTransferItemInfo();
  mark.setData({ isCore: false, hp: 5034, reward: 0, timer: 0, coreReward: 5 });
  expect([flag!.hpLabel, core.hpLabel, mark.hpLab].map((label) => label.text)).toEqual(Array(3).fill('50.34%'));
  expect([flag!.numLabel.text, mark.flagLab.text]).toEqual(['x2', 'x2']);
  Object.assign(base, { initialFlagBlood, initialCoreBlood });
});

test('the scene and its controls appear again if the transfer map is closed while it zooms in', async () => {
  await playing.pass(12);
  const view = rooms().view!;
  tap(view.transferBtn);
  await playing.pass(1);
  const transfer = GameModules.ViewManager.getView(registry.get('CrossRivalTransferView')!)!;
  // Tests have no map files.
  transfer['land'] = warOf(playing.context()).land;
  tap(transfer.mapTouch, { x: 320, y: 75 });
  tap(transfer.goBtn);
  await playing.pass(0.6);
  expect(view.UIGroup.alpha).toBe(0);
  closeWindow('CrossRivalTransferView');
  await playing.pass(1.5);
  expect([view.UIGroup.alpha, view.mapLootGr.scaleX, raid().getMainRole()!.scaleX]).toEqual([1, 1, 1]);
});

test('the rewards of both types of tasks can be claimed quickly one after the other', async () => {
  const { rivals } = playing.me;
  const { camps } = warOf(playing.context());
  rivals.progress[3] = 3;
  camps[rivals.camp].score = 200_000;
  // No pause between the requests: the second one is sent before the first has been given time for
  // its answer.
  for (const type of [1, 2]) event().sendTaskReward(type);
  await playing.pass(1);
  expect(
    [1, 2].map((type) =>
      event()
        .getTaskDataList(type)
        .some(({ status }) => status === 30),
    ),
  ).toEqual([true, true]);
});
