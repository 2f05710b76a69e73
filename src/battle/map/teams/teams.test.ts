/*
 * Runs the movement teams against a real grid and path finder, with figures that record their
 * actions instead of drawing. Time advances only through explicit `Update` calls and
 * `setServerTime`, so positions follow from speed and elapsed milliseconds. The grid, the routes
 * and the server clock are shared between tests; the setup before each test renews the first two,
 * while tests that need the clock set it themselves.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { GameServer } from '../../../net/clock/GameServer';
import type { MapEntity } from '../../entity/MapEntity';
import { MapEntityStatus } from '../../entity/MapEntityStatus';
import { GameMap } from '../GameMap';
import { grid, pf } from '../ground';
import type { PatrolPath, RobotPath } from '../mapFile';
import { timePatrol } from '../patrol';
import { getcurData } from '../rounds';
import { AIUnitMoveData } from './AIUnitMoveData';
import { DungeonMoveTeam, MoveState } from './DungeonMoveTeam';
import { DungeonRobotMoveTeam } from './DungeonRobotMoveTeam';
import { FollowMoveTeam } from './FollowMoveTeam';
import { MoveTeam } from './MoveTeam';
import { NormalMoveTeam, placeAt } from './NormalMoveTeam';
import { TempleNpcMoveTeam } from './TempleNpcMoveTeam';

const { NONE_ORDER, NONE_ORDER_2 } = MoveTeam;

/** A character on the map that records its actions. */
function figure(x: number, y: number, info: object = {}): MapEntity & { actions: number[] } {
  const actions: number[] = [];
  const entity = {
    x,
    y,
    actions,
    isFacingLeft: false,
    // `info` is spread at every call, so a test can change a status later through its own object.
    GetInfo: () => ({ handle: 'me', ...info }),
    SetPos: (toX: number, toY: number) => Object.assign(entity, { x: toX, y: toY }),
    // Repeated actions are recorded once, since some teams set the action every frame. The list
    // therefore shows changes only.
    UpdateAction: (action: number) => void (actions.at(-1) !== action && actions.push(action)),
    // Compares with the current position, so the result depends on whether the figure turns before
    // or after it moves.
    LookPos: (toX: number) => Object.assign(entity, { isFacingLeft: toX < entity.x }),
    // Matches the pet's use of 7 for left and 1 for right.
    SetDir: (direction: number) => Object.assign(entity, { isFacingLeft: direction > 3 }),
    setEntityAlpha: () => {},
  };
  return entity as unknown as MapEntity & { actions: number[] };
}

function teamOf<Team extends MoveTeam>(team: Team, ...members: MapEntity[]): Team {
  team.Init(members);
  return team;
}

const place = ({ x, y }: { x: number; y: number }) => [Math.round(x), Math.round(y)];

beforeEach(() => {
  registry.add({});
  // 12 rows of 20 columns, 64 px each, so the centre of cell 0 is at 32 and that of cell 5 at 352.
  grid.initGrid(12, 20, [], 64, 64);
  pf.initFromMap(grid);
  GameMap.mPath = [];
});

test('a walk passes its turning points, uses the whole frame time and reports every new cell', () => {
  const data = new AIUnitMoveData();
  const who = { x: 32, y: 32 };
  const cells: number[][] = [];
  data.nodeChangeCallback = (oldX, _oldY, x) => cells.push([oldX, x]);
  const path = [
    { X: 5, Y: 0 },
    { X: 2, Y: 0 },
  ];
  expect(data.InitByAStar(32, 32, path, 64)).toBe(true);
  const states = [2500, 1000, 1500].map((ms) => [data.Update(ms, who), who.x]);
  // At 64 px/s the turning point at 160 is reached after 2000 ms. The first update stops there and
  // keeps the other 500 ms, so the next one covers 1500 ms, or 96 px, and ends at 256.
  expect(states).toEqual([
    [AIUnitMoveData.STATE_CONTINUE, 160],
    [AIUnitMoveData.STATE_CONTINUE, 256],
    [AIUnitMoveData.STATE_FINISH, 352],
  ]);
  expect(cells).toEqual([
    [0, 2],
    [2, 4],
    [4, 5],
  ]);
});

