/*
 * Lets the player choose a head picture, a frame or a chat bubble on three tabs that share one
 * selection. The tab index decides the fashion type, and through it the view state and the list to
 * fill. A tap only changes `selectId`; `refresh` then rebuilds the preview, the tab bar, the
 * current list and the details of the choice. Opening goes through `changeTab` as well, so both
 * ways start from the skin listed for the type.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { ItemTapEvent } from '../../engine';
import { wearRow } from '../looks/tables';
import { type AvatarEntry, type AvatarRow, bubblePicture } from './cells';
import { isRed, ownedCount, stateOf, wearEntry } from './entries';
import { WearPanel } from './WearPanel';

const [HEAD, FRAME, BUBBLE] = [102, 103, 104];
const HIDDEN_GROUP = 3;
const PER_LINE = 5;
const NO_FRAME = 30033309; // 默认头像框
const NO_BUBBLE = 30033310; // 默认气泡
const PLAIN_TEXT = 0x444444;

/**
 * The position in this array is the tab index that taps and `OnOpen` deliver, so reordering it
 * changes what callers open.
 */
const TABS = [
  { type: HEAD, name: 30033302, red: 'CheckAvatarRed', state: 'avatar' }, // 头像
  { type: FRAME, name: 30033303, red: 'CheckFrameRed', state: 'frame' }, // 头像框
  { type: BUBBLE, name: 30033304, red: 'CheckBubbleRed', state: 'bubble' }, // 气泡
] as const;

export interface DisguiseAvatarPanel extends DisguiseAvatarPanelSkin {}
/** Avatars, their frames, and chat bubbles. */
export class DisguiseAvatarPanel extends WearPanel {
  private tab = 0;

  protected override get type(): number {
    return TABS[this.tab].type;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.tabList, (event) => this.changeTab((event as ItemTapEvent).itemIndex));
    // A frame entry holds an avatar id and a frame id; on this list the frame is what gets chosen.
    this._AddItemClick(this.frameList, (event) => this.choose(((event as ItemTapEvent).item as AvatarEntry).frameId));
    this._AddItemClick(this.bubbleList, (event) => this.choose((event as ItemTapEvent).item.id));
  }

  protected override OnOpen(tab = 0): void {
    super.OnOpen();
    this.changeTab(tab);
  }

  private changeTab(tab: number): void {
    const { FashionModel: looks } = GameModules;
    // Must come first, because the `type` getter used below reads it.
    this.tab = tab;
    this.currentState = TABS[tab].state;
    this.selectId = looks.getListedSkin(this.type);
    // The heads have no -1 entry for a default, unlike frames and bubbles, so a selection of 0 or
    // less moves to the first head, or to -1 if there is none.
    if (this.selectId <= 0 && this.type === HEAD) this.selectId = this.heads[0] ?? -1;
    this.refresh();
  }

  private choose(id: number): void {
    this.selectId = id;
    this.refresh();
  }

  private get heads(): number[] {
    const { FashionModel: looks } = GameModules;
    const hidden = looks.GetHideAvatarMap();
    // Drops heads that the model hides as well as those of the hidden group. A head without a
    // table row stays in and is later put into group 0.
    return looks.GetFashionList(HEAD).filter((id) => !hidden[id] && wearRow(id)?.tab !== HIDDEN_GROUP);
  }

  protected override get nameOfChoice(): string {
    // The default entry has the id -1 and therefore takes its name from a fixed text.
    if (this.selectId > 0) return super.nameOfChoice;
    return text(this.type === BUBBLE ? NO_BUBBLE : NO_FRAME);
  }

  private entry(avatarId: number, frameId: number): AvatarEntry {
    // On the frame tab the entry stands for the frame and the avatar is only the picture inside
    // it; otherwise it stands for the avatar.
    const id = this.type === FRAME ? frameId : avatarId;
    return {
      avatarId,
      frameId,
      type: this.type,
      isSelect: id === this.selectId,
      state: stateOf(id, this.type),
      endTime: GameModules.FashionModel.GetFashionDuration(id),
      showRed: isRed(id),
    };
  }

  protected override refresh(): void {
    const { FashionModel: looks } = GameModules;
    // The worn head and frame fill the part of the preview that the current tab does not change.
    const [head, frame] = [HEAD, FRAME].map((type) => looks.GetCurFashionSkin(type));
    const shown = {
      avatar: this.type === HEAD ? this.selectId : head,
      frame: this.type === FRAME ? this.selectId : frame,
    };
    this.headIcon.data = shown;
    this.showTabs(this.tabList, TABS, this.tab);
    if (this.type === HEAD) this.showHeads();
    else if (this.type === FRAME) this.showFrames(head);
    else this.showBubbles();
    this.showChoice();
  }

  /** Shows avatars in groups with headings. */
  private showHeads(): void {
    const { heads } = this;
    const groups = [...new Set(heads.map((id) => wearRow(id)?.tab ?? 0))].sort((a, b) => a - b);
    const rows = groups.flatMap((tab): AvatarRow[] => {
      const entries = heads.filter((id) => (wearRow(id)?.tab ?? 0) === tab).map((id) => this.entry(id, 0));
      // Cuts a group into lines of five: 12 heads give Math.ceil(12 / 5) = 3 lines, with 5, 5 and
      // 2 entries.
      const lines = Array.from({ length: Math.ceil(entries.length / PER_LINE) }, (_, i) =>
        entries.slice(i * PER_LINE, (i + 1) * PER_LINE),
      );
      // A heading has the group's tab and an empty list, a line has tab -1 and its entries. Lines
      // carry their own callback, since no tap handler is registered for this list.
      return [{ tab, list: [] }, ...lines.map((list) => ({ tab: -1, list, choose: (id: number) => this.choose(id) }))];
    });
    this.avatarList.updateData(rows);
    const { FashionModel: looks } = GameModules;
    // Counted from the heads, because the rows also contain headings and hold several heads each.
    this.showCount(heads.filter((id) => looks.IsFashionActive(id)).length, heads.length);
  }

  private showFrames(head: number): void {
    // The leading -1 is the default frame; it is part of the total. Each frame is drawn around the
    // head that the player wears.
    const entries = [-1, ...GameModules.FashionModel.GetFashionList(FRAME)].map((id) => this.entry(head, id));
    this.frameList.updateData(entries);
    this.showCount(ownedCount(entries), entries.length);
  }

  private showBubbles(): void {
    const ids = [-1, ...GameModules.FashionModel.GetFashionList(BUBBLE)];
    const entries = ids.map((id) => wearEntry(id, BUBBLE, this.selectId));
    this.bubbleList.updateData(entries);
    this.showCount(ownedCount(entries), entries.length);
    this.bubbleImg.source = bubblePicture(this.selectId);
    // The default bubble has no colour of its own to look up and falls back to the plain one.
    this.bubbleLab.textColor = GameModules.Config.FashionBubbleConfig?.[this.selectId]?.color ?? PLAIN_TEXT;
  }
}
