/*
 * Plays the home map against a sandbox server and checks what the client shows and which requests
 * it sends. A test usually pushes a server message with told, lets game time pass, and then looks
 * at the raid's entities or at the recorded requests. One session is shared by all tests, and they
 * run in order: the player tia enters in the test about titles and is still needed by those about
 * monsters and approaching. Settings changed by a test therefore have to be put back at its end.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { maps } from '../../../content/main/maps';
import type { Context } from '../../../sandbox/core/Context';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { EntityType } from '../../battle/entity/BattleEntityData';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import type { MapPlayer } from '../../battle/map/roles';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Group, Label, resources, storage, TouchEvent } from '../../engine';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { ShowDataKey, SkeletonAnimation } from '../../ui/spine';
import { tap } from '../../ui/testStage';
import { isLevelUpShown, playLevelUp } from '../panel/moments/levelUp';
import type { IdleMapRaid } from './IdleMapRaid';

const HOME = 1001;
let playing: Playing;
const asked = vi.fn();
/**
 * Read anew at each call like the raid below, because entering a map replaces the raid and a
 * stored one would be out of date.
 */
const model = () => GameModules.CommonRaidModel;
const raid = () => GameModules.RaidMgr.mMapRaid as unknown as MapRaid;
const own = () => GameModules.ActorModel.actorID;
/** Requests sent by the client since the last call. */
const requests = (id: number): object[] => {
  const found = asked.mock.calls.filter(([request]) => request === id).map(([, fields]) => fields);
  // Forgets the requests of every id, not just the one asked for, so a second call for another id
  // right afterwards finds nothing.
  asked.mockClear();
  return found;
};
/**
 * Pushes a message to the player and gives the client 0.4 s to handle it before the caller looks
 * at the result.
 */
async function told(name: Parameters<Context['push']>[0], data: object): Promise<void> {
  playing.server.step(playing.me.id, ({ push }) => push(name, data));
  await playing.pass(0.4);
}
/**
 * The extra fields go into showInfo and override its defaults, so they can replace the name or the
 * level but not the position.
 */
const person = (id: string, x = 700, y = 800, more: object = {}) => ({
  id,
  x,
  y,
  showInfo: { kungfuId: 1, subJob: 0, level: 3, name: id, ...more },
});

beforeAll(async () => {
  playing = await startPlaying({ random: () => 0.99 });
  // These two spies serve InitMapData only, which thus gets the data of the first map. They are
  // removed straight afterwards, so that later loading works as usual.
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockResolvedValue(JSON.stringify(maps[0].data) as never);
  await GameMap.InitMapData();
  vi.restoreAllMocks();
  const battleGroup = Object.assign(new Group(), { width: 720, height: 860 });
  playing.stage.addChild(battleGroup);
  features.MainPanelHelper.getView = () => ({ battleGroup }) as never;
  const { Rpc } = model() as unknown as { Rpc: (...args: unknown[]) => void };
  Object.assign(model(), {
    // Records each request and then passes it on with the original receiver, so the server still
    // answers. It has to be in place before the first map is entered.
    Rpc(...args: unknown[]) {
      asked(...args);
      Rpc.apply(model(), args);
    },
  });
  model().EnterNormapMap();
  await playing.pass(1);
});

test('other players enter, walk, fly and leave, and messages about another map are ignored', async () => {
  await told('mapPlayerEnters', { mapId: HOME, mapPlayer: person('ann') });
  await told('mapPlayerEnters', { mapId: 77, mapPlayer: person('ben') });
  expect([raid().GetEntity('ann')?.m_Info.entityName, raid().GetEntity('ben')]).toEqual(['ann', undefined]);
  await told('mapPlayerMoves', { mapId: HOME, id: 'ann', x: 900, y: 800, type: 0 });
  await playing.pass(4);
  // The walk ends at the centre of a cell, not at the exact point: cells are 64 wide, 900 lies in
  // column 14, and 14 * 64 + 32 = 928.
  expect(raid().GetEntity('ann')?.x).toBeCloseTo(928);
  await told('mapPlayerFlies', { mapId: HOME, id: 'ann', x: 500, y: 500, dest: { x: 500, y: 500 }, nodes: [] });
  await told('mapPlayerUpdate', { mapId: HOME, ...person('ann', 0, 0, { name: 'anna' }), speedUp: 5000 });
  const { x, m_Info } = raid().GetEntity('ann')!;
  // The update carries the position 0, 0, yet the player stays at 500 where he flew to; only name
  // and speed change. A speedUp of 5000 arrives as a buff of 1.5.
  expect([x, m_Info.entityName, m_Info.mSpeedBuff]).toEqual([500, 'anna', 1.5]);
  await told('mapPlayerLeaves', { mapId: HOME, id: 'ann' });
  expect(raid().GetEntity('ann')).toBeUndefined();
});

