/*
 * Lets the player pick a channel for sharing and reports the choice through a callback. OnOpen
 * gives each cell its target and whether it is locked, and the cell draws itself from that. A tap
 * on an open target closes the window and calls back; a tap on a locked one shows the reason and
 * leaves the window open. Nothing is sent from here: that is up to the code that opened the
 * window.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Channel } from '../chat/rules';
import type { Target } from './messages';
import { ShareModel } from './ShareModel';

interface Choice {
  type: Target;
  isLock: boolean;
}

/**
 * Must equal the guild's value in Target, because it is passed to the callback as it is.
 */
const GUILD = -1;
const NOT_YET = 30032775; // 跨服聊天尚未开放
const NO_GUILD = 30031352; // 你还没有加入仙盟
const LOOKS = {
  [Channel.World]: { banner: 'chat_banner_share_world', says: 30031351 }, // 本服世界
  [Channel.AllWorlds]: { banner: 'chat_banner_share_kuafu', says: 30031350 }, // 跨服世界
  [GUILD]: { banner: 'chat_banner_share_union', says: 30031349 }, // 仙盟频道
};

export interface ShareSelectionView extends ShareSelectionViewSkin {}
/** Selection of the channel for sharing. */
export class ShareSelectionView extends BaseEuiView {
  /**
   * Set by OnOpen, which therefore has to run before a tap is handled.
   */
  private choose!: (target: Target) => void;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    for (const cell of [this.currentCell, this.crossCell, this.guildCell])
      this._AddClick(cell, () => this.tapped(cell.data));
  }

  protected override OnOpen(choose: (target: Target) => void, isShowGuild = false): void {
    this.choose = choose;
    const { UnlockSystem, AllianceModel } = GameModules;
    // Asks silently, as opening the window should not show a tip. The tip follows in tapped, where
    // the same check runs with tips on.
    this.currentCell.data = { type: Channel.World, isLock: !ShareModel.checkShareLimit(false) };
    this.crossCell.data = {
      type: Channel.AllWorlds,
      isLock: !UnlockSystem.isSystemUnlock(System.CrossServerChat),
    };
    // Without an AllianceModel the optional call gives undefined, so the guild counts as locked.
    this.guildCell.data = { type: GUILD, isLock: !AllianceModel?.isHaveAlliance() };
    // The guild cell gets its data even if it is hidden; hiding also takes it out of the layout,
    // so it leaves no gap.
    Util.setIncludeInLayoutVisible(this.guildCell, isShowGuild);
  }

  /**
   * The window closes before the callback runs, so the callback can open another window or send
   * the request without this one in the way.
   */
  private tapped({ type, isLock }: Choice): void {
    if (!isLock) {
      this.CloseSelf();
      this.choose(type);
    } else if (type === Channel.World) ShareModel.checkShareLimit();
    else tip(type === GUILD ? NO_GUILD : NOT_YET);
  }
}

export interface ShareSelectionCell extends ShareSelectionCellSkin {}
export class ShareSelectionCell extends ItemRenderer<Choice> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.baseGroup);
  }

  protected override dataChanged(): void {
    const { type, isLock } = this.data;
    this.tipGroup.visible = isLock;
    this.imgBanner.source = LOOKS[type].banner;
    // White leaves the colours of the banner unchanged, while grey darkens it for a locked target.
    this.imgBanner.tint = isLock ? 0x777777 : 0xffffff;
    this.labTip.text = text(LOOKS[type].says);
  }
}
