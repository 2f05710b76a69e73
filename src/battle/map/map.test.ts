/*
 * Runs the map code without a display or real files: terrain and its loading, the view and its
 * tiles, clouds, characters and their names, pinch zoom and the frame rate check. GameMap is
 * shared by the whole file, so a test that depends on terrain first calls parserBytes and then
 * creates or moves its view. Time is passed by hand, with frame.advance or as an argument, so
 * positions and fades can be compared exactly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { setFrameRateSetting } from '../../core/util/userSettings';
import { frame, Group, Image, resources, Stage, TouchEvent, Tween } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { type BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { MapEntity } from '../entity/MapEntity';
import { MapEntityTxt } from '../entity/MapEntityTxt';
import { CloudView, type MapClouds } from './CloudView';
import { FrameRateWatch } from './FrameRateWatch';
import { GameMap } from './GameMap';
import { MapView } from './MapView';
import type { MapFile } from './mapFile';
import { PinchToZoomCtrl } from './tiles/PinchToZoomCtrl';
import { TileMapBg } from './tiles/TileMapBg';

/**
 * 47 × 64 = 3008 and 32 × 64 = 2048, so the cells cover the whole picture. Without `datas`, the
 * defaults apply.
 */
const file = (more: Partial<MapFile> = {}): MapFile => ({
  width: 3000,
  height: 2000,
  realWidth: 47,
  realHeight: 32,
  blockw: 64,
  blockh: 64,
  ...more,
});
/** Names of the visible tiles. */
const tilesOf = (ground: Group): string[] => (ground.children[1] as Group).children.map(({ name }) => name).sort();

beforeEach(() => {
  // Restoring the mocks does not reset these fields, so they are set before each test. The
  // positions expected below follow from this window size.
  Object.assign(GameMap, { viewPortWidth: 720, viewPortHeight: 1280, mapX: 0, mapY: 0 });
  vi.spyOn(resources, 'has').mockReturnValue(true);
  // Calls back at once without a picture, so tiles can be read right after a view has moved.
  vi.spyOn(Image, 'getAsset').mockImplementation((_source, done) => done(null));
});
afterEach(() => void vi.restoreAllMocks());

test('missing fields of a map file have default values, and cell codes set walkability and area types', () => {
  GameMap.parserBytes(file({ realWidth: 5, realHeight: 1, datas: [0, 1, 2, 3, 4] }));
  expect([GameMap.chunkw, GameMap.scalechunk, GameMap.scale, GameMap.animBorns]).toEqual([512, 512, 0, []]);
  const codes = [0, 1, 2, 3, 4];
  expect(codes.map((x) => GameMap.checkWalkable(x, 0))).toEqual([true, false, true, true, true]);
  // The number is the place in the list of checks, or -1 if none holds: code 2 gives 0, code 3
  // gives 1 and code 4 gives 2.
  expect(
    codes.map((x) => [GameMap.checkAlpha, GameMap.IsSafeArea, GameMap.IsPrisonArea].findIndex((is) => is(x, 0))),
  ).toEqual([-1, -1, 0, 1, 2]);
  expect([GameMap.checkSameSide(0, 0, 3, 0), GameMap.checkSameSide(0, 0, 4, 0)]).toEqual([true, false]);
  // Takes px: 200 / 64 leads to column 3 and 20 / 64 to row 0, where the code is 3.
  expect(GameMap.getChunkStatusUseRealPos(200, 20)).toBe(3);
  // With all 25 cells blocked there is no free cell to choose, so the given position comes back.
  GameMap.parserBytes(file({ realWidth: 5, realHeight: 5, datas: Array(25).fill(1) }));
  expect(GameMap.GetRandomPos(2, 2, 1, 1)).toEqual({ x: 2, y: 2 });
});

test('a damaged map file is reported and replaced by a plain map, also if it claims billions of cells', async () => {
  // Three of these fail, each in its own way: 1e9 exceeds the limit of 1,000,000, `cut` is not
  // valid JSON, and the `datas` of `odd` is not an array.
  const texts = {
    whole: file(),
    huge: file({ realWidth: 1e9 }),
    cut: '{"width": 30',
    odd: file({ datas: 7 as never }),
  };
  const names = Object.keys(texts) as (keyof typeof texts)[];
  Object.assign(GameModules.Config, {
    SceneConfig: Object.fromEntries(names.map((name) => [name, { mapfilename: name }])),
  });
  vi.spyOn(resources, 'load').mockImplementation(async (name) => {
    const text = texts[name.split('/')[0] as 'whole'];
    return typeof text === 'string' ? text : JSON.stringify(text);
  });
  const said = vi.spyOn(console, 'log').mockReturnValue();
  await GameMap.InitMapData();
  expect(said.mock.calls.map(([, name]) => name)).toEqual(['huge', 'cut', 'odd']);
  // readMap uses its default values only for checking and returns the file as parsed, so no fields
  // are added here.
  expect(GameMap.GetMapConfig('whole')).toEqual(file());
  for (const name of ['huge', 'cut', 'odd']) {
    GameMap.parserBytes(GameMap.GetMapConfig(name)!);
    // The replacement has 24 cells of 64 px per side, so both points lie within its 1536 px.
    expect(GameMap.pf.getPath(100, 100, 900, 900).length).toBeGreaterThan(0);
  }
});

