import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { Util } from '../../core/util/Util';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { system as device, Ease, type RuntimeKind, storage, Tween } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { CostType } from '../../ui/currency';
import { type Entry, type EntryRule, entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { type Any, level, opens, seen, table } from '../../ui/entries/questions';
import { openInTurn, openWindow } from '../../ui/windows';

// Icons for rewards that some hosts offer for desktop shortcuts, favourites and daily visits.

const on = (...hosts: RuntimeKind[]): boolean => hosts.includes(device.runtime);
const flag = (item: number): number => GameModules.ItemModel.GetItemCount(item);

/** The red dot disappears when the player has opened the window, and appears again when a reward can be claimed. */
const guide = (window: ClassName, record: string, waits: () => boolean): Entry => ({
  window,
  shown: () => opens(window),
  red: () => !seen(record) || waits(),
  ownRed: true,
});

// ---- desktop shortcut

const DESKTOP = 'GuideDesktopWin';
const POPS_AT = 3;

export const GuideDesktopIconRule = entry({
  window: DESKTOP,
  shown: () => opens(DESKTOP),
  red: () =>
    !GameModules.FuliModel.isGuideDesktopRewardGet() &&
    (on('quick', 'meituan', 'jd') || (on('alipay') && !!UserInfo.zfbShortcut)),
  ownRed: true,
  appear: () => on('alipay') && platform.reportCustomEvent?.('center_setappc_icon_expo', {}),
  bound(rule) {
    const pop = (): void => {
      if (on('jd') && level() === POPS_AT && opens(DESKTOP)) openInTurn(PopUpTurn.Offer, DESKTOP);
    };
    MessageCenter.ins().addListener(MessageDef.PLAYER_LEVEL_UPDATE, pop, rule);
  },
  tap() {
    if (on('alipay')) platform.reportCustomEvent?.('center_setappc_icon_click', {});
    openWindow(DESKTOP);
  },
});

// ---- side bar

const SIDE = 'GuideTTSideWin';
const HALF_AN_HOUR = 1800;

/** Where the end of the offer is stored, as server time in seconds. The countdown starts once on each device. */
const endKey = (): string => `${Util.getUserSerialInfo()}TTSideEndTime`;

export const GuideTTSideIconRule = entry(
  {
    ...guide(
      SIDE,
      'GuideTTSide',
      () =>
        on('douyin', 'meituan') && !GameModules.FuliModel.isTTSideRewardGet() && GameModules.FuliModel.isTTSideJoin(),
    ),
    appear() {
      const end = GameModules.GameServer.serverTime + HALF_AN_HOUR;
      if (!storage.getItem(endKey())) storage.setItem(endKey(), String(end));
    },
    draw: (rule) => rule.countTo(Number(storage.getItem(endKey())) * 1000),
  },
  {
    /** Opens the window automatically when the player upgrades the treasure box. */
    checkPop(): void {
      if (on('douyin') && opens(SIDE) && !GameModules.FuliModel.isTTSideJoin()) openWindow(SIDE);
    },
  },
);

// ---- daily rewards

const SIGN_IN = 'GuideTTSignInPanel';
const [CLAIMED, LAST, SIGNED] = [-12, -13, -14];
const TICK = 1000 / 30;

/** The reward for the next visit, if it can be claimed today. */
function nextReward(): Any {
  const [claimed, last, signed] = [CLAIMED, LAST, SIGNED].map(flag);
  const due =
    claimed < signed || (claimed === signed && (!last || GameModules.FuliModel.getDayByLastSignTime(last) >= 1));
  return due ? table('ConstConfig').tiktokDesktopReward?.[claimed + 1]?.[0] : undefined;
}

const bubbleOf = ({ tar }: EntryRule) => tar as Partial<Pick<RewardEntryButtonSkin, 'rewardBubble' | 'costItem'>>;

/** Shows the next reward beside the icon. */
function showReward(rule: EntryRule): void {
  const { rewardBubble, costItem } = bubbleOf(rule);
  if (!rewardBubble || !costItem) return;
  const reward = nextReward();
  rewardBubble.visible = !!reward;
  if (reward) costItem.data = { costType: CostType.Prop, costId: reward.id, costCount: reward.count };
}

/** Animates the reward until the icon disappears. */
function pulse(rule: EntryRule): void {
  const { rewardBubble } = bubbleOf(rule);
  if (!rewardBubble) return;
  const scale = (value: number) => ({ scaleX: value, scaleY: value });
  Tween.removeTweens(rewardBubble);
  Tween.get(rewardBubble, { loop: true })
    .set(scale(0.19))
    .to(scale(1.05), 5 * TICK, Ease.quadInOut)
    .to(scale(1.08), 2 * TICK)
    .to(scale(0.94), 3 * TICK, Ease.quadInOut)
    .to(scale(1), 4 * TICK, Ease.quadInOut)
    .wait(1000)
    .call(() => rule.tar.visible || Tween.removeTweens(rewardBubble));
}

export const GuideTTSignInIconRule = entry(
  {
    ...guide(
      SIGN_IN,
      'GuideTTSignIn',
      () => on('douyin', 'alipay', 'meituan') && GameModules.FuliModel.canRecieveTTSignInReward(),
    ),
    appear(rule) {
      pulse(rule);
      if (on('alipay')) platform.reportCustomEvent?.('revisit_icon_expo', {});
    },
    draw: showReward,
    tap() {
      if (on('alipay')) platform.reportCustomEvent?.('revisit_icon_click', {});
      openWindow(SIGN_IN);
    },
  },
  {
    /** Opens the window automatically if the player has never claimed a daily reward. */
    checkPop(): void {
      if (on('douyin') && opens(SIGN_IN) && !flag(SIGNED)) openWindow(SIGN_IN);
    },
  },
);

const ALIPAY_SIGN_IN = 'GuideZFBSignInPanel';

export const GuideZFBSignInIconRule = entry(
  {
    ...guide(
      ALIPAY_SIGN_IN,
      'GuideZFBSignIn',
      () => on('alipay', 'jd') && GameModules.FuliModel.canRecieveZFBSignInReward(),
    ),
  },
  {
    /** Whether to open the window automatically today. */
    checkPop: (): boolean =>
      on('alipay', 'jd') &&
      opens(ALIPAY_SIGN_IN) &&
      GameModules.TemporaryRecordsModel.checkSameDayRecord('GuideZFBSignIn'),
  },
);

// ---- on a computer

export const PCLoginIconRule = entry({
  ...guide(
    'PCLoginMainPanel',
    'PCLoginReward',
    () => on('alipay') && !!platform.isBrowser && !GameModules.FuliModel.isPCLoginRewardGet(),
  ),
});

// ---- other gifts and shops

export const DownloadGiftPanelIconRule = entry({
  window: 'DownloadGiftPanel',
  shown: () => opens('DownloadGiftPanel'),
  red: () => false,
  tap: () => openWindow('DownloadGiftPanel', false),
});

export const HuaweiShopIconRule = entry({
  window: 'HuaweiShopPanel',
  shown: () => opens('HuaweiShopPanel'),
  red: () => false,
  tap() {
    const { huaweiShop, huaweiAppId: appId } = settings.hostPages;
    const query = new URLSearchParams({ source: '1', appId, showBack: 'false', hwFullScreen: '2' });
    void platform.openUrl(`${huaweiShop}?${query}`);
  },
});

/** Whether the player has used an entrance whose reward he has not claimed yet. */
const cameFromReward = (): boolean => {
  const { FuliModel } = GameModules;
  return (
    (!FuliModel.isGuideDesktopRewardGet() && FuliModel.isDesktopJoin()) ||
    (!FuliModel.isGuideMyAppRewardGet() && FuliModel.isMyAppJoin())
  );
};

export const CollectionRewardIconRule = Type()(
  entry({
    window: 'CollectionRewardMainPanel',
    shown: () => opens('CollectionRewardMainPanel'),
    red: () => device.runtime === 'wechat' && cameFromReward(),
  }),
);