test("a player's title, name and realm are shown above his head, and a lost title disappears", async () => {
  const show = (more: object) => told('mapPlayerUpdate', { mapId: HOME, ...person('tia', 0, 0, more) });
  await told('mapPlayerEnters', { mapId: HOME, mapPlayer: person('tia', 700, 800, { fashionMap: { 101: 10101 } }) });
  const written = () => {
    const { children } = raid().GetEntity('tia')!.getNamePart();
    // Sorted by y, so the visible parts are listed from top to bottom as they are read on the
    // screen.
    const seen = children.filter(({ visible }) => visible).sort((a, b) => a.y - b.y);
    return seen.map((part) => (part instanceof Label ? part.text : (part as features.TitleItem).data));
  };
  expect(written()).toEqual([10101, 'tia', '3级·炼气初期']);
  const high = raid().GetEntity('tia')!.headTop;
  await show({ fashionMap: {}, stage: 2 });
  expect(written()).toEqual(['tia', '3级·炼气中期']);
  // The y axis points down, so a greater headTop means that the top has sunk after the title was
  // lost.
  expect(raid().GetEntity('tia')!.headTop).toBeGreaterThan(high);
  // The details of a player, which are requested when he is tapped, lack the realm.
  await show({ fashionMap: {}, subJob: 1 });
  expect([written(), raid().GetEntity('tia')!.m_Info.subJob]).toEqual([['tia', '3级·炼气中期'], 1]);
});

test('the map music plays after entering the map and after a fight', async () => {
  const music = () => GameModules.SoundManager.getCurrBg();
  expect(music()).toBe(GameMap.mapBgm);
  GameModules.SoundManager.PlayBg('bgm_battle_mp3');
  GameModules.SoundManager.playMapBgm();
  expect([music(), GameMap.mapBgm]).toEqual(['mapBgm001_mp3', 'mapBgm001_mp3']);
});

test('a monster attacked by one player is avoided by the others until it respawns', async () => {
  const map = raid() as unknown as IdleMapRaid;
  await told('mapPlayerEnters', { mapId: HOME, mapPlayer: person('bo', 700, 800) });
  const open = (id: string, index: string) =>
    told('otherOpenBox', { id, index: Number(index), speedUp: false, count: 3, lv: 3, seed: 5, items: [] });
  const next = map.findNearestEnemy()!;
  await open('tia', next);
  expect(map.GetEntity('tia')!.targetHandle).toBe(next);
  expect(map.findNearestEnemy()).not.toBe(next);
  await open('bo', next);
  const other = map.GetEntity('bo')!.targetHandle;
  // Bo is told to fight the monster that tia already has, and must get a different one instead of
  // none.
  expect([!!other, other === next]).toEqual([true, false]);
  // Tia and bo hold one monster each, so two are missing from the count until the 20 s below have
  // passed.
  expect(map.getCanAttackMonsterCount()).toBe(maps[0].data.animBorns.length - 2);
  await playing.pass(20);
  expect(map.getCanAttackMonsterCount()).toBe(maps[0].data.animBorns.length);
});

test('the player walks to another one, faces him and acts, unless a condition fails on the way', async () => {
  const [tip, act] = [vi.spyOn(GameModules.UserTips, 'showTipsByLangId').mockReturnValue(), vi.fn()];
  const role = raid().getMainRole()!;
  const tia = raid().GetEntity('tia')!;
  let isForbidden = true;
  // Each condition is a message id with a test that blocks the approach when it returns true.
  const go = () => raid().approach('tia', 100, act, [[30036830, () => isForbidden]]);
  const distance = () => Math.hypot(role.x - tia.x, role.y - tia.y);
  // Puts the start 400 to the side of tia, towards the left if she stands far to the right.
  const away = { x: tia.x > 900 ? tia.x - 400 : tia.x + 400, y: tia.y };
  const start = () => raid().GetMyTeam()!.mMember[0].SetPos(away.x, away.y);
  start();
  expect([go(), tip.mock.calls]).toEqual([false, [[30036830]]]);
  isForbidden = false;
  expect(go()).toBe(true);
  // Changed only after the walk has been accepted, so the condition must be tested again on the
  // way. The second tip appears and the action is not run.
  isForbidden = true;
  await playing.pass(8);
  expect([act.mock.calls.length, tip.mock.calls.length]).toEqual([0, 2]);
  start();
  isForbidden = false;
  go();
  // The player follows a target that has moved.
  tia.SetPos(tia.x, tia.y + 200);
  await playing.pass(16);
  expect(act).toHaveBeenCalledOnce();
  expect([distance() <= 100, role.isFacingLeft]).toEqual([true, tia.x < role.x]);
  act.mockClear();
  go();
  // The player already stands within 100, so the action runs within the call and no time has to
  // pass.
  expect(act).toHaveBeenCalledOnce();
  start();
  raid().approach('tia', 300, act);
  await playing.pass(8);
  const goal = raid().GetMyTeam()!.endPathNode;
  // With a range of 300 the walk ends before it reaches tia. The announced end must be the cell
  // where the player really stops, or others would see him elsewhere.
  expect(GameMap.PosToCell(role.x, role.y), 'the end of the path that was sent to others').toEqual(goal);
});

