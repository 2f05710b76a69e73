/*
 * Asks for a store review and shows up to three gifts for it. Agreeing opens the review page where
 * there is one, requests the gift and closes the window; declining just closes it. The gift
 * request does not depend on a review, since nothing here learns whether one was written.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { settings } from '../../launcher/settings';
import type { Stack } from '../../ui/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'hosts/praise': {
      ConstConfig?: { opinionRewards?: Stack[] };
    };
  }
}

/** From this version on, the app can ask for a review itself. */
const ASKS_ITSELF = 120;

/** Opens the store page for reviews. */
function openReviews(): void {
  const { appStore, playStore } = settings.hostPages;
  if (system.runtime === 'wechat') return;
  const page = system.os === 'iOS' ? appStore : playStore;
  // Off iOS, native version 120 uses the app's own command, while 119 or an unknown version,
  // counted as 0, opens the store page. iOS always takes the page.
  if (system.os !== 'iOS' && (AppInfo.nativeVersion ?? 0) >= ASKS_ITSELF)
    void RuntimeUtil.callNativeCmd('sendComment', {});
  else if (page) void platform.openUrl(page);
}

export interface CommentGiftPanel extends CommentGiftPanelSkin {}
/** Asks the player for a review and gives a gift. */
export class CommentGiftPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    if (this.commonWin.closeTipLayer) this.commonWin.closeTipLayer.visible = false;
    this._AddClick(this.noBtn, this.CloseSelf);
    this._AddClick(this.yesBtn, () => {
      openReviews();
      GameModules.PlayerInfoModel.sendCommentGift();
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    const rewards = GameModules.Config.ConstConfig?.opinionRewards ?? [];
    // With two configured rewards the third group is hidden and also leaves the layout, so no gap
    // remains. Rewards after the third are not shown.
    for (const [i, group] of [this.Group0, this.Group1, this.Group2].entries()) {
      const reward = rewards[i];
      group.visible = group.includeInLayout = !!reward;
      if (reward) group.data = reward;
    }
  }
}
