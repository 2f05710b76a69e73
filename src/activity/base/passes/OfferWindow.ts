import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { showInColumns } from '../../../ui/columns';
import { byQuality } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';
import type { BaseActivityData } from '../BaseActivityData';
import { type EventLook, eventView } from '../eventWindow';

/** A permanent purchase with all its rewards. */
export interface Offer {
  name: string;
  rewards: readonly Stack[];
  payId: number;
  isBought: boolean;
  /** Additional benefits, as markup. */
  note?: string;
}

const COLUMNS = 5;

/** Merges the rewards of several steps, best first. */
export const allOf = (rewards: readonly (readonly Stack[])[]): Stack[] =>
  byQuality(GameUtil.minifyItemList(rewards.flat()));

export interface OfferCell extends OfferCellSkin {}
export class OfferCell extends ItemRenderer<Offer> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => GameModules.RechargeModel?.sendRecharge(this.data.payId));
  }

  protected override dataChanged(): void {
    const { name, rewards, payId, isBought, note } = this.data;
    this.currentState = isBought ? 'bought' : 'offered';
    this.nameLab.text = name;
    this.noteLab.textFlow = parseMarkup(note ?? '');
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
    this.buyBtn.setPriceById(payId);
    showInColumns(this.rewardList, rewards, COLUMNS);
  }
}

export interface OfferWindow extends OfferWindowSkin {}
/** Parts of `offerWindow` that do not depend on the event. */
export abstract class OfferWindow extends BaseEuiView {
  /** Storage key of the player's choice not to open this window automatically. */
  static MUTE_KEY = '';

  static isMuted(): boolean {
    return !!this.MUTE_KEY && GameModules.TemporaryRecordsModel?.checkSameDayRecord(this.MUTE_KEY) === false;
  }

  private get muteKey(): string {
    return (this.constructor as typeof OfferWindow).MUTE_KEY;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(isWanted = true): void {
    Util.setIncludeInLayoutVisible(this.muteBox, !isWanted && !!this.muteKey);
    this.muteBox.selected = false;
  }

  protected override OnClose(): void {
    if (this.muteBox.selected) GameModules.TemporaryRecordsModel?.setSameDayRecord(this.muteKey);
  }
}

/**
 * Creates the base class of a window that offers the sides of a pass or a privilege, with all rewards. It closes after a purchase and at
 * the end of the event. If opened with `false` it appeared automatically, and the player can disable it for the day.
 */
export function offerWindow<Data extends BaseActivityData>(look: EventLook) {
  abstract class EventOffer extends eventView<Data>()(OfferWindow, look) {
    /** Keeps the window open after a purchase while other offers remain. */
    protected staysOpen = false;

    protected abstract offers(data: Data): readonly Offer[];

    protected override OnOpen(isWanted?: boolean, ...args: unknown[]): void {
      // Before the first drawing, which can close the window.
      this.observe('Recharge_Info_Update', (payId?: number) => {
        const { activity } = this;
        const offers = activity ? this.offers(activity) : [];
        const isWanted = this.staysOpen && offers.some(({ isBought }) => !isBought);
        if (!isWanted && offers.some((offer) => offer.payId === payId)) this.CloseSelf();
        else this.refresh();
      });
      super.OnOpen(isWanted, ...args);
      if (!this.activity) this.CloseSelf();
    }

    /** Available offers first. */
    protected override draw(data: Data): void {
      const offers = [...this.offers(data)].sort((a, b) => Number(a.isBought) - Number(b.isBought));
      if (offers.length) this.list.replaceRows(offers, ({ payId }) => payId, { afterTaps: true });
      else this.CloseSelf();
    }
  }
  return EventOffer;
}
