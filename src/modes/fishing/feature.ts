/*
 * Registers fishing with the rest of the game: its icon, chat shares, data from the player record,
 * attributes, jumps, guides and red dots. The entries are mostly functions, so models and config
 * are read when an entry is used and not when this module loads. Tapping the icon and jump 508
 * share one path, goFishing, which checks the unlock and then either rejoins a running raid or
 * asks the model to enter the map.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { itemName } from '../../ui/details';
import type { Any } from '../../ui/entries/questions';
import { classOf } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { FishIllusPanel, FishLevelPnael, FishOrderPanel, FishPriceGetPanel, FishShipLogView } from './book';
import type { SharedFish, SharedLog } from './book/shared';
import { FishRaftPanel, FishRodPanel, FishRodWashPanel } from './gear';

/** Returns to automatic fishing if it is running, or enters the last scene. */
function goFishing(): void {
  // Stops here while the system is locked.
  if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Fishing)) return;
  const raid: Any = GameModules.RaidMgr.mFishRaid;
  if (raid) {
    const view: Any = GameModules.ViewManager.open(GameModules.FishRoomModel.getFishWin(raid.mMapId));
    // The raid gets the newly opened view and its node for loot before ReOnEnter is called, so
    // that it no longer refers to those of an earlier window.
    raid.fishMainView = view;
    raid.lootNode = view?.entityGr;
    raid.ReOnEnter();
  } else GameModules.FishingModel.sendEnterFishMap();
  GameModules.SystemTipsModel?.setClickSystem(System.Fishing, 'main', true);
}

export const FishIconRule = system({ system: System.Fishing, window: 'FishMainPanel', tap: goFishing });

/**
 * A second name for the same rule object; the growth entry below refers to the rule by this name.
 */
export const FishIcon2Rule = FishIconRule;

const FISH_NEWS = 30031318; // 展示了一条鱼
const SHOWS_FISH = 30031316; // 展示渔获：{0}
const LOG_NEWS = 30031340; // 展示了一篇航行日志
const SHOWS_LOG = 30031338; // 展示日志：《{0}》

export const fishing = feature({
  growth: { fishBtn: { rule: 'FishIcon2Rule', dot: 'fishIcon' } },
  others: {
    fishBtn: {
      // The button for another player depends on that player's fish data, and the same data is
      // handed to the window.
      has: ({ fish }) => fish,
      window: 'OtherPlayerFishDetailPanel',
      args: ({ fish }) => [fish],
      missing: () => 30035844, // 对方还没有开始垂钓
    },
  },
  shares: {
    [Share.Fish]: {
      news: FISH_NEWS,
      banner: 'chat_banner_yuhuo',
      isItem: true,
      // A fish without a config row or quality gives undefined instead of a text.
      describe({ id }: SharedFish) {
        const quality = GameModules.Config.FishConfig?.[id]?.quality;
        return quality ? text(SHOWS_FISH, QualityUtil.getQualityFlowStr(itemName(id), quality)) : undefined;
      },
      // The shared fish is passed on whole, as the window describes it from its own attributes and
      // not from the viewer's catch.
      open: (fish: SharedFish) => openWindow('ChatFishDetailPanel', fish),
    },
    [Share.ShipLog]: {
      news: LOG_NEWS,
      banner: 'chat_banner_xuanhaijiwen',
      describe({ id }: SharedLog) {
        const row = GameModules.Config.FishShipLogRewardConfig?.[id];
        return row && text(SHOWS_LOG, text(row.name));
      },
      // The log itself holds no name, so the one in the summary is passed along for the line that
      // says who completed it.
      open: (log: SharedLog, { summary }) => openWindow('ChatFishShipLogDetail', log, summary?.name),
    },
  },
  record: { fishInfo: (info) => GameModules.FishingModel.initData(info) },
  attributes: { 12: () => GameModules.FishingModel.getAttrs() },
  jumps: {
    // Goes through the icon's rule and thus through the same unlock check as a tap, while the two
    // entries after it name windows directly.
    508: () => FishIconRule.tapExecute(),
    5081: ['FishRewardPanel'],
    5082: ['FishRodMainWin', 'FishRodPanel'],
  },
  guides: {
    508: ['FishMainPanel'],
    5081: ['FishRewardPanel'],
    5082: ['FishRodMainWin', 'FishRodPanel'],
    5083: ['FishOrderPanel'],
  },
  red: {
    // This panel is looked up by name and not imported here. If no class is found, the result is
    // undefined and not an error.
    fishIcon: () => classOf('FishMainPanel')?.checkShowRedPoint(),
    fishIllus: () => FishIllusPanel.checkShowRedPoint(),
    fishShipLog: () => FishShipLogView.checkShowRedPoint(),
    fishDailyOrders: () => FishOrderPanel.checkShowRedPoint(),
    fishPriceGet: () => FishPriceGetPanel.checkFishRodRed(),
    fishLevel: () => FishLevelPnael.checkShowRedPoint(),
    fishRod: () => FishRodPanel.checkFishRodRed(),
    fishWash: () => FishRodWashPanel.checkFishRodRed(),
    fishRaft: () => FishRaftPanel.checkFishRodRed(),
    fishTabGroup: { folded: () => GameModules.FishingModel?.isfishTabClose },
  },
});