test('a walk can stop at a distance from its goal, and does not start within that distance', () => {
  const data = new AIUnitMoveData();
  expect(data.Init(0, 0, 300, 400, 100, 100)).toBe(true);
  // The goal is 500 px away. Stopping 100 px short leaves 400 px, which is four fifths of each
  // coordinate and 4000 ms at 100 px/s.
  expect([data.ex, data.ey, data.duration]).toEqual([240, 320, 4000]);
  const who = { x: 0, y: 0 };
  expect(data.Init(0, 0, 50, 0, 100, 64)).toBe(false);
  // A refused start still finishes at the next update, so an order that needs no walking can
  // complete.
  expect([data.Update(16, who), who.x]).toEqual([AIUnitMoveData.STATE_FINISH, 0]);
  expect(data.Init(0, 0, 0.05, 0, 100)).toBe(false);
});

test('a move order calls back once at its end, and a replaced order never does', () => {
  const me = figure(32, 32);
  const team = teamOf(new MoveTeam(), me);
  const arrived = vi.fn();
  team.onArrive = vi.fn();
  team.MoveTo(NONE_ORDER_2, 352, 32, 0, false, 1, false, arrived);
  // 320 px at 210 px/s take about 1.5 s; the loop runs 3.2 s, so the remaining updates show that
  // arrival is not reported twice.
  for (let i = 0; i < 200; i++) team.Update(16);
  expect(arrived).toHaveBeenCalledOnce();
  expect(team.onArrive).toHaveBeenCalledWith(NONE_ORDER_2, 'me', 352, 32);
  expect(me.actions).toEqual([2, 1]);

  // `NONE_ORDER` ends without any callback, even when one is passed, so the count stays at 1.
  team.MoveTo(NONE_ORDER, 32, 32, 0, false, 1, false, arrived);
  for (let i = 0; i < 200; i++) team.Update(16);
  expect([place(me), arrived.mock.calls.length]).toEqual([[32, 32], 1]);

  // In a hurry the path starts at the current position. A move to the current position also arrives.
  team.MoveTo(NONE_ORDER_2, 900, 32, 0, true, 1, false, arrived);
  team.Update(100);
  // Stopping as arrived completes the order halfway, which is the second call.
  team.StopMove(true);
  team.MoveTo(NONE_ORDER_2, me.x, me.y, 0, true, 1, false, arrived);
  team.Update(16);
  expect(arrived).toHaveBeenCalledTimes(3);
  team.MoveTo(NONE_ORDER_2, 900, 32, 0, true, 1, false, arrived);
  // A plain stop discards the order, so the next update has nothing to complete.
  team.StopMove();
  team.Update(16);
  expect(arrived).toHaveBeenCalledTimes(3);
});

test('a character braking from a fast horizontal run slows down on the last two cells', () => {
  const me = figure(32, 32);
  const team = teamOf(new MoveTeam(), me);
  const arrived = vi.fn();
  // Nine cells are long enough for braking. The returned path still names the real goal, although
  // the first leg ends before it.
  expect(team.MoveStopTo(NONE_ORDER_2, 608, 32, 0, 1, arrived)).toEqual([{ X: 9, Y: 0 }]);
  let braked = 0;
  while (!arrived.mock.calls.length) {
    const before = me.x;
    team.Update(10);
    // Action 106 marks the braking leg, so only its steps are measured: about 1.47 px per 10 ms,
    // against 2.1 px at full speed.
    if (me.actions.at(-1) === 106) braked = Math.max(braked, me.x - before);
  }
  expect(me.actions).toEqual([2, 106, 1]);
  expect(braked).toBeCloseTo(210 * 0.7 * 0.01, 1);
  expect(place(me)).toEqual([608, 32]);
  // Three cells are too short a run, so the path leads directly to cell 6 without a braking point
  // before it.
  team.MoveStopTo(NONE_ORDER_2, 416, 32);
  expect(team.MLastNode).toEqual({ X: 6, Y: 0 });
});

