// Time to build, drag and zoom a home with 400 buildings, and to animate characters in it:
// node --import @oxc-node/core/register bench/homeland.ts
import '../src/engine/headless';

/**
 * These imports are dynamic so that the static import above has been evaluated completely before
 * the engine and the user interface load.
 */
const { frame } = await import('../src/engine');
const { System } = await import('../src/core/ids');
const { GameModules } = await import('../src/core/modules/GameModules');
const { TileMapManager } = await import('../src/battle/map/tiles/TileMapManager');
const { fitLayout } = await import('../src/modes/homeland/rules');
const { HomelandMapPanel } = await import('../src/modes/homeland');
const { startUi } = await import('../src/ui/testStage');
const { gather } = await import('../tools/build/gather');
const { MAP } = await import('../content/homeland/maps');
const { island } = await import('../content/homeland/island');
const features = await import('../src/features');

const WANTED = 400;
const FRAME = 1000 / 60;
const ROUNDS = 240;

const { tables, languages } = await gather();
startUi(features, { ...tables, LanguageConfig: languages });
GameModules.InitConfig();
GameModules.UnlockSystem.initData({ unlockedSystem: [System.Homeland], rewardedSystem: [], settings: {} });
// The map is registered under the same name that `home.mapName` carries below, and this has to
// happen before the panel opens.
TileMapManager.mapConfig.set(MAP, island);

// Small decorations next to each other.
const small = [171_001, 171_002, 171_003, 171_004, 171_005, 171_006, 171_007, 171_008, 171_009];
const places: Record<number, { x: number; y: number; dir: number }[]> = {};
let count = 0;
// Offers 60 rows of 46 positions, 2760 in all, so that plenty remain if `fitLayout` keeps only a
// part. The kinds take turns, and the direction alternates from column to column.
for (let y = 30; y < 150; y += 2)
  for (let x = 2; x < 48; x++) {
    const id = small[count++ % small.length];
    places[id] = [...(places[id] ?? []), { x, y, dir: x % 2 ? 1 : -1 }];
  }
const { layout } = fitLayout(GameModules.Config, island, 10, places);
/**
 * Cuts the layout to 400 buildings, with at most 60 of a kind. If there are enough of each, six
 * kinds supply 360, the seventh 40 and the last two none. A kind that has fewer leaves its share
 * to the next ones.
 */
let left = WANTED;
for (const id of small) {
  layout[id] = (layout[id] ?? []).slice(0, Math.min(left, 60));
  left -= layout[id].length;
}

const home = {
  ...{ playerId: 'bench', playerName: '', playerLv: 60, serverName: '', lv: 9, areaLv: 10, mapId: 1, mapName: MAP },
  ...{
    layout,
    buildingLv: {},
    likeCount: 0,
    isSelf: false,
    visitorMap: { 10001: [], 20002: [], 30003: [], 40004: [] },
  },
};

/**
 * Each sample covers the work and the frame that follows it. The samples come back sorted, which
 * `tell` needs to pick shares by index, so their order in time is lost.
 */
const times = (rounds: number, work: (i: number) => void): number[] =>
  Array.from({ length: rounds }, (_, i) => {
    const start = performance.now();
    work(i);
    frame.advance(FRAME);
    return performance.now() - start;
  }).sort((a, b) => a - b);
const tell = (what: string, all: readonly number[]): void => {
  // With 240 samples, 0.5 picks index 119, 0.95 picks 227 and 1 picks the last one, 239.
  const at = (share: number) => all[Math.floor(share * (all.length - 1))].toFixed(2).padStart(8);
  console.log(what.padEnd(28), 'median', at(0.5), '  95 %', at(0.95), '  longest', at(1), 'ms');
};

/**
 * The call to open is not timed itself; the 60 frames after it are.
 */
const panel = GameModules.ViewManager.open(HomelandMapPanel, home)!;
tell(
  'frames while it is built',
  times(60, () => {}),
);
const buildings = panel.mapScene._buildingMgr.getHandlerList().length;
console.log(`${buildings} buildings, ${panel.mapScene.tileGroup.numChildren} tiles`);
tell(
  'still',
  times(ROUNDS, () => {}),
);
// Moves 40 frames one way and 40 back by 14 each, so the view returns after 560 and makes three
// such trips in 240 rounds.
tell(
  'dragged',
  times(ROUNDS, (i) => panel.mapScroller.moveViewportHorizontal(i % 80 < 40 ? 14 : -14)),
);
// The scale swings between 0.5 and 1, and one swing up and down takes about 94 frames.
tell(
  'zoomed',
  times(ROUNDS, (i) => panel.mapScroller.onChangeScale(0.5 + 0.5 * Math.abs(Math.sin(i / 30)))),
);
process.exit();
