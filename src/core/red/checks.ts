import { featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import { type Known, registry, type StaticOf } from '../modules/registry';
import type { RedTreeNodeData } from './trees';
import type { RedNode } from './treeTexts';

// biome-ignore lint/suspicious/noExplicitAny: static functions of classes that other features bring
type Any = any;

/** A static check of a class. */
const by =
  <Name extends string>(className: Known<Name>, check: StaticOf<Name>) =>
  (): Partial<RedTreeNodeData> => ({ redCheckFun: () => !!(registry.get(className) as Any)?.[check]?.() });

const icon = <Name extends string>(className: Known<Name>) => by(className, 'checkShowRedPoint' as StaticOf<Name>);

const folded = (need: () => boolean) => (): Partial<RedTreeNodeData> => ({ redNeedCheckFun: need });

const dungeonFolded = (): boolean => !!registry.get('DungeonMainPanel')?.checkLeftGroupRedPoint();

/** Node → who says whether it is red. A feature that is built says so in `feature.ts`; a class that is still to come shows no dot. */
const CHECKS: { readonly [node in RedNode]?: () => Partial<RedTreeNodeData> } = {
  MonthBlessIcon: icon('MonthBlessIconRule'),
  MultiGift: icon('MultiGiftIconRule'),
  PuzzleIcon: icon('PuzzleIconRule'),
  SelectionPackage: icon('SelectionPackageIconRule'),
  VortexFish: icon('VortexFishIconRule'),
  VortexFishShop: icon('VortexFishShopIconRule'),
  WeekFundIcon: icon('WeekFundIconRule'),
  Questionnaire: icon('QuestionnaireIconRule'),
  GatheringTreasuresIconRule: icon('GatheringTreasuresIconRule'),
  WeekReward: icon('WeekRewardIconRule'),
  fishIcon: by('FishMainPanel', 'checkShowRedPoint'),
  fishTabGroup: folded(() => !!GameModules.FishingModel?.isfishTabClose),
  DungeonShowGroup: folded(dungeonFolded),
  RAID_1: icon('SwordParadiseIconRule'),
  RAID_3: icon('ArenaIconRule'),
  RAID_4: icon('ClimbingTowerIconRule'),
  RAID_5: icon('DoubleTowerIconRule'),
  RAID_8: icon('CrossArenaIconRule'),
  RAID_9: icon('TempleIconRule'),
  ActivityLoginPrivileges: icon('LoginPrivilegesIconRule'),
  ActivityMysteriousGift: icon('MysteriousGiftIconRule'),
  ActivityNewAlchemyDrawTab: icon('AlchemyActivityNewIconRule'),
  LinkageWeekReward: icon('LinkageWeekRewardActivityIconRule'),
  LuckyDog: icon('LuckyDogPanelIconRule'),
  OldPlayerRewardBtn: icon('OldPlayerRewardIconRule'),
  RebornSim: by('RebornSimModel', 'checkRedPoint'),
};

/** Who says whether a node is red: its feature, or the list above. Features come in after the trees, so this is asked when the player enters. */
export function checkOf(node: string): Pick<RedTreeNodeData, 'redCheckFun' | 'redNeedCheckFun'> {
  const { system, red } = featureWith('red', node) ?? {};
  const said = red?.[node as RedNode];
  if (!said) return CHECKS[node as RedNode]?.() ?? {};
  const { when, folded } = typeof said === 'function' ? { when: said } : said;
  const isOpen = (): boolean => system === undefined || GameModules.UnlockSystem.isSystemUnlock(system);
  return { redCheckFun: when && (() => isOpen() && !!when()), redNeedCheckFun: folded && (() => !!folded()) };
}