test('patrolling characters are at the same position on all clients; a patrol of one point does not move', () => {
  const corners = [
    { x: 0, y: 0 },
    { x: 4, y: 0 },
    { x: 4, y: 4 },
  ];
  const path: PatrolPath = { x: 1, y: 1, points: corners };
  timePatrol(path);
  GameMap.mPath = [null, path];
  const way = 4 * 64;
  // Leg times multiplied by 105 px/s give the lengths back: two sides of 256 px and a diagonal of
  // about 362 px.
  expect(path.timeList?.map(({ time }) => Math.round(time * 105))).toEqual([way, way, Math.round(way * Math.SQRT2)]);
  // 64 px into the second leg. The route's origin, cell 1, has its centre at 96.
  expect(place(placeAt(path, (way + 64) / 105))).toEqual([96 + way, 96 + 64]);
  // Seven full rounds drop out and 64 px of the first leg remain, so the leader starts at 96 + 64
  // = 160 and the follower 50 px to the left.
  GameServer.setServerTime(Math.round(((path.maxTime ?? 0) * 7 + 64 / 105) * 1000));
  const [first, second] = [figure(0, 0), figure(0, 0)];
  const team = teamOf(new NormalMoveTeam(), first, second);
  expect([place(first), place(second)]).toEqual([
    [160, 96],
    [110, 96],
  ]);
  // 2.5 s are about 262 px: 192 to the corner at 352, then about 70 downwards from 96. The
  // tolerance absorbs rounding at the turn.
  for (let i = 0; i < 250; i++) team.Update(10);
  expect([first.x, Math.abs(first.y - 167) < 2]).toEqual([352, true]);

  const alone = { x: 2, y: 2, points: [{ x: 0, y: 0 }] };
  timePatrol(alone);
  GameMap.mPath = [alone];
  // A figure at 0, 0 counts as not yet placed, so `Init` puts it on the route.
  const guard = figure(0, 0);
  teamOf(new NormalMoveTeam(), guard).Update(5000);
  expect(place(guard)).toEqual([160, 160]);
});

test('a pet stays beside its owner and faces the same direction', () => {
  const master = figure(600, 300);
  const pet = figure(100, 300);
  const team = teamOf(new FollowMoveTeam(), pet);
  team.owner = master;
  for (let i = 0; i < 200; i++) team.Update(16);
  // The pet aims 100 px behind its owner, at 500. It stops once the squared distance is below 20,
  // so it does not reach the exact point.
  expect(Math.hypot(pet.x - 500, pet.y - 300)).toBeLessThan(Math.sqrt(20));
  // Turning the owner mirrors the offset, which moves the pet's place from 500 to 700 and starts a
  // second walk.
  Object.assign(master, { isFacingLeft: true });
  for (let i = 0; i < 200; i++) team.Update(16);
  expect(Math.abs(pet.x - 700)).toBeLessThan(5);
  expect([pet.isFacingLeft, pet.actions]).toEqual([true, [2, 1, 2, 1]]);
});

test('robots follow their planned paths and speed up when they are late', () => {
  const pathNodes = [
    { x: 0, y: 0 },
    { x: 420, y: 0 },
    { x: 420, y: 420 },
    { x: 0, y: 420 },
  ];
  const path: RobotPath = { pathNodes, pathIndex: 0, x: 0, y: 0, time: 1000 };
  // Each side takes 2 s at 210 px/s. After 3 s the robot is halfway down the second side, and five
  // whole rounds of 8 s change nothing.
  expect(getcurData(path, 4000)).toEqual({ x: 420, y: 210, pathIndex: 1 });
  expect(getcurData(path, 4000 + 5 * 8000)).toEqual({ x: 420, y: 210, pathIndex: 1 });
  GameServer.setServerTime(2000);
  const info = { pathData: path, status: MapEntityStatus.None };
  const robot = figure(0, 0, info);
  const team = teamOf(new DungeonRobotMoveTeam(), robot);
  team.Update(16);
  expect([place(robot), robot.actions]).toEqual([[210, 0], [2]]);
  info.status = MapEntityStatus.Battle;
  team.Update(16);
  expect([place(robot), robot.actions]).toEqual([
    [210, 0],
    [2, 1],
  ]);
  // Back at the start, the next node is 420 px away and planned for 2000 ms. The clock is 1000 ms
  // past the path's time, so 1000 ms remain.
  robot.SetPos(0, 0);
  team.robotMoveToNext(true);
  expect(team.mMember[0].m_MoveData.duration).toBe(1000);
});

