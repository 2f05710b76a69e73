/*
 * Draws one defender of a line-up: the first ranks as a full figure on a stand, the others as a
 * head that can sway. setData() is the entry point and may be called repeatedly; it remembers
 * whose figure is loaded and whether the head is moving, so that unchanged parts are not
 * restarted. Leaving the stage stops the movement, releases the figure and resets that memory.
 */
import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, Ease, Tween } from '../../engine';
import { openWindow } from '../../ui/windows';
import { showDefender } from './cards';
import type { BattlePlayer } from './messages';

/** Display data of a defender. */
export interface Defender {
  serverData: BattlePlayer;
  /** Belongs to the player's own guild. */
  isSelf: boolean;
  /**
   * Has an effect only on defenders shown as heads; full figures never sway.
   */
  isPlayAnim: boolean;
}

/** Number of defenders shown as full figures. */
const SEEN = 3;
/** Red letters are readable only with a light outline. */
const [OWN, ENEMY] = [{ textColor: 0xfff775 }, { textColor: 0xff2a2a, strokeColor: 0xffffff }];
const SWAY = { height: 6, time: 1400 };

/**
 * First place has its own stand for each side, ranks 2 and 3 share one, and rank 4 and below get
 * the plain 'xmz_bm_dz04'.
 */
const standOf = (rank: number, isSelf: boolean): string =>
  rank === 1 ? (isSelf ? 'xmz_bm_dz02' : 'xmz_bm_dz01') : rank <= SEEN ? 'xmz_bm_dz03' : 'xmz_bm_dz04';

export interface GuildBattleHeroShowItem extends GuildBattleHeroShowItemSkin {}
export class GuildBattleHeroShowItem extends Component {
  private shown: Defender | undefined;
  /** Id of the player whose figure is loaded. */
  private dressed = '';
  private isSwaying = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Before the first setData() there is no defender, and a tap does nothing.
    this.addClickEvent(() => this.shown && openWindow('GuildBattleHeroInfoWin', this.shown));
  }

  setData(defender: Defender): void {
    const { serverData: player, isSelf, isPlayAnim } = defender;
    this.shown = defender;
    const isWhole = player.rank <= SEEN;
    this.currentState = isWhole ? 'figure' : 'head';
    this.starList.updateData(GameModules.AllianceModel.getStarListImage(player.star));
    this.rankLab.text = String(player.rank);
    this.nameLab.text = player.name;
    Object.assign(this.nameLab, isSelf ? OWN : ENEMY);
    this.powerLab.text = CommonUtils.overLength(player.power);
    this.standImg.source = standOf(player.rank, isSelf);
    if (isWhole) this.showRoleModel(player, isSelf);
    else this.headIcon.data = { lv: player.level, avatar: player.avatar, avatarurl: player.avatarUrl };
    this.sway(!isWhole && isPlayAnim);
  }

  private showRoleModel({ dbid, show }: BattlePlayer, isSelf: boolean): void {
    const { AllianceModel: model, FashionModel } = GameModules;
    const look = show ?? (model.isRobotId(dbid) && FashionModel.CreateGuildRobotShowInfo(model.getRobotId(dbid)));
    // A loaded figure is not loaded again when only stars or power change. Without an appearance
    // `dressed` stays unchanged, so a later call can still load the figure.
    if (!look || this.dressed === dbid) return;
    this.dressed = dbid;
    const side = isSelf ? 1 : -1;
    showDefender(this, look);
    // A scale of -1 mirrors enemies, so the two sides face opposite ways.
    this.roleGroup.scaleX = side;
    // Read after showDefender(), which sets the pet's visibility; with a pet the figure moves
    // aside by 25.
    this.avatar.x = this.pet.visible ? 25 : 0;
  }

  /** Moves defenders that are shown only as avatars slowly up and down. */
  private sway(isOn: boolean): void {
    // Repeated updates must not restart a running movement, or the head would jump back to its
    // start.
    if (this.isSwaying === isOn) return;
    this.isSwaying = isOn;
    Tween.removeTweens(this.headGroup);
    // A tween removed halfway leaves the head raised, for example at -3, so it is put back.
    this.headGroup.y = 0;
    if (!isOn) return;
    const { height, time } = SWAY;
    // One round takes 2 × 1400 ms and ends at 0, where the next begins, so the loop has no jump.
    Tween.get(this.headGroup, { loop: true })
      .to({ y: -height }, time, Ease.sineInOut)
      .to({ y: 0 }, time, Ease.sineInOut);
  }

  protected override detached(): void {
    super.detached();
    this.sway(false);
    this.avatar.Dispose();
    // The figure is disposed of, so its id must be forgotten; otherwise setData() would skip
    // loading it when the item returns to the stage.
    this.dressed = '';
  }
}
