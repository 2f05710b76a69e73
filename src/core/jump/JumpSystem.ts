import { BaseSystem } from '../modules/BaseSystem';
import { type Feature, featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import { type ClassName, type Known, registry, type StaticOf } from '../modules/registry';
import type { WindowClass } from '../view/BaseEuiView';

type Arguments = (number | undefined)[];
type Jump = NonNullable<Feature['jumps']>[number];
// biome-ignore lint/suspicious/noExplicitAny: classes that other features bring
type Any = any;

const classOf = (name: ClassName): Any => registry.find(name as string);
const manager = () => GameModules.ViewManager;
const shown = (name: ClassName): boolean => registry.has(name) && manager().isShow(classOf(name));

/** Opens a window; what nobody has built yet does nothing. */
function open(name: ClassName, ...args: unknown[]): void {
  const type = classOf(name) as WindowClass | undefined;
  if (!type) return;
  manager().uncover(type);
  manager().open(type, ...args);
}

const opens =
  (name: ClassName, ...tabs: ClassName[]) =>
  (): void =>
    open(name, ...tabs.map(classOf));
const checked =
  (check: ClassName, then: () => void, ...args: unknown[]) =>
  (): void => {
    if (classOf(check)?.openCheck(...args)) then();
  };
const opensChecked = (name: ClassName) => checked(name, () => open(name), true);
const taps =
  <Name extends string>(rule: Known<Name>, method: StaticOf<Name>) =>
  (): void =>
    (registry.find(rule) as Any)?.[method]();

function crossRival(): void {
  if (shown('PagodaGetRewardPanel') || shown('CrossRivalEntrancePanel')) {
    GameModules.UserTips?.showTipsByLangId(30104094);
    return;
  }
  if (!classOf('CrossRivalEntrancePanel')?.openCheck(false)) return;
  manager().closeAllPopUp();
  open('CrossRivalEntrancePanel');
}

/**
 * Jump id → what happens: the window that opens, with the page of it, or an action. A feature that is built says its own in
 * `feature.ts`.
 */
const JUMPS: Record<number, Jump> = {
  1: () => manager().closeAllPopUp(),
  201: () => [open('LandEntrancePanel'), open('LandMainPanel')],
  204: () => [GameModules.SettingModel?.onSubscribeRequest([4]), GameModules.MineModel?.tryStartLevel()],
  2015: ['LandShopPanel'],
  2041: ['MineShopPanel'],
  2054: checked('HomelandMapPanel', opens('HomelandShopView'), true),
  2056: checked('HomelandMapPanel', opens('HomelandRaffleView'), true),
  403: ['SwordParadiseMainView'],
  404: ['ClimbingTowerMain'],
  405: taps('DoubleTowerIconRule', 'openDefTowerPanel'),
  407: taps('DungeonIconRule', 'tapExecute'),
  409: ['TempleMainPanel'],
  412: checked('IslandMapPanel', () => GameModules.IslandSceneModel?.openIslandMapView(), false),
  4125: checked('IslandMapPanel', opens('IslandTaskMainView', 'IslandPackPanel'), false),
  41212: checked('IslandMapPanel', opens('IslandCampMainWin', 'IslandCampMinePanel'), false),
  4126: ['IslandGuideMapPanel'],
  413: crossRival,
  508: taps('FishIconRule', 'tapExecute'),
  903301: opensChecked('VortexFishActivityPopPanel'),
};

/** Takes the player where a number from the tables says. */
export class JumpSystem extends BaseSystem {
  /** An unknown id does nothing. */
  jumpToView(id: number, ...args: Arguments): void {
    const jump = featureWith('jumps', id)?.jumps?.[id] ?? JUMPS[id];
    if (typeof jump === 'function') jump(...args);
    else if (jump) opens(...jump)();
  }
}
