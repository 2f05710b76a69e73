/*
 * Lets the player edit the shared autoConfig and start automatic fishing with it. initUI connects
 * the drop-down buttons through choice and the boxes through tick; both change the config first
 * and then call showWishes, which redraws the controls from it. The controls hold no state of
 * their own. updateTemporaryConfig runs at opening and at closing, while updateRecord runs when
 * the start button is tapped.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Button } from '../../../engine';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import type { PopupEntry } from '../../../ui/popups/lists/PopupListItem';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';

const TITLE = 30030100; // 自动设置
const ANY = 30030121; // 任意属性
const SILENT_HELP = 30020297; // 开启后，奖励直接飞入行囊，不再弹出窗口。
const NEEDS_CARD = 30035851; // 持有垂钓卡才能三竿齐下
const GET_CARD = 30035853; // 激活垂钓卡
const LOCKED = 30035833; // 自动垂钓尚未开启
const BUSY = 30035829; // 鱼线还在水里，再等一等

/**
 * Looked up again on each call. The model must be registered before the panel is built, since
 * initUI already reads its lists.
 */
const automation = () => registry.get('OpenBoxAutoSettingModel')!;
type Wishes = ReturnType<typeof automation>['autoConfig'];

const quality = (value: number): PopupEntry => ({
  textFlow: TextFlowUtils.generateTextFlow(
    QualityUtil.getQualityFlowStr(QualityUtil.getQualityName(value), QualityUtil.getQualityBg(value)),
  ),
});

const showQuality = (button: Button, value: number): void =>
  QualityUtil.showOnButton(button, QualityUtil.getQualityName(value), QualityUtil.getQualityBg(value));

function typeName(type: number): string {
  const row = GameModules.Config.FishTypeConfig?.[type];
  // A type without a row, such as -1, gets the name of the "any" entry.
  if (!row) return text(ANY);
  const attribute = Util.parseAttrName(row.attr);
  return attribute ? `${text(row.name)}(${attribute})` : text(row.name);
}

export interface AutoFishingPanel extends AutoFishingPanelSkin {}
/** Settings of automatic fishing. Changes are saved only when it starts. */
export class AutoFishingPanel extends BaseEuiView {
  private started: (() => void) | undefined;

  protected override initUI(): void {
    const { fishing_qualityData, fishing_typeData, fishing_maxQualityData } = automation();
    this.choice(this.qualityBtn, fishing_qualityData, quality, (wishes) => [
      wishes.fishing_quality,
      (value) => Object.assign(wishes, { fishing_quality: value }),
    ]);
    // A stored type of 0 is looked up as -1, so that the list marks the entry with the value -1 if
    // it has one.
    this.choice(
      this.typeBtn,
      fishing_typeData,
      (type) => ({ str: typeName(type) }),
      ({ fishing_type: wanted }) => [wanted.type || -1, (type) => Object.assign(wanted, { type })],
    );
    this.choice(
      this.maxQualityBtn,
      fishing_maxQualityData,
      quality,
      ({ fishMaxQualitySelect: best }) => [best.quality, (value) => Object.assign(best, { quality: value })],
      true,
    );
    this.tick(this.typeBox, ({ fishing_type: wanted }) => flip(wanted, 'isSelected'));
    this.tick(this.maxQualityBox, ({ fishMaxQualitySelect: best }) => flip(best, 'isSelected'));
    this.tick(this.orderBox, (wishes) => flip(wishes, 'fishing_autoOrder'));
    this.tick(this.powerBox, (wishes) => flip(wishes, 'fishing_enoughPower'));
    this.tick(this.unusualBox, (wishes) => flip(wishes, 'fishing_unusual'));
    this.tick(this.fastBox, (wishes) => flip(wishes, 'fishing_isFastMode'));
    this.tick(this.silentBox, (wishes) => flip(wishes, 'fishing_silentMode'));
    // This box is not flipped directly: castSeveral checks the card first. tick then calls
    // showWishes, which puts the box back to the stored value if nothing changed.
    this.tick(this.multiBox, (wishes) => this.castSeveral(wishes));
    this._AddClick(this.cardLab, this.showCard);
    const { silentHelpBtn: bindNode } = this;
    this._AddClick(bindNode, () => CommonDescPop.show({ descText: text(SILENT_HELP), bindNode, maxWidth: 360 }, true));
    this._AddClick(this.startBtn, this.start);
  }