test('players in the dungeon carry a torch in a fighting pose; distant ones are drawn as pictures and can still be tapped', () => {
  const showInfo = person('x').showInfo;
  const data = GameModules.RaidModel.GetEntityData({ handler: 'dan', type: EntityType.DungeonActor, id: 1, showInfo });
  const entity = raid().CreateEntity({ ...data, x: 700, y: 700 });
  const body = entity.m_Model as features.BattleDungeonRoleEntity;
  expect([data.standClip, data.moveClip, data.stopClip]).toEqual([202, 201, 203]);
  expect(body.mHeroBody.showData[ShowDataKey.huoba]).toBe(1);
  // The simple form hides the body, and the tap below must still reach the entity without it.
  body.ShowSimple(true);
  expect([body.mHeroBody.visible, body.isSimple]).toEqual([false, true]);
  const touched = vi.fn();
  entity.SetClick(true, touched);
  tap(entity, { x: 0, y: -60 });
  entity.SetClick(false);
  tap(entity, { x: 0, y: -60 });
  // Only the first tap counts, since SetClick(false) comes before the second.
  expect(touched.mock.calls).toEqual([[entity]]);
  raid().RemoveEntity('dan');
});

test('a player who stands in front of the own figure is transparent, and names give way to buttons', async () => {
  const { x, y } = raid().getMainRole()!;
  const button = Object.assign(new Label('活动'), { touchEnabled: true, width: 100, height: 100 });
  button.addEventListener(TouchEvent.TAP, () => {}, undefined);
  playing.stage.addChild(button);
  await told('mapPlayerEnters', { mapId: HOME, mapPlayer: person('dora', x + 20, y + 40) });
  await playing.pass(0.5);
  const dora = raid().GetEntity('dora')!;
  // At y + 40 dora is lower on the screen and thus in front of the own figure, which makes her
  // half transparent. At y - 40 she is behind it and becomes opaque again.
  expect([dora.alpha, dora.getNamePart().visible]).toEqual([0.5, true]);
  raid().OtherMoveTo('dora', x + 20, y - 40, 0);
  await playing.pass(2);
  // The button measures 100 by 100, so with its corner 50 to the left and 70 above the origin of
  // the name part it covers that origin.
  Object.assign(button, dora.getNamePart().localToGlobal(-50, -70));
  await playing.pass(1.5);
  expect([dora.alpha, dora.getNamePart().visible]).toEqual([1, false]);
  button.removeFromParent();
  await told('mapPlayerLeaves', { mapId: HOME, id: 'dora' });
  await told('mapPlayerEnters', { mapId: HOME, mapPlayer: person('emma', 40, 40) });
  // Dora's name was hidden when she left. If her figure serves emma, the hidden state must not
  // come with it.
  expect(raid().GetEntity('emma')!.getNamePart().visible, 'a reused figure').toBe(true);
});

test('a player placed on an obstacle is moved to a free cell, which is sent to the server', async () => {
  // Finds a blocked cell after the first row; a row has 24 cells. Index 50, for example, is column
  // 2 and row 2, whose centre is (2 + 0.5) * 64 = 160 in both directions.
  const blocked = maps[0].data.datas.findIndex((code, i) => code === 1 && i > 24);
  const place = { x: ((blocked % 24) + 0.5) * 64, y: (Math.floor(blocked / 24) + 0.5) * 64 };
  asked.mockClear();
  await told('mapEntered', { mapId: HOME, ...place, selfInfo: person(own()), players: [] });
  const [flown] = requests(RequestId.mapFly) as { x: number; y: number }[];
  const { X, Y } = GameMap.PosToCell(flown.x, flown.y);
  expect(GameMap.checkWalkable(X, Y)).toBe(true);
  // The own figure must stand exactly where the server was told, or the two positions would differ
  // from the start.
  expect(raid().getMainRole()).toMatchObject(flown);
});