test('the view follows a character, stays within the map and loads the nearby tiles', () => {
  GameMap.parserBytes(file());
  const view = new MapView();
  view.ChangeMap(1, 'land');
  view.UpdatePos(1000, 900, 0, true);
  // x is 360 - 1000. y is 640 - 900 + 50, so the character stands 50 px below the middle of the
  // window.
  expect([view.x, view.y]).toEqual([-640, -210]);
  const rows = ['0', '1', '2', '3'];
  // The corner at 640 lies in column 640 / 512 = 1; 720 px take two columns, and one more is
  // loaded. The rows end with the last one of the map, 3.
  expect(tilesOf(view._mapImage)).toEqual(['1', '2', '3'].flatMap((x) => rows.map((y) => `${x}_${y}`)));
  view.UpdatePos(1100, 900, 16);
  // Without the flag the view glides: in 16 ms it covers 4 of the 100 px.
  expect([view.x, view.y]).toEqual([-644, -210]);
  // The view stops near its target.
  for (let i = 0; i < 500; i++) view.UpdatePos(1100, 1000, 16);
  // The exact targets are -740 and -310; the view comes to rest 10 px and 40 px away from them.
  expect([-740 - view.x, -310 - view.y].map((left) => Math.round(Math.abs(left)))).toEqual([10, 40]);
  view.UpdatePos(3000, 740, 0, true);
  // Centring would give x = -2640, but the right edge of the map limits it to 720 - 3000.
  expect([view.x, view.y]).toEqual([-2280, -50]);
  expect(tilesOf(view._mapImage)).toEqual(['4', '5'].flatMap((x) => rows.map((y) => `${x}_${y}`)));
});

test('a map that zooms out for a fight fills the screen, also at its edges', () => {
  GameMap.parserBytes(file());
  GameMap.Init(Object.assign(new Group(), { width: 720, height: 1280 }));
  const [root, view] = [GameMap.m_Group!, GameMap.GetMap()];
  view.ChangeMap(1, 'land');
  for (const [x, y, wanted] of [
    [1500, 1100, [72, 308]],
    [0, 0, [0, 0]],
    [3000, 2000, [144, 308]],
  ] as const) {
    view.UpdatePos(x, y, 0, true);
    GameMap.playScreenTapAnim();
    frame.advance(400);
    // An offset of 0 keeps the left and top edges in place. At the right edge the offset is 144,
    // twice the 72 of the middle, so that no gap opens there.
    expect([root.x, root.y].map(Math.round)).toEqual(wanted);
  }
});

test('a scene without clouds can be entered, however its table says so', () => {
  for (const clouds of [undefined, {}, [], '', { res: [], moveType: 1 }]) {
    const view = new CloudView();
    view.startPlayEff(clouds as MapClouds);
    view.updateTime(120_000);
    expect(view.numChildren).toBe(0);
  }
});

test('a map smaller than its window is centred and fills the width', () => {
  GameMap.parserBytes(file({ width: 600, height: 1000 }));
  const view = new MapView();
  view.ChangeMap(1, 'yard');
  // The scale is 720 / 600, and y is (1280 - 1000) / 2.
  expect([view.x, view.y, view._mapImage.scaleX]).toEqual([0, 140, 1.2]);
});

test('characters are sorted by their y coordinate, whatever their order of arrival', () => {
  const { mMapEntityView: people } = new MapView();
  const [a, b, c] = [30, 10, 10.5].map((y) => Object.assign(new Group(), { y }));
  for (const who of [a, b, c]) people.AddEntity(who);
  people.sortEntity();
  expect(people.entityLayer.children).toEqual([b, c, a]);
});

test('a character who is taken off the map while he fades does not fade in his next part', () => {
  const who = new MapEntity();
  Tween.get(who).to({ alpha: 0 }, 600);
  who.Dispose();
  // 1000 ms outlast the fade of 600 ms, so a tween that survived Dispose would have brought alpha
  // to 0.
  frame.advance(1000, 40);
  expect(who.alpha).toBe(1);
});

