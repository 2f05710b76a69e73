/*
 * Lists favours on social media with their rewards. The table FAVOURS decides for each one whether
 * it is listed, whether it counts as done and what following it does, using the records in
 * PlayerInfoModel. A tap on a cell performs the favour and asks the server for its reward, and
 * FBREWARD_UPDATE then rebuilds the list. Opening the window also marks it as seen for its red
 * dot.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { settings } from '../../launcher/settings';
import { inReview, unlocked } from '../../ui/entries/questions';
import type { Stack } from '../../ui/rows';

const SYSTEM = 117;
export const SEEN = 'FBShareRedPoint';
const info = () => GameModules.PlayerInfoModel.playerInfo;

/** Something that the player can do on social media to support the game. */
interface Favour {
  type: number;
  /** Background picture, and title pictures in two sizes. */
  pictures: readonly [bg: string, title1: string, title2: string];
  label: number;
  /**
   * These functions are destructured and called without their object, so they must not use this.
   */
  isListed(): boolean;
  isDone(): boolean;
  follow(): unknown;
}

/**
 * Undefined means that there is no record for this favour, or that the player's data is not there
 * yet.
 */
const gift = (type: number): number | undefined => info()?.fbGiftRecord?.[type];

/** Following the page and the group is rewarded once; sharing a link is possible repeatedly. */
const FAVOURS: readonly Favour[] = [
  {
    type: 1,
    pictures: ['fb_banner_anzan', 'fb_bm_dzanzan', 'fb_bm_xzanzan'],
    label: 30033785, // 去点赞
    // Without a record the favour is listed with its button. A record other than 1, such as 0,
    // keeps it listed but done, and 1 removes it from the list.
    isListed: () => gift(1) !== 1,
    isDone: () => gift(1) !== undefined,
    follow: () => platform.openUrl(settings.hostPages.socialPage),
  },
  {
    type: 2,
    pictures: ['fb_banner_shequ', 'fb_bm_dzshequn', 'fb_bm_xzshequn'],
    label: 30033786, // 去加入
    isListed: () => gift(2) !== 1,
    isDone: () => gift(2) !== undefined,
    follow: () => platform.openUrl(settings.hostPages.socialGroup),
  },
  {
    type: 3,
    pictures: ['fb_banner_fenxiang', 'fb_bm_dzfenxiang', 'fb_bm_xzfenxiang'],
    label: 30033787, // 去分享
    isListed: () => true,
    // A share count of 0 or none shows the button, and from 1 on the cell shows the done mark;
    // unlike the other two, it stays listed.
    isDone: () => (info()?.fbShareCount ?? 0) >= 1,
    follow: () => RuntimeUtil.callNativeCmd('fbShare', { type: 'url', url: settings.hostPages.socialPage }),
  },
];

export interface FbShareCell extends FbShareCellSkin {}
export class FbShareCell extends ItemRenderer<Favour> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Added once per cell, because a list may give the cell other data later. The handler
    // therefore reads this.data at the moment of the tap.
    this.goBtn.addClickEvent(() => {
      void this.data.follow();
      // Sent at once, without waiting for follow to finish or succeed.
      GameModules.PlayerInfoModel.sendFBReward(this.data.type);
    });
  }

  protected override dataChanged(): void {
    const { type, pictures, label, isDone } = this.data;
    [this.bg.source, this.title1.source, this.title2.source] = pictures;
    const rewards: readonly Stack[] = GameModules.Config.ConstConfig?.fbRewards?.[type] ?? [];
    // Copied because the rewards are typed as readonly here and updateData receives a plain array.
    this.rewardList.updateData([...rewards]);
    this.goBtn.label = text(label);
    this.goBtn.visible = !isDone();
    this.getImg.visible = isDone();
  }
}

export interface FbShareMainWin extends FbShareMainWinSkin {}
/** Rewards for players who follow the game on social media. */
export class FbShareMainWin extends BaseEuiView {
  static override openCheck(): boolean {
    // A missing parameter counts as on; only an explicit 0 closes the window.
    return AppInfo.params.isShowFBShare !== 0 && !inReview() && unlocked(SYSTEM);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    // The record has to be set before the event goes out, so that listeners checking the dot
    // already find it as seen.
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    this.observe(MessageDef.FBREWARD_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    // Filtered anew on each update, so a favour whose record has become 1 disappears while the
    // window is open.
    this.list.updateData(FAVOURS.filter(({ isListed }) => isListed()));
  }
}