test('a path is sent once at each visit, and includes its exact end only if that lies near the last turn', async () => {
  const path = [1, 2, 3].map((X) => ({ X, Y: 0 }));
  asked.mockClear();
  // The same path is offered twice, and a single request is expected.
  for (let i = 0; i < 2; i++) model().SendRoadPath(HOME, { x: 1, y: 2 }, { x: 250, y: 40 }, path);
  // The centres of columns 1, 2 and 3: 1 * 64 + 32 = 96, then 160 and 224, all in row 0 with y =
  // 32.
  const nodes = [96, 160, 224].map((x) => ({ x, y: 32 }));
  expect(requests(RequestId.mapRoadPath)).toEqual([
    { mapId: HOME, pos: { x: 1, y: 2 }, dest: { x: 250, y: 40 }, nodes },
  ]);
  model().SendRoadPath(HOME, { x: 1, y: 2 }, { x: 260, y: 40 }, path.slice(1));
  // The end at 250 was kept above, but 260 is too far from the last turn at 224, so the centre of
  // that cell is sent instead.
  expect(requests(RequestId.mapRoadPath)).toMatchObject([{ dest: { x: 224, y: 32 } }]);
  const moves = {
    mapEntered: { mapId: HOME, x: 700, y: 800, selfInfo: person(own()), players: [] },
    mapPlayerFlies: { mapId: HOME, id: own(), x: 700, y: 800, dest: { x: 700, y: 800 }, nodes: [] },
  };
  for (const [name, data] of Object.entries(moves)) {
    await told(name as keyof typeof moves, data);
    // The same path as before counts as new after entering the map or flying, because the server
    // has forgotten or dropped the old way; each case sends it once.
    model().SendRoadPath(HOME, { x: 1, y: 2 }, { x: 260, y: 40 }, path.slice(1));
    expect(requests(RequestId.mapRoadPath), name).toHaveLength(1);
  }
});

test('the first pet appears beside the player as soon as he gets it', async () => {
  for (const level of [6, 7]) {
    await playing.gm(`level ${level}`);
    await playing.pass(1);
  }
  expect(raid().GetEntity(`pet_${own()}`)).toBeDefined();
});

