/*
 * List cells of the wardrobe pages, with the helpers that choose their pictures. A cell receives a
 * finished entry and copies it to its skin in dataChanged: the state selects the skin state, and
 * the other fields drive the selection mark, the countdown and, in some cells, the red dot. The
 * cells decide nothing about ownership themselves. Since dataChanged runs for each new entry, it
 * has to set both outcomes of a condition, or the look of the previous entry would remain.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { ItemTapEvent, resources } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { CountDownLabel } from '../../ui/progress';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { wearRow } from '../looks/tables';
import { isFinest, type WearEntry, type WearState } from './entries';

/** Pictures for "no skin" (−1) and "nothing" (0). */
export const emptyPicture = (id: number): string => (id === -1 ? 'ui_zb_bm_jinzhi' : 'ui_zb_bm_jiantou');

/** Picture of a fashion; a female variant if available. */
export function iconFor(id: number): string {
  const icon = GameModules.Config.AssetsConfig?.[id]?.icon ?? '';
  const isWoman = GameModules.RoleModel?.getSelfSex() === 1;
  // For a woman, an icon "hat" becomes "hat_nv" if that resource exists; otherwise the common icon
  // is used. An id without a configured icon gives an empty name.
  return isWoman && resources.has(`${icon}_nv`) ? `${icon}_nv` : icon;
}

export function showEnd(label: CountDownLabel, end: number): void {
  // Hides the label for an end of 0 as well as for one that has already passed on the server's
  // clock.
  label.visible = end > GameServer.serverTime;
  if (label.visible) label.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
}

export interface DisguiseFashionItem extends DisguiseFashionItemSkin {}
/** A skin for equipment, a mount or a companion. */
export class DisguiseFashionItem extends ItemRenderer<WearEntry> {
  protected override dataChanged(): void {
    const { id, state, select, showRed, endTime } = this.data;
    // A fashion may point to a separate item that supplies its icon and quality; without one, its
    // own id is looked up.
    const item = GameModules.Config.AssetsConfig?.[wearRow(id)?.itemId ?? id];
    this.currentState = state;
    // Only positive ids have an icon of their own; −1 and 0 get the fixed pictures.
    this.icon.source = id > 0 ? iconFor(item?.id ?? id) : emptyPicture(id);
    // Entries without an item, such as −1 and 0, fall back to frame 1.
    this.frame.source = QualityUtil.getItemQualityFrameBg(item ? QualityUtil.getQualityBg(item.quality) : 1);
    this.selectImg.visible = select;
    this.finest.visible = isFinest(id);
    UIUtils.ShowRedPoint(this, showRed, { top: 10, right: 10 });
    showEnd(this.timeLab, endTime);
  }
}

export interface DisguiseFashionPanelTabItem extends DisguiseFashionPanelTabItemSkin {}
/** A tab within a page. */
export class DisguiseFashionPanelTabItem extends ItemRenderer<{ name: number; showRed: boolean }> {
  protected override dataChanged(): void {
    this.nameLab.text = text(this.data.name);
    UIUtils.ShowRedPoint(this, this.data.showRed);
  }
}

export interface AvatarEntry {
  avatarId: number;
  frameId: number;
  isSelect: boolean;
  state: WearState;
  /** Fashion type: avatar or frame. */
  type: number;
  endTime: number;
  showRed: boolean;
}

const LOCKED = 0x626262;

export interface DisguiseAvatarIconItem extends DisguiseAvatarIconItemSkin {}
/** Avatar, or a frame around the current avatar. */
export class DisguiseAvatarIconItem extends ItemRenderer<AvatarEntry> {
  protected override dataChanged(): void {
    const { avatarId, frameId, isSelect, state, type, endTime, showRed } = this.data;
    // 103 is the fashion type of frames; any other type is treated as an avatar.
    const isFrame = type === 103;
    this.currentState = state;
    this.selectImg.visible = isSelect;
    this.headIcon.data = { avatar: avatarId, frame: frameId };
    // A locked frame is darkened by the tint, a locked avatar by the mask below, so never both at
    // once. White leaves the colours as they are and undoes an earlier tint.
    this.headIcon.tint = isFrame && state === 'lock' ? LOCKED : 0xffffff;
    this.maskImg.visible = !isFrame && state === 'lock';
    UIUtils.ShowRedPoint(this, showRed);
    showEnd(this.timeLab, endTime);
  }
}

