// What the icons of the main screen cost when everything is built and all of them show:
// node --import @oxc-node/core/register bench/icons.ts
import '../src/engine/headless';

const { Button, frame, Group, TileLayout } = await import('../src/engine');
const { GameModules } = await import('../src/core/modules/GameModules');
const { MODELS } = await import('../src/core/modules/order');
const { registry } = await import('../src/core/modules/registry');
const { MessageCenter } = await import('../src/core/bus/MessageCenter');
const { BaseEuiView } = await import('../src/core/view/BaseEuiView');
const { LayerManager } = await import('../src/core/view/LayerManager');
const { startUi } = await import('../src/ui/testStage');
const features = await import('../src/features');
const icons = await import('../src/main/icons');

const QUARTER = 1000 / 60 / 4;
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

class Screen extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  bind = (button: InstanceType<typeof Button>, rule: never) => this.addIconRule(button, rule);
}

const stage = startUi({ ...features, Screen });
const { get } = registry;
Object.assign(registry, { get: (name: string) => get(name) ?? anything, has: () => true });
const models = GameModules as unknown as Record<string, unknown>;
for (const name of MODELS) models[name] ??= anything;
models.Config = new Proxy({}, { get: () => anything });
GameModules.UnlockSystem.initData({
  unlockedSystem: Array.from({ length: 400 }, (_, id) => id),
  rewardedSystem: [],
  settings: {},
});

const screen = GameModules.ViewManager.open(Screen)!;
const grid = Object.assign(new Group(), { layout: Object.assign(new TileLayout(), { requestedColumnCount: 14 }) });
screen.addChild(grid);
const rules = Object.entries(icons)
  .filter(([name]) => /Rule|Rulets/.test(name))
  .map(([, rule]) => {
    const button = Object.assign(new Button(), { skinName: 'EntryButtonSkin', label: '图标' });
    grid.addChild(button);
    return screen.bind(button, rule as never);
  });
GameModules.RedManager.initTree();
frame.advance(100);

function measure(work: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[Math.floor(ROUNDS * 0.95)];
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
console.log(`${rules.length} icons, ${shown} of them shown, ${events.length} events`);
console.log(`All red dots and rules: ${refresh.toFixed(2)} ms; every event at once: ${storm.toFixed(2)} ms`);
console.log(`A quarter of a frame is ${QUARTER.toFixed(2)} ms`);
process.exit(refresh < QUARTER && storm < QUARTER ? 0 : 1);
