/*
 * Lets the player send a prepared message with one fireworks item, choosing its sentence and text
 * colour. The main dialog keeps both as list indices, and showSentence redraws the preview after
 * either one changes. The sentence is picked in a second window, which returns its index through a
 * callback and closes. On sending, the indices go to ItemModel together with the channel, not the
 * text itself.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { CostType } from '../../../ui/currency';
import { openWindow } from '../../../ui/windows';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'shop/items/use/QiXiTalkItemUseView': {
      ConstConfig?: { itemQixiText?: number[] };
    };
  }
}

const FIREWORKS = 227;
/** System that shows the message in all worlds instead of only the player's own. */
const WORLD_CHAT = 121;
const { QiXiTalkTextColor } = GameConst;

/**
 * Text ids from the config. Both windows index this list and the index is what gets sent, so they
 * must see the same order.
 */
const sentences = (): number[] => GameModules.Config.ConstConfig?.itemQixiText ?? [];

export interface QiXiTalkColorItem extends QiXiTalkColorItemSkin {}
/** Text colour option. */
export class QiXiTalkColorItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.colorRect.fillColor = this.data;
  }
}

export interface QiXiTalkItemUseView extends QiXiTalkItemUseViewSkin {}
/** Dialog for sending a message with fireworks. */
export class QiXiTalkItemUseView extends BaseEuiView {
  /**
   * Static, so the last colour is preselected when the dialog opens again, while the sentence is
   * drawn anew each time.
   */
  private static color = 0;
  private sentence = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.colorList.dataProvider = QiXiTalkTextColor;
    this._AddItemClick(this.colorList, ({ itemIndex }: ItemTapEvent) => {
      QiXiTalkItemUseView.color = itemIndex;
      this.showSentence();
    });
    this._AddClick(this.changeBtn, () =>
      openWindow(QiXiTalkTextSelectView, (index: number) => {
        this.sentence = index;
        this.showSentence();
      }),
    );
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.send);
  }

  protected override OnOpen(): void {
    this.sentence = MathUtils.limitInteger(0, sentences().length - 1);
    this.colorList.selectedIndex = QiXiTalkItemUseView.color;
    this.showCost();
    this.showSentence();
  }

  protected override playerChanged(): void {
    this.showCost();
  }

  private showCost(): void {
    const owned = CommonUtils.overLength(GameModules.ItemModel.GetItemCount(FIREWORKS));
    // The label closes over the count read now, so showCost has to run again when the player's
    // items change.
    const propLabelShow = () => `${owned}/1`;
    this.costItem.data = { costType: CostType.Prop, costId: FIREWORKS, costCount: 1, propLabelShow };
  }

  private showSentence(): void {
    this.sentenceLabel.text = text(sentences()[this.sentence]);
    this.sentenceLabel.textColor = QiXiTalkTextColor[QiXiTalkItemUseView.color];
  }

  private send(): void {
    const { ItemModel: items, UnlockSystem: unlocks } = GameModules;
    // Without a fireworks item nothing is sent and the dialog stays open.
    if (!items.checkItemEnough(FIREWORKS, 1, false)) return;
    const channel = unlocks.isSystemUnlock(WORLD_CHAT) ? 1 : 0;
    // The keys are 0 for the channel, 1 for the sentence and 2 for the colour. With world chat
    // unlocked, the third sentence in the first colour gives 1, 2, 0.
    items.sendUseItem(FIREWORKS, 1, { 0: channel, 1: this.sentence, 2: QiXiTalkItemUseView.color });
    this.CloseSelf();
  }
}

export interface QiXiTalkTextSelectItem extends QiXiTalkTextSelectItemSkin {}
export class QiXiTalkTextSelectItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.sentenceLabel.text = text(this.data);
  }
}

export interface QiXiTalkTextSelectView extends QiXiTalkTextSelectViewSkin {}
/** Selection of the text. */
export class QiXiTalkTextSelectView extends BaseEuiView {
  protected override OnOpen(choose: (index: number) => void): void {
    this.list.dataProvider = sentences();
    // Set up here rather than in initUI, because the callback arrives only with the opening.
    this.AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => {
      choose(itemIndex);
      this.CloseSelf();
    });
  }
}
