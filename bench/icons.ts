// What the main screen costs when everything is built and all its icons show:
// node --import @oxc-node/core/register bench/icons.ts
import '../src/engine/headless';

const { frame } = await import('../src/engine');
const { GameModules } = await import('../src/core/modules/GameModules');
const { MODELS } = await import('../src/core/modules/order');
const { registry } = await import('../src/core/modules/registry');
const { MessageCenter } = await import('../src/core/bus/MessageCenter');
const { startUi } = await import('../src/ui/testStage');
const { gather } = await import('../tools/build/gather');
const features = await import('../src/features');

const FRAME = 1000 / 60;
const ROUNDS = 300;

/** Stands for whatever a feature that is not built yet would answer: always something, and always yes. */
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
const events = [...new Set(rules.flatMap(({ updateMessage }) => updateMessage ?? []))];
const storm = measure(() => {
  for (const event of events) MessageCenter.ins().dispatch(event);
  frame.advance(17);
});
const share = (ms: number): string => `${ms.toFixed(2)} ms, ${Math.round((100 * ms) / FRAME)} % of a frame`;
console.log(`${rules.length} icons, ${shown} of them shown`);
console.log(`All red dots and rules: ${share(refresh)}; a quarter is the limit`);
console.log(`${events.length} events at once, for the whole screen: ${share(storm)}`);
process.exit(refresh < FRAME / 4 ? 0 : 1);