/**
 * One list mixes headings and rows of avatars: a heading has a tab with a name, and a row has
 * entries in its list.
 */
export interface AvatarRow {
  /** Group for a heading; −1 for a row of avatars. */
  tab: number;
  list: AvatarEntry[];
  /**
   * Receives the avatar id of the tapped entry; without it, taps do nothing.
   */
  choose?(id: number): void;
}

/**
 * Functions, so that the words are looked up when a heading is drawn and not when the module
 * loads.
 */
const GROUP_NAMES: Record<number, () => string> = { 1: () => say('江湖人物'), 2: () => say('奇珍异兽') };

export interface DisguiseAvatarItem extends DisguiseAvatarItemSkin {}
/** Heading of a group, or a row of avatars. */
export class DisguiseAvatarItem extends ItemRenderer<AvatarRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Added once per cell. The handler reads this.data at the time of the tap, so it serves
    // whichever row the cell shows by then.
    this.list.addEventListener(
      ItemTapEvent.ITEM_TAP,
      ({ item }: ItemTapEvent) => this.data.choose?.((item as AvatarEntry).avatarId),
      this,
    );
  }

  protected override dataChanged(): void {
    const { tab, list } = this.data;
    const name = GROUP_NAMES[tab];
    // A tab without a name, such as −1, takes the heading out of the layout, so that it leaves no
    // gap above the avatars.
    UIUtils.setIncludeInLayoutVisible(this.titleLab, !!name);
    this.titleLab.text = name?.() ?? '';
    // A heading with an empty list takes up no room for avatars.
    UIUtils.setIncludeInLayoutVisible(this.list, list.length > 0);
    this.list.updateData(list);
  }
}

export interface DisguiseBubbleItem extends DisguiseBubbleItemSkin {}
/** Chat bubble. */
export class DisguiseBubbleItem extends ItemRenderer<WearEntry> {
  protected override dataChanged(): void {
    const { id, state, select, showRed, endTime } = this.data;
    this.currentState = state;
    this.selectImg.visible = select;
    this.bubbleImg.source = bubblePicture(id);
    UIUtils.ShowRedPoint(this, showRed);
    showEnd(this.timeLab, endTime);
  }
}

/**
 * The picture belongs to the first appearance of the fashion. If the row, the appearance or its
 * picture is missing, the standard bubble is used.
 */
export const bubblePicture = (id: number): string =>
  GameModules.Config.AppearanceConfig?.[wearRow(id)?.appearIds[0] ?? 0]?.picture ?? 'chat_bubble_0';

export interface DisguiseBgItem extends DisguiseBgItemSkin {}
/** Background of the profile card. */
export class DisguiseBgItem extends ItemRenderer<WearEntry> {
  protected override dataChanged(): void {
    const { id, state, select, endTime } = this.data;
    this.currentState = state;
    this.nameLab.text = text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
    // The banner has its own table, keyed by the same id as the name; without a row, the picture
    // stays empty.
    this.bannerImg.source = GameModules.Config.FashionBgConfig?.[id]?.banner ?? '';
    this.selectImg.visible = select;
    this.finest.visible = isFinest(id);
    showEnd(this.timeLab, endTime);
  }
}

export interface DisguiseTitleItem extends DisguiseTitleItemSkin {}
export class DisguiseTitleItem extends ItemRenderer<WearEntry> {
  protected override dataChanged(): void {
    const { id, state, select, showRed, endTime } = this.data;
    this.currentState = state;
    this.selectImg.visible = select;
    // The title component gets just the id and draws the title from it.
    this.titleItem.data = id;
    UIUtils.ShowRedPoint(this, showRed);
    showEnd(this.timeLab, endTime);
  }
}

export interface DisguiseFootPrintItem extends DisguiseFootPrintItemSkin {}
export class DisguiseFootPrintItem extends ItemRenderer<WearEntry> {
  protected override dataChanged(): void {
    const { id, state, select, endTime } = this.data;
    this.currentState = state;
    this.selectImg.visible = select;
    this.icon.source = iconFor(id);
    this.nameLab.text = text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
    showEnd(this.timeLab, endTime);
  }
}
