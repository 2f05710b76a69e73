// Frame time of the main screen with all icons visible:
// node --import @oxc-node/core/register bench/icons.ts
import '../src/engine/headless';

const { frame } = await import('../src/engine');
const { GameModules } = await import('../src/core/modules/GameModules');
const { MODELS } = await import('../src/core/modules/order');
const { registry } = await import('../src/core/modules/registry');
const { MessageCenter } = await import('../src/core/bus/MessageCenter');
const { Refresher } = await import('../src/core/red/Refresher');
const { TimerManager } = await import('../src/core/timers/TimerManager');
const { startUi } = await import('../src/ui/testStage');
const { gather } = await import('../tools/build/gather');
const { durationOf, judge, reference } = await import('./reference');
const features = await import('../src/features');

const FRAME = 1000 / 60;
const ROUNDS = 300;

/** Replaces features without an implementation. Any call returns a truthy value. */
// biome-ignore lint/suspicious/noExplicitAny: see above
const anything: any = new Proxy(() => {}, {
  apply: () => anything,
  get(_, name) {
    if (name === Symbol.toPrimitive) return () => 1;
    if (name === Symbol.iterator) return [1][Symbol.iterator].bind([1]);
    if (name === 'icon') return 'entry_gift_png';
    return name === 'redPointEventList' ? () => ['PLAYER_LEVEL_UPDATE', 'RED_POINT_UPDATE_'] : anything;
  },
});

const { tables } = await gather();
const { BUDGET } = Refresher;
const stage = startUi(features, tables);
GameModules.InitConfig();
const { get } = registry;
Object.assign(registry, { get: (name: string) => get(name) ?? anything, has: () => true });
const models = GameModules as unknown as Record<string, unknown>;
for (const name of MODELS) models[name] ??= anything;
models.Config = new Proxy(GameModules.Config as object, {
  get: (known, name) => known[name as keyof typeof known] ?? anything,
});
GameModules.UnlockSystem.initData({
  unlockedSystem: Array.from({ length: 400 }, (_, id) => id),
  rewardedSystem: [],
  settings: {},
});
GameModules.CommonRaidModel.EnterNormapMap = () => {};
GameModules.SlapPicModel.CheckPopupSlapPicView = () => {};

const screen = GameModules.ViewManager.open(features.MainPanel)!;
screen.changeRoleBtnShowState(true);
const rules = [...screen.getRuleIconList().values()];
GameModules.RedManager.initTree();
frame.advance(100);

function measure(work: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[ROUNDS / 2];
}

const shown = rules.filter(({ tar }) => tar.visible).length;
const refresh = measure(() => {
  GameModules.RedManager.updateAllTree();
  for (const rule of rules) rule.update();
  stage.validateNow();
});

/**
 * A phone is slower by this factor. The time limit per frame is measured with its own clock, so the limit is shorter
 * here.
 */
const PHONE = 4;
Refresher.BUDGET = BUDGET / PHONE;
const refresher = Refresher.ins();
TimerManager.ins().removeAll(refresher);
/** Times of the frames during a constant stream of events. */
const frames = Array.from({ length: 20 * ROUNDS }, () => {
  MessageCenter.ins().dispatchImmediate('BAG_UPDATE');
  reference(1);
  return durationOf(() => refresher.run());
});
const usual = PHONE * frames.toSorted((a, b) => a - b)[frames.length / 2];
/** Other programs interrupt some frames, so the fastest of several series counts. */
const slowest = Array.from({ length: 60 }, (_, i) => Math.max(...frames.slice(100 * i, 100 * (i + 1))));
const slow = Math.min(...slowest);
const share = (ms: number): string => `${ms.toFixed(2)} ms, ${Math.round((100 * ms) / FRAME)} % of a frame`;
console.log(`${rules.length} icons, ${shown} of them shown`);
console.log(`All red dots and icons at once: ${share(refresh)}`);
console.log(`Their part of a frame on a phone: ${usual.toFixed(2)} ms`);
judge('The slowest frame exceeds its time limit', slow - Refresher.BUDGET, 0.4);
console.log(`A phone has seen to all of them after ${Math.ceil((PHONE * refresh) / usual)} frames`);
process.exit();