test('where characters overlap only the nearest name is shown; characters hide the names of creatures', () => {
  const { mMapEntityView: people } = new MapView();
  // `near` is 20 px beside `behind` and has the greater y, so he is in front. `creature` shares
  // its x with `aside`.
  const [behind, near, aside, creature] = [
    { x: 0, y: 100, type: EntityType.IdleActor },
    { x: 20, y: 110, type: EntityType.IdleActor },
    { x: 400, y: 110, type: EntityType.IdleActor },
    { x: 400, y: 70, type: EntityType.Creeps },
  ].map(({ x, y, type }) => {
    const entity = Object.assign(new MapEntity(), { x, y, m_Info: { type, handle: '', entityName: '青山' } as never });
    entity.UpdateInfo();
    people.AddEntity(entity);
    return entity;
  });
  // A hidden name remains a child with alpha 0, so it can be found in both states.
  const read = () =>
    [behind, near, aside, creature].map((one) => one.children.find((c) => c instanceof MapEntityTxt)!.alpha);
  people.sortEntity();
  expect(read()).toEqual([0, 1, 1, 0]);
  near.x = 200;
  creature.x = 600;
  // Now that they stand apart, sorting must also bring hidden names back.
  people.sortEntity();
  expect(read()).toEqual([1, 1, 1, 1]);
});

test('a speech bubble stays above the texts when another line joins them', () => {
  const entity = new MapEntity();
  entity.m_Info = { type: EntityType.IdleActor, entityName: '青山' } as BattleEntityData;
  entity.UpdateInfo();
  const before = entity.GetDialogBubble().y;
  entity.m_Info.stageName = '10级';
  entity.UpdateInfo();
  expect(entity.GetDialogBubble().y).toBeLessThan(before);
});

test('the background of a scroller shows the tiles around its corner', () => {
  const ground = new TileMapBg(500, 300, 256);
  ground.initThumbnail(2048, 512, 'home');
  ground.updateHDMap({ x: 300, y: 0 });
  // Column 300 / 256 = 1 is the first, and 500 px take two columns plus one. The map has only 512
  // / 256 = 2 rows.
  expect(tilesOf(ground)).toEqual(['1_0', '1_1', '2_0', '2_1', '3_0', '3_1']);
  ground.updateHDMap({ x: 340, y: 0 });
  // The move of 40 px is below the 60 px needed for an update, so the old position stays stored.
  expect(ground.lastUpdateX).toBe(300);
});

test('two fingers zoom within limits, a third one is ignored, and a single one scrolls', () => {
  const stage = new Stage();
  const [layer, scene] = [new Group(), new Group()];
  Object.assign(layer, { width: 700, height: 700, touchEnabled: true });
  stage.addChild(layer);
  stage.validateNow();
  const zoom = new PinchToZoomCtrl();
  const middles: object[] = [];
  const scales: number[] = [];
  const moves = vi.fn();
  layer.addEventListener(TouchEvent.MOVE, moves);
  zoom.setEnterScaleCallback((_event, middle) => middles.push(middle));
  zoom.setChangeScaleCallback((scale) => scales.push(scale));
  zoom.init(layer, scene, 0.5, 2);
  const { touches } = stage;
  touches.begin(1, 100, 100);
  touches.move(1, 200, 100);
  expect(moves).toHaveBeenCalledOnce();
  // The fingers are now at 200 and 300: their middle is 250, and their distance of 100 counts as
  // scale 1.
  touches.begin(2, 300, 100);
  touches.begin(3, 600, 600);
  touches.move(3, 650, 600);
  touches.move(2, 350, 100);
  touches.move(2, 690, 100);
  touches.move(2, 210, 100);
  // Distances of 150, 490 and 10 give 1.5, 4.9 and 0.1, and the limits turn the last two into 2
  // and 0.5. The third finger adds no entry.
  expect([middles, scales, scene.scaleY]).toEqual([[{ x: 250, y: 100 }], [1.5, 2, 0.5], 0.5]);
  touches.end(2, 210, 100);
  touches.move(1, 400, 100);
  expect(scene.scaleX).toBe(0.5);
});

test('on a slow device, each map asks whether to hide other players, and hides them only after a yes; pauses and excluded times do not count', () => {
  const asked = vi.spyOn(UserWarn.ins(), 'showWarnLabel');
  const play = (setting: number, step: number, { counts = true, agrees = false } = {}) => {
    // Clears the calls of the previous run and answers in place of the player; without `agrees`
    // the question stays unanswered.
    asked.mockClear().mockImplementation((_question, sure) => agrees && (sure as { func(): void }).func());
    setFrameRateSetting(setting);
    const hide = vi.fn();
    const watch = new FrameRateWatch({ counts: () => counts, hide });
    // A single frame of 600 ms, here and before the end, acts as a pause that must not count as
    // slowness.
    frame.advance(600, 600);
    watch.begin();
    frame.advance(700 * step, step);
    frame.advance(600, 600);
    watch.end();
    return [asked.mock.calls.length, hide.mock.calls.length];
  };
  // Frames of 33 ms suffice for a setting of 30, and 20 ms is still tolerated at 60. The third run
  // is excluded by `counts`, and the last consists of pauses only.
  const unasked = [play(30, 33), play(60, 20), play(60, 33, { counts: false }), play(60, 600)];
  expect(unasked).toEqual(unasked.map(() => [0, 0]));
  // Each run has its own watch, so the question returns after a yes as well as after no answer.
  expect([play(60, 33, { agrees: true }), play(60, 33), play(60, 33)]).toEqual([
    [1, 1],
    [1, 0],
    [1, 0],
  ]);
});