test('a long path is sent in parts during the walk, and borders of peaceful areas are reported', () => {
  const SendRoadPath = vi.fn();
  // The id equals the figure's handle, because only the user's own character sends paths and
  // reports borders.
  Object.assign(GameModules, { ActorModel: { actorID: 'me' }, CommonRaidModel: { SendRoadPath } });
  const events: string[] = [];
  vi.spyOn(MessageCenter.ins(), 'dispatch').mockImplementation((name) => void events.push(String(name)));
  // The path goes up and down across the map, whose right half is peaceful.
  grid.initGrid(
    12,
    20,
    Array.from({ length: 240 }, (_, i) => (i % 20 < 10 ? 0 : 3)),
    64,
    64,
  );
  // Thirteen zigzag points, more than the ten sent at once, listed with the target first as the
  // path finder does.
  const way = Array.from({ length: 13 }, (_, i) => ({ X: i + 1, Y: i % 2 ? 0 : 2 })).reverse();
  const me = figure(32, 32);
  const team = teamOf(new DungeonMoveTeam(), me);
  vi.spyOn(pf, 'getPath').mockReturnValueOnce(way);
  // The walk must start before the path is registered, because taking an order clears the path
  // still to be sent.
  team.MoveTo(NONE_ORDER, 0, 0);
  team.SetClickRoadPathData(5, me, { x: 860, y: 150 }, way);
  const sent = () => SendRoadPath.mock.calls.map(([, , dest, nodes]) => [dest.x, nodes.length]);
  // The first part ends at its tenth point, in column 10, and not at the clicked position, since
  // three points are still to come.
  expect(sent()).toEqual([[10.5 * 64, 10]]);
  while (team.isMoving) team.Update(16);
  // The rest goes out once ten points have been passed. Its end is the centre of the last cell,
  // 864, not the clicked 860.
  expect(sent()).toEqual([
    [10.5 * 64, 10],
    [13.5 * 64, 3],
  ]);
  // The first update has no earlier ground to compare with, so only the crossing into column 10 is
  // reported.
  expect(events).toEqual(['DUNGEON_NOT_SAFE_TO_SAFE']);
  vi.restoreAllMocks();
});

test('paths of other players are followed to their end, and disconnected players wander near their position', () => {
  // With another id, `Update` skips the sending of paths and the border reports.
  Object.assign(GameModules, { ActorModel: { actorID: 'somebody' } });
  const other = figure(32, 32);
  const team = teamOf(new DungeonMoveTeam(), other);
  const nodes = [
    { x: 300, y: 40 },
    { x: 300, y: 300 },
  ];
  team.SetPlayerRoadPathData({ x: 610, y: 310 }, nodes);
  const met = new Set<string>();
  while (team.isMoving) {
    team.Update(16);
    met.add(place(other).join());
  }
  // Points snap to cell centres: 300, 40 lies in cell 4, 0 and becomes 288, 32, and the end 610,
  // 310 becomes 608, 288.
  expect([place(other), met.has('288,32'), met.has('288,288')]).toEqual([[608, 288], true, true]);
  // No standing action between the legs, because each next leg starts within the update that ends
  // the previous one.
  expect(other.actions).toEqual([2, 1]);
  team.SetHangUpState({ x: 608, y: 288 }, MoveState.HangUp);
  for (let i = 0; i < 2000; i++) {
    team.Update(16);
    expect(Math.abs(other.x - 608)).toBeLessThanOrEqual(8 * 64);
  }
  // Wandering has no end of its own; each arrival picks another place until the state changes.
  expect(team.isMoving).toBe(true);
  team.SetHangUpState(other, MoveState.None);
  expect(team.isMoving).toBe(false);
});

test('characters in the temple walk up and down their line', () => {
  const line = [100, 200, 300].map((x) => ({ point: { x, y: 50 } }));
  const who = figure(200, 50);
  const team = teamOf(new TempleNpcMoveTeam(), who);
  team.SetLineData(line, 1, true);
  const turns: number[] = [];
  for (let i = 0, before = who.x; i < 200; i++, before = who.x) {
    team.Update(16);
    // A frame spent waiting on a turning point must not count it twice.
    if (who.x === before) continue;
    if (who.x === 300 || who.x === 100) turns.push(who.x);
  }
  // 3.2 s at 210 px/s are 672 px. The walk 200, 300, 100, 300 needs 500, and the rest is too short
  // to reach 100 again.
  expect(turns).toEqual([300, 100, 300]);
  expect(who.actions).toEqual([2]);
  // Removes the event timer that `Init` started.
  team.Dispose();
});
