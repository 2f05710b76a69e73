import { eventText, MessageDef } from '../bus/MessageDef';
import { featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import { type Known, registry, type StaticOf } from '../modules/registry';
import type { RedTreeNodeData } from './trees';
import type { RedNode } from './treeTexts';

// biome-ignore lint/suspicious/noExplicitAny: static functions of classes that other features bring
type Any = any;

/** A static check of a class, and the static list of events after which it can change. */
const by =
  <Name extends string>(
    className: Known<Name>,
    check: StaticOf<Name>,
    events: StaticOf<Name> = 'redPointEventList' as StaticOf<Name>,
  ) =>
  (): Partial<RedTreeNodeData> => {
    const owner = (): Any => registry.get(className);
    return {
      redCheckFun: () => !!owner()?.[check]?.(),
      redEventListFun: () => owner()?.[events]?.() ?? [],
    };
  };

const icon = <Name extends string>(className: Known<Name>) =>
  by(className, 'checkShowRedPoint' as StaticOf<Name>, 'redEventListFun' as StaticOf<Name>);

const folded = (need: () => boolean, event: string) => (): Partial<RedTreeNodeData> => ({
  redNeedCheckFun: need,
  redEventListFun: () => [event],
});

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
  fishTabGroup: folded(() => !!GameModules.FishingModel?.isfishTabClose, 'FISH_TAB_GROUP_UPDATE'),
  DungeonShowGroup: folded(dungeonFolded, 'DUNGEON_TAB_RED_UPDATE'),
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

/** Who says whether a node is red, and when that can change: its feature, which comes in after the trees are made, or the list above. */
export function checkOf(node: string): Partial<RedTreeNodeData> {
  const others = CHECKS[node as RedNode]?.();
  const joins = () => featureWith('red', node);
  const check = () => joins()?.red?.[node as RedNode];
  const isOpen = (): boolean => {
    const system = joins()?.system;
    return system === undefined || GameModules.UnlockSystem.isSystemUnlock(system);
  };
  return {
    redCheckFun: () => (check() ? isOpen() && !!check()!.when() : !!others?.redCheckFun?.()),
    redNeedCheckFun: () => !!(check()?.folded ?? others?.redNeedCheckFun)?.(),
    redEventListFun() {
      const system = joins()?.system;
      const events = ((check()?.after ?? others?.redEventListFun)?.() ?? []).map(eventText);
      return system === undefined ? events : [...events, `${MessageDef.SYSTEM_UNLOCK_UPDATE}${system}`];
    },
  };
}
