/*
 * Shows two tabs, one for each place where the game can be saved, and lets the player claim the
 * reward of the selected one. Everything that differs between the tabs sits in PLACES, and the
 * window reads it through the selected index. A reward can be claimed only if it is not yet taken
 * and the player came in through that very entrance.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Event } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TouchOptimizeHelper } from '../../launcher/screen/TouchOptimizeHelper';
import { rewards } from './calendars';
import { HostWindow, level, on } from './HostWindow';

const CLAIM = 30020141; // 领取
const CLAIMED = 30020048; // 已领取
const [DESKTOP_REWARD, OWN_LIST_REWARD] = [-3, -4];
const model = () => GameModules.FuliModel;

/** The two places where the player can save the game on the host. */
const PLACES = [
  {
    item: DESKTOP_REWARD,
    // The entries hold functions, because the reward counts and the entrance change while the
    // table stays the same.
    taken: () => model().isGuideDesktopRewardGet(),
    cameIn: () => model().isDesktopJoin(),
    reward: () => rewards().desktopReward?.[0],
    picture: 'collect_bg_tjzm',
    tab: { img: 'collect_txt_tjzm', isFlip: false },
  },
  {
    item: OWN_LIST_REWARD,
    taken: () => model().isGuideMyAppRewardGet(),
    cameIn: () => model().isMyAppJoin(),
    reward: () => rewards().myAppReward?.[0],
    picture: 'collect_bg_tjxcx',
    tab: { img: 'collect_txt_tjxcx', isFlip: true },
  },
];
/**
 * Saving the game is not enough: a player who opened it from the desktop can claim that reward,
 * but the one for the list stays grey until he comes from there.
 */
const waits = ({ taken, cameIn }: (typeof PLACES)[number]): boolean => !taken() && cameIn();

export interface CollectionRewardMainPanelTab extends CollectionRewardMainPanelTabSkin {}
export class CollectionRewardMainPanelTab extends ItemRenderer<{ img: string; isFlip: boolean }> {
  override hitTest = TouchOptimizeHelper.hitTestSelf;

  protected override dataChanged(): void {
    this.titleImg.source = this.data.img;
    // Both tabs share one background, mirrored for the right-hand look.
    this.bgImg.scaleX = this.data.isFlip ? -1 : 1;
  }
}

export interface CollectionRewardMainPanel extends CollectionRewardMainPanelSkin {}
/** Rewards for adding the game to the desktop and to the host's favourites. */
export class CollectionRewardMainPanel extends HostWindow {
  /**
   * The base class refreshes the window when the count of one of these items changes.
   */
  protected override readonly items = [DESKTOP_REWARD, OWN_LIST_REWARD];

  static override openCheck(): boolean {
    const { quickAccess, quickAccessLv } = AppInfo.params;
    const offered = on('wechat') && !AppInfo.ckState && !!quickAccess && level() >= quickAccessLv;
    // One open reward is enough; the window stops being offered when both are taken.
    return offered && PLACES.some(({ taken }) => !taken());
  }

  protected override initUI(): void {
    this._AddClick(this.getBtn, this.claim);
    this._AddEvent(Event.CHANGE, this.childrenTabBar, this.refresh);
    this.childrenTabBar.updateData(PLACES.map(({ tab }) => tab));
    this.childrenTabBar.selectedIndex = 0;
    // Builds the tabs immediately, so that refresh can find them with getElementAt and set their
    // red dots.
    this.childrenTabBar.validateNow();
  }

  private get place(): (typeof PLACES)[number] {
    // The index is -1 while no tab is selected; the first place is used then.
    return PLACES[Math.max(0, this.childrenTabBar.selectedIndex)];
  }

  protected refresh(): void {
    const { place } = this;
    this.getBtn.label = text(place.taken() ? CLAIMED : CLAIM);
    Util.setGaryEnabled(this.getBtn, !waits(place));
    UIUtils.ShowRedPoint(this.getBtn, waits(place));
    this.contentImg.source = place.picture;
    const reward = place.reward();
    this.itemIcon.visible = !!reward;
    // Without a configured reward the icon is hidden and keeps its old data.
    if (reward) this.itemIcon.data = reward;
    for (const [i, other] of PLACES.entries()) {
      const tab = this.childrenTabBar.getElementAt(i) as CollectionRewardMainPanelTab | undefined;
      if (tab) tab.redPoint.visible = waits(other);
    }
  }

  private claim(): void {
    const { place } = this;
    // Tested again here, since a tap must not send a request that the grey button rules out.
    if (!waits(place)) return;
    GameModules.PlayerInfoModel.sendItemReward(place.item);
    this.CloseSelf();
  }
}
