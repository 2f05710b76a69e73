/*
 * Plays the outcome of a summon. Cards are added and revealed in turn, then the queued elves are
 * presented one window at a time, and finally duplicates show their replacement and the closing
 * hint appears. The queue drives this second phase: each presentation removes its elf on closing
 * and starts the next step a frame later. While the queue holds an elf, the view's own close
 * function does nothing.
 */
import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, type TileLayout, Tween } from '../../../engine';
import { playResults } from '../../../ui/popups/rewards/playResults';
import { skipOrClose } from '../../../ui/popups/rewards/skipOrClose';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { nameOf } from '../describe';
import type { SummonResult } from '../results';
import { ELF } from '../rules';
import { ElfFirstObtainingPanel } from './ElfFirstObtainingPanel';

/**
 * Results from this quality upwards are reported as rare to the card animation.
 */
const BEST = 7;
const COLUMNS = 5;
const TURN = 120;
/** Colour of the glow behind high qualities. */
const GLOWS: Record<number, number> = { 6: 0xffb860, 7: 0xff7a5c };

export interface ElfSummonCell extends ElfSummonCellSkin {}
/** A summoned elf. Duplicates become pieces. */
export class ElfSummonCell extends ItemRenderer<SummonResult> {
  protected override dataChanged(): void {
    const { item, quality, type, swapItem } = this.data;
    // A piece also shows the elf it belongs to. If there is none, the icon is hidden and the
    // item's name appears instead.
    const elf = type === ELF ? item.id : GameModules.ElfModel.getElfIdByPieceId(item.id);
    this.heroIcon.visible = !!elf;
    if (elf) this.heroIcon.data = { id: elf, note: nameOf(item.id) };
    this.nameLab.text = elf ? '' : nameOf(item.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    const glow = type === ELF ? GLOWS[quality] : undefined;
    this.glowImg.visible = !!glow;
    this.glowImg.tint = glow ?? 0;
    this.newImg.visible = !!item.isNew;
    this.swapGroup.visible = type !== ELF;
    // Items other than elves show themselves in the swap icon at once. An elf's replacement is
    // only prepared here and stays hidden until `swapItem`.
    const shown = type === ELF ? swapItem : item;
    if (shown) this.swapIcon.data = shown;
  }

  swapItem(): void {
    // Nothing happens without a replacement or if the group is already visible, so a repeated call
    // does not restart the animation.
    if (!this.data.swapItem || this.swapGroup.visible) return;
    this.swapGroup.visible = true;
    Tween.get(this.swapGroup, { override: true })
      .set({ scaleX: 0, scaleY: 0 })
      .to({ scaleX: 1, scaleY: 1 }, TURN, Ease.backOut);
  }
}

export interface ElfSummonResultView extends ElfSummonResultViewSkin {}
/** Result of a summon: card by card, then each new elf. A tap speeds it up. */
export class ElfSummonResultView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closed: (() => void) | undefined;
  private hurry: (() => void) | undefined;
  /** New elves still to be presented. */
  private waiting: SummonResult[] = [];

  protected override initUI(): void {
    const close = (): void => {
      if (!this.waiting.length) this.CloseSelf();
    };
    this._AddClick(
      this.bg,
      skipOrClose(() => this.hurry, close),
    );
  }

  protected override OnOpen(results: readonly SummonResult[] = [], then?: () => void): void {
    this.closed = then;
    // Queues each elf in card order, duplicates included; pieces and other items are not
    // presented.
    this.waiting = results.filter(({ type }) => type === ELF);
    for (const data of results) this.cards.addChild(Object.assign(new ElfSummonCell(), { data }));
    // A single result gets one column and so no empty ones beside it; ten results fill two rows of
    // five.
    (this.cards.layout as TileLayout).requestedColumnCount = Math.min(COLUMNS, results.length);
    this.tipLab.visible = false;
    this.validateNow();
    DisplayUtils.shakeIt(this, 13, 50, 2);
    GameModules.SoundManager?.PlayEffect('elf_callOpen_mp3');
    const rare = (_cell: unknown, i: number): boolean => results[i].quality >= BEST;
    this.hurry = playResults(this.cards, { rare, first: 100, step: 60 }, () => this.arrived());
  }

  private arrived(): void {
    this.hurry = undefined;
    this.meet();
  }

  private meet(): void {
    const [next, ...others] = this.waiting;
    if (next) {
      // Wait a frame, so that closing all windows does not open the next presentation.
      const then = () => {
        this.waiting.shift();
        TimerManager.ins().doFrame(1, 1, this.meet, this);
      };
      // Keeps the current elf because `then` still removes one entry on closing: [A, B, C] becomes
      // [A], then [], and the next step goes on to the replacements.
      const skip = (): void => {
        this.waiting = [next];
      };
      const { id, isNew = false } = next.item;
      // If the window does not open, no closing callback would ever continue the queue, so it is
      // emptied and the final state is shown at once.
      if (openWindow(ElfFirstObtainingPanel, id, isNew, then, others.length ? skip : undefined)) return;
      this.waiting = [];
    }
    for (const card of this.cards.children as ElfSummonCell[]) card.swapItem();
    this.tipLab.visible = true;
  }

  protected override OnClose(): void {
    super.OnClose();
    // A step may still be due in the next frame; with an empty queue it opens no further
    // presentation.
    this.waiting = [];
    GameModules.RoleModel?.revealPower();
    this.closed?.();
    GameModules.ShopModel?.CheckPopupElfPack();
  }
}