  protected override OnOpen(started?: () => void): void {
    this.started = started;
    this.commonWin.Title = text(TITLE);
    this.cardLab.text = text(GET_CARD);
    // Must come before showWishes, which draws from autoConfig.
    automation().updateTemporaryConfig();
    this.observe(MessageDef.FISH_MOUTH_CARD_UPDATE, this.showWishes);
    this.showWishes();
  }

  /** Some servers report the card after the payment. */
  protected override playerChanged(): void {
    this.showWishes();
  }

  protected override OnClose(): void {
    automation().updateTemporaryConfig();
    // Without a start, the number of lines is the saved one again.
    dispatch(MessageDef.FISH_MUTL_UPDATE);
  }

  // ---- controls

  private tick(box: Button, change: (wishes: Wishes) => void): void {
    this._AddClick(box, () => {
      // The config is read at the time of the tap and not when the box is connected, because
      // initUI runs before OnOpen updates it.
      change(automation().autoConfig);
      this.showWishes();
    });
  }

  /** Connects a button with a list of values. `part` returns the current value and a function that changes it. */
  private choice(
    button: Button,
    values: readonly number[],
    entryOf: (value: number) => PopupEntry,
    part: (wishes: Wishes) => [now: number, write: (value: number) => void],
    up = false,
  ): void {
    this._AddClick(button, () => {
      // `write` belongs to the config object read here, when the list opens, and keeps that object
      // until an entry is chosen.
      const [now, write] = part(automation().autoConfig);
      openDropDown(button, {
        list: new PopupScrollList(),
        host: this,
        entries: values.map(entryOf),
        selected: values.indexOf(now),
        // The entries are made from `values` in the same order, so the index of an entry is also
        // the index of its value.
        choose: (index) => {
          write(values[index]);
          this.showWishes();
        },
        up,
      });
    });
  }

  private showWishes(): void {
    const wishes = automation().autoConfig;
    const { fishing_type: wanted, fishMaxQualitySelect: best } = wishes;
    showQuality(this.qualityBtn, wishes.fishing_quality);
    this.typeBtn.label = typeName(wanted.type);
    showQuality(this.maxQualityBtn, best.quality);
    const boxes = [
      [this.typeBox, wanted.isSelected],
      [this.maxQualityBox, best.isSelected],
      [this.orderBox, wishes.fishing_autoOrder],
      [this.powerBox, wishes.fishing_enoughPower],
      [this.unusualBox, wishes.fishing_unusual],
      [this.fastBox, wishes.fishing_isFastMode],
      [this.silentBox, wishes.fishing_silentMode],
      [this.multiBox, wishes.fishing_mutl],
    ] as const;
    // Selection comes from the config alone, so a refused change leaves no wrong tick behind.
    for (const [box, isOn] of boxes) box.selected = isOn;
    UIUtils.setIncludeInLayoutVisible(this.cardLab, !GameModules.FishingModel.isUnlockFishCard());
  }

  // ---- three lines at once

  private showCard(): void {
    openWindow('SuperGiftMainView', registry.get('FishingCard'));
  }

  private castSeveral(wishes: Wishes): void {
    if (GameModules.FishingModel.isUnlockFishCard()) {
      flip(wishes, 'fishing_mutl');
      // The main fishing window listens to this and shows the new number of lines while this panel
      // is still open.
      dispatch(MessageDef.FISH_MUTL_UPDATE);
      return;
    }
    // The config stays as it was; the player gets the reason and then the window of the card.
    tip(NEEDS_CARD);
    this.showCard();
  }

  private start(): void {
    const fishing = GameModules.FishingModel;
    // Runs before the checks below, so the settings are recorded even if a tip stops the start. It
    // also has to come before CloseSelf, because OnClose calls updateTemporaryConfig.
    automation().updateRecord();
    this.started?.();
    // The lock is tested before the running cast, so a player without the feature sees the tip
    // about the lock. If startAutoFish returns false, the panel stays open.
    if (!fishing.isUnlockAutoFish()) tip(LOCKED);
    else if (fishing.isCasting) tip(BUSY);
    else if (fishing.startAutoFish()) {
      fishing.isAutoFish = true;
      this.CloseSelf();
    }
  }
}

/**
 * The type of `wishes` limits `name` to keys with boolean values, so a misspelled setting does not
 * compile.
 */
function flip<Name extends string>(wishes: Record<Name, boolean>, name: Name): void {
  wishes[name] = !wishes[name];
}