test('the first bird of a day keeps its time when the player reaches a level', async () => {
  const { AdBirdRewardView: birds } = features;
  const { GameServer, UnlockSystem } = GameModules;
  const { AdBird } = AppInfo.params;
  const unlocked = vi.spyOn(UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
  AppInfo.params.AdBird = { openDay: 1e9, serverId: [[0, 1e9]] };
  // The saved time is one day of 86,400 s ago, so the reset treats the coming bird as the first of
  // a new day, due 300 s from now.
  storage.setItem(birds.GetSaveLocalKey(), String(GameServer.serverTime - 86_400));
  birds.ResetAdBirdTime();
  const due = birds.nextReciveTime;
  expect(due - GameServer.serverTime).toBe(300);
  dispatch(MessageDef.PLAYER_LEVEL_UPDATE);
  await playing.pass(0.5);
  expect(birds.nextReciveTime).toBe(due);
  // Puts the parameters back and computes the time again, so that no bird of this test turns up in
  // a later one.
  AppInfo.params.AdBird = AdBird;
  unlocked.mockRestore();
  birds.ResetAdBirdTime();
});

test('a resting player who changes clothes stands up', async () => {
  // After 30 s without a command the player rests, which shows in GameMap.isFocus.
  await playing.pass(30);
  expect(GameMap.isFocus).toBe(true);
  await told('mapPlayerUpdate', { mapId: HOME, ...person(own()) });
  expect(GameMap.isFocus).toBe(false);
});

test('a player whose suit turns round while he stands runs as usual, and turns again afterwards', async () => {
  const map = raid() as unknown as IdleMapRaid;
  const role = map.getMainRole()!;
  const animations = vi.spyOn(role.m_Model!, 'play');
  const before = role.m_Info.roleShowData;
  role.m_Info.roleShowData = { ...before, [ShowDataKey.isCompleteSuit]: 1, [ShowDataKey.suitId]: 28990 };
  // The suit is written straight into the entity, so the state machine has to be chosen again by
  // hand, here and when the old clothes are restored.
  (map as unknown as { updateRoleFsm(entity: typeof role): void }).updateRoleFsm(role);
  const { x, y } = role;
  const shown = () => animations.mock.lastCall?.[0];
  // The run starts once during the turn itself, once from the turned pose and once from m_stand_2.
  // In the first case the turning animation is cut short, and what follows it must not replace the
  // running pose.
  for (const [i, pose] of ['m_turn_back_1', 'm_stand_back_1', 'm_stand_2'].entries()) {
    // Waits at most 600 * 0.1 = 60 s for the pose, so a pose that never comes fails the check
    // below instead of hanging.
    for (let wait = 0; wait < 600 && shown() !== pose; wait++) await playing.pass(0.1);
    expect(shown()).toBe(pose);
    // The goal alternates between x + 400 and x, so each round has a real distance to run.
    map.OnMapMove(i % 2 ? x : x + 400, y);
    await playing.pass(1.5);
    expect([raid().GetMyTeam()!.isMoving, shown()], `after ${pose}`).toEqual([true, 'm_move_1']);
  }
  role.m_Info.roleShowData = before;
  (map as unknown as { updateRoleFsm(entity: typeof role): void }).updateRoleFsm(role);
  animations.mockRestore();
});

test('the home map is requested until it appears, another map only once', async () => {
  asked.mockClear();
  playing.server.trouble = { enterMap: 'refused' };
  model().sendEnterDungeonMap(20_001);
  await playing.pass(20);
  // The server refuses for the whole 20 s, and still there is no second request for this map.
  expect(requests(RequestId.enterMap)).toEqual([{ mapId: 20_001 }]);
  // The player was on the event map, which has closed.
  const event = 20_002;
  GameModules.Config.ActivityBaseConfig = { ...GameModules.Config.ActivityBaseConfig!, mapId: event };
  // Answers true once only, so the first choice is the event map and the next one falls back to
  // the home map.
  vi.spyOn(features.GooseSlapPicView, 'checkNeedAutoJoinGooseMap').mockReturnValueOnce(true);
  model().EnterNormapMap();
  await playing.pass(5);
  playing.server.trouble = {};
  await playing.pass(30);
  // The event map is given up after one refusal. The home map is asked for again, and the requests
  // end once it has appeared.
  expect(requests(RequestId.enterMap)).toEqual([{ mapId: event }, { mapId: HOME }, { mapId: HOME }]);
});

test('the previous map stays visible until the next one is loaded', async () => {
  const before = GameMap.m_Group!;
  const screen = before.parent!;
  // The second call comes before the map of the first one.
  model().EnterNormapMap();
  model().EnterNormapMap();
  // The group of the first call is already gone: only the old map and the newest one are on the
  // screen.
  expect(screen.children).toEqual([before, GameMap.m_Group]);
  await playing.pass(1);
  expect(screen.children).toEqual([GameMap.m_Group]);
});

test('a player removed from a map returns to the home map, and a lost connection clears all maps', async () => {
  const before = raid();
  GameModules.ViewManager.open(features.MainPanelBigMapView);
  await playing.pass(0.2);
  asked.mockClear();
  // The message names the own player, so it means removal from the map and not the departure of
  // another.
  await told('mapPlayerLeaves', { mapId: HOME, id: own() });
  expect(requests(RequestId.enterMap)).toEqual([{ mapId: HOME }]);
  await playing.pass(0.5);
  expect(raid()).not.toBe(before);
  // The old raid must be emptied as well as replaced, and the big map that was open for it is
  // closed.
  expect(before.mEntityList.size).toBe(0);
  expect(GameModules.ViewManager.isShow(features.MainPanelBigMapView)).toBe(false);
  model().OnSocketClose();
  expect([model().OpenClick, model().IsInCurMap(HOME)]).toEqual([false, false]);
});

test('the light of a new level disappears with the player, and not with the next character who gets his figure', () => {
  const figure = raid().getMainRole()!;
  // Returns a finished animation at once, so the light exists without loading.
  vi.spyOn(registry.get('SpineHelper')!, 'createAsyncSpine').mockReturnValueOnce(new SkeletonAnimation());
  void playLevelUp(new Group(), false);
  expect(isLevelUpShown()).toBe(true);
  raid().RemoveEntity(own());
  // The heir gets the very same figure object, which is what makes a leftover light possible.
  expect(raid().CreateRole(person('heir') as MapPlayer)).toBe(figure);
  expect(isLevelUpShown()).toBe(false);
});
