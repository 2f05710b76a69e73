/*
 * Lets the player edit the settings of automatic opening. An accepted choice is written to
 * automation.autoConfig at once, and updateViewUI then redraws the controls from that object, so
 * the config and not the controls holds the state. Opening follows a fixed order: renew the
 * working config, raise qualities that are too low and save, then draw. Closing and starting both
 * save through updateRecord. Starting also hands the fast mode to BoxLayerModel and runs the
 * callback that was given to OnOpen.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Button } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { GameServer } from '../../../net/clock/GameServer';
import { itemName } from '../../../ui/details';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList, PopupUnlockList2 } from '../../../ui/popups/lists/PopupList';
import type { PopupEntry } from '../../../ui/popups/lists/PopupListItem';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { GameUtil } from '../../../ui/values/GameUtil';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { AutoConfig } from './autoConfig';
import { TICKET } from './EquipCheckModel';
import { OpenBoxAutoSettingModel as automation } from './OpenBoxAutoSettingModel';
import { bestQualities, qualities } from './qualities';

const TITLE = 30030100; // 自动设置
const ANY = 30030121; // 任意属性
const TIMES = 30030111; // 倍
const MORE_WITH_STAGE = 30060012; // 提升宝箱阶段后可以一次开启更多，前往提升吗？
const FAST = 30020144; // 快速开箱
const FAST_BY_CARD = 30020145; // （月卡）
const SILENT_HELP = 30020297; // 开启后，奖励直接飞入行囊，不再弹出窗口。
const SILENT_FROM = 30020299; // （开服第{0}天开放）
const [OPEN_COLOR, CLOSED_COLOR] = [5067090, 10000536];
const STAGES = 1;

/**
 * The id -1 has no attribute name of its own; the condition lists use it as their first entry, and
 * the rules accept any equipment for it.
 */
const attribute = (id: number): string => (id === -1 ? text(ANY) : Util.parseAttrName(id));
const qualityName = (quality: number): string =>
  QualityUtil.getQualityFlowStr(QualityUtil.getEquipQualityName(quality), QualityUtil.getQualityBg(quality));
const showQuality = (button: Button, quality: number): void =>
  QualityUtil.showOnButton(button, QualityUtil.getEquipQualityName(quality), QualityUtil.getQualityBg(quality));

/**
 * Names of the boolean fields of AutoConfig. Fields of other types map to never, which vanishes
 * from the union, so tick accepts 'arenaTicket' but rejects 'quality' when compiling.
 */
type Switch = { [Name in keyof AutoConfig]: AutoConfig[Name] extends boolean ? Name : never }[keyof AutoConfig];
type Filter = 'filterAttrs1' | 'filterAttrs2';

/** Options of a drop-down list, and the effect of a choice. */
interface Choice {
  entries: PopupEntry[];
  selected: number;
  choose(index: number): void;
}

/**
 * Merges with the class below and gives it the typed controls of the skin, so they need no
 * declarations of their own.
 */
export interface AutoOpenBoxPanel extends AutoOpenBoxPanelSkin {}
/** Settings of automatic opening: which equipment to keep, and when to stop. */
export class AutoOpenBoxPanel extends BaseEuiView {
  override mWindowHelpId = 125;
  private start: (() => void) | undefined;

  protected override initUI(): void {
    // These lists are never reassigned, so reading them once is enough. autoConfig is different:
    // updateTemporaryConfig replaces the object, so the handlers below fetch it at the time of the
    // click.
    const { filter1Data, filter2Data, filter3Data, filter4Data } = automation;
    this.dropDown(this.qualityCheckBox, () => this.qualityChoice(qualities(), automation.autoConfig));
    this.dropDown(this.filter1CheckBox, () => this.attributeChoice('filterAttrs1', 'select1', filter1Data));
    this.dropDown(this.filter2CheckBox, () => this.attributeChoice('filterAttrs1', 'select2', filter2Data));
    this.dropDown(this.filter3CheckBox, () => this.attributeChoice('filterAttrs2', 'select1', filter3Data));
    this.dropDown(this.filter4CheckBox, () => this.attributeChoice('filterAttrs2', 'select2', filter4Data));
    this.dropDown(
      this.filterMaxQualityCheckBox,
      () => this.qualityChoice(bestQualities(), automation.autoConfig.maxQualitySelect),
      true,
    );
    this._AddClick(this.multipleCheckBox, this.chooseCount);
    this.ticketCheckBox.label = say('{0}已满', itemName(TICKET));
    this.tick(this.ticketCheckBox, 'arenaTicket');
    this.tick(this.summonBossCheckBox, 'isSummonBoss');
    this.change(this.conditionConfirm1CheckBox, ({ filterAttrs1 }) => flip(filterAttrs1));
    this.change(this.conditionConfirm2CheckBox, ({ filterAttrs2 }) => flip(filterAttrs2));
    this.change(this.equipMaxQualityBox, ({ maxQualitySelect }) => flip(maxQualitySelect));
    // Each switch of the power rule also returns to "both". isBoth matters only while enoughPower
    // is on, because it decides how the power rule combines with the attribute filters.
    this.change(this.powerCheckBox, (config) =>
      Object.assign(config, { enoughPower: !config.enoughPower, isBoth: true }),
    );
    this.change(this.bothCheckBox, (config) => Object.assign(config, { isBoth: true }));
    this.change(this.orCheckBox, (config) => Object.assign(config, { isBoth: false }));
    this.change(this.fastModeBox, (config) => this.setFast(config));
    // Switching off always works; switching on needs canBeSilent. Without that permission the
    // result is false whatever the old value was.
    this.change(this.silentModeBox, (config) =>
      Object.assign(config, { isSilentMode: !config.isSilentMode && this.canBeSilent }),
    );
    const { silentModeHelpBtn: bindNode } = this;
    this._AddClick(bindNode, () => CommonDescPop.show({ descText: text(SILENT_HELP), bindNode, maxWidth: 360 }, true));
    this._AddClick(this.startButton, this.onBtnStart);
  }

  protected override OnOpen(start?: () => void): void {
    this.start = start;
    this.commonWin.Title = text(TITLE);
    // New players see fewer options.
    this.currentState = GameUtil.checkIsOverCreateRoleTime(Number(AppInfo.params.powerOpen)) ? 'stateA' : 'stateB';
    // Must run before InitSetting, which corrects and saves whatever the working config holds at
    // that moment.
    automation.updateTemporaryConfig();
    this.InitSetting();
    this.updateViewUI();
  }

  protected override playerChanged(): void {
    // Permissions such as the month card may have changed. Drawing only reads the config, so a
    // refresh loses no choice.
    this.updateViewUI();
  }

  /** Choices apply immediately, for example the number of boxes, so they are also saved without a start. */
  protected override OnClose(): void {
    // The order matters: updateRecord takes the working config over as the saved one, and only
    // then may it be renewed. The other way round, the renewal would drop choices that were not
    // yet saved.
    automation.updateRecord();
    automation.updateTemporaryConfig();
  }

  /** Prepares the first use, and removes selected qualities that the box no longer contains. */
  private InitSetting(): void {
    // Read after updateTemporaryConfig, which replaces this object. isUntouched has to be checked
    // before updateRecord below, since saving writes the slot it looks at.
    const { autoConfig } = automation;
    // By default, automatic opening does not stop for bosses.
    if (automation.isUntouched) autoConfig.isSummonBoss = false;
    const { maxQualitySelect: best } = autoConfig;
    // Raises the value to the first selectable quality but never lowers it. With a first entry of
    // 4, a stored 2 becomes 4 and a stored 6 stays; an empty list gives a minimum of 1.
    autoConfig.quality = Math.max(autoConfig.quality, qualities()[0] ?? 1);
    best.quality = Math.max(best.quality, bestQualities()[0] ?? 1);
    automation.updateRecord();
  }

  private onBtnStart(): void {
    const { start } = this;
    automation.updateRecord();
    // The permission is checked again because a saved isFastMode can outlast it. The mode is set
    // before start runs, so that the callback already finds it.
    GameModules.BoxLayerModel.isFastMode = automation.autoConfig.isFastMode && this.canBeFast;
    this.CloseSelf();
    start?.();
  }

  // ---- permissions

  private get canBeFast(): boolean {
    // Either the month card or the beginners' offer is enough. If BoxLayerModel is not registered,
    // the offer counts as absent.
    return GameModules.BoxLayerModel.hasMonthCard || !!registry.get('BoxLayerModel')?.CanNewbieFastOpen();
  }

  private get silentFrom(): number {
    // The first day of silent mode comes from the constants; a missing value counts as 0.
    return GameModules.Config.ConstConfig?.silenceDealOpenDay ?? 0;
  }

  private get canBeSilent(): boolean {
    return this.silentFrom < GameServer.serverOpenDay;
  }

  private setFast(config: AutoConfig): void {
    // Switching on without permission leaves the mode off and opens the gift window instead.
    config.isFastMode = !config.isFastMode && this.canBeFast;
    if (!this.canBeFast) openWindow('SuperGiftMainView');
  }

  // ---- controls

  private change(control: Button, write: (config: AutoConfig) => unknown): void {
    this._AddClick(control, () => {
      write(automation.autoConfig);
      this.updateViewUI();
    });
  }

  private tick(control: Button, name: Switch): void {
    this.change(control, (config) => {
      config[name] = !config[name];
    });
  }

  /**
   * Builds the list for one half of a filter. select1 and select2 store positions in data, not
   * attribute ids.
   */
  private attributeChoice(name: Filter, part: 'select1' | 'select2', data: readonly number[]): Choice {
    const filter = automation.autoConfig[name];
    return {
      entries: data.map((id) => ({ str: attribute(id) })),
      selected: filter[part],
      choose(index) {
        // Picking a different attribute also ticks the filter, while confirming the old one leaves
        // the tick alone. The comparison has to come before the assignment, or it would never find
        // a difference.
        if (filter[part] !== index) filter.isSelected = true;
        filter[part] = index;
      },
    };
  }

  /**
   * Unlike the attribute filters, target stores the quality itself and not its position. If that
   * quality is not in the list, the first entry is shown as selected.
   */
  private qualityChoice(list: readonly number[], target: { quality: number }): Choice {
    return {
      entries: list.map((quality) => ({ textFlow: TextFlowUtils.generateTextFlow(qualityName(quality)) })),
      selected: Math.max(0, list.indexOf(target.quality)),
      choose(index) {
        target.quality = list[index];
      },
    };
  }

  /**
   * The choice is a function so that entries and selection are built anew at each click, from the
   * config and qualities valid then.
   */
  private dropDown(button: Button, choice: () => Choice, up = false): void {
    this._AddClick(button, () => {
      const { entries, selected, choose } = choice();
      const chosen = (index: number) => {
        choose(index);
        this.updateViewUI();
      };
      openDropDown(button, { list: new PopupScrollList(), host: this, entries, selected, choose: chosen, up });
    });
  }

  /** If the player selects more boxes than his stage allows, opens the page of the stages. */
  private chooseCount(): void {
    // This is a number of boxes, not a position in the list, so it is compared with counts[index]
    // and never with index itself.
    const most = GameModules.BoxLayerModel.getAutoNum();
    const { multipleData: counts, autoConfig } = automation;
    const list = new PopupUnlockList2();
    const toStages = () => {
      // Runs only through the warning's callback, after a choice above the limit.
      openWindow('BoxLevelUpView', STAGES);
      this.CloseSelf();
    };
    openDropDown(this.multipleCheckBox, {
      list,
      host: this,
      up: true,
      entries: counts.map((count) => ({ str: `${count}${text(TIMES)}`, isUnlock: count > most })),
      selected: autoConfig.multipleSelect,
      choose: (index) => {
        list.close();
        // With counts 1, 2, 3 and a limit of 2, index 2 means 3 boxes: the warning appears and
        // multipleSelect keeps its value. Index 1 means 2 boxes and is stored as 1.
        if (counts[index] > most) UserWarn.ins().showWarnLabel(text(MORE_WITH_STAGE), { func: toStages });
        else autoConfig.multipleSelect = index;
        this.updateViewUI();
        // Sent after a refused choice too, when the number has not changed.
        dispatch(MessageDef.BOX_INFO_UPDATE);
      },
    });
  }

  // ---- display

  private updateViewUI(): void {
    const { autoConfig: config, filter1Data, filter2Data, filter3Data, filter4Data, multipleData } = automation;
    const { filterAttrs1, filterAttrs2, maxQualitySelect, enoughPower, isBoth } = config;
    showQuality(this.qualityCheckBox, config.quality);
    showQuality(this.filterMaxQualityCheckBox, maxQualitySelect.quality);
    // The filters hold positions, so each label is looked up in the same list that its drop-down
    // offers.
    this.filter1CheckBox.label = attribute(filter1Data[filterAttrs1.select1]);
    this.filter2CheckBox.label = attribute(filter2Data[filterAttrs1.select2]);
    this.filter3CheckBox.label = attribute(filter3Data[filterAttrs2.select1]);
    this.filter4CheckBox.label = attribute(filter4Data[filterAttrs2.select2]);
    // The list can be shorter than when the position was saved; a position past its end is shown
    // as 1.
    this.multipleCheckBox.label = `${multipleData[config.multipleSelect] ?? 1}${text(TIMES)}`;
    this.conditionConfirm1CheckBox.selected = filterAttrs1.isSelected;
    this.conditionConfirm2CheckBox.selected = filterAttrs2.isSelected;
    this.equipMaxQualityBox.selected = maxQualitySelect.isSelected;
    this.ticketCheckBox.selected = config.arenaTicket;
    this.summonBossCheckBox.selected = config.isSummonBoss;
    this.silentModeBox.selected = config.isSilentMode;
    // Shows the mode that would take effect: a saved true appears unticked while the permission is
    // missing, and the stored value stays as it is.
    this.fastModeBox.selected = config.isFastMode && this.canBeFast;
    this.fastModeBox.label = text(FAST) + (this.canBeFast ? '' : text(FAST_BY_CARD));
    this.powerCheckBox.selected = enoughPower;
    // Without the power rule there is nothing to combine, so neither box is ticked, whatever
    // isBoth holds. With it, exactly one of the two is.
    this.bothCheckBox.selected = enoughPower && isBoth;
    this.orCheckBox.selected = enoughPower && !isBoth;
    this.silentOpenLabel.text = this.canBeSilent ? '' : text(SILENT_FROM, this.silentFrom);
    this.silentModeBox.labelDisplay!.textColor = this.canBeSilent ? OPEN_COLOR : CLOSED_COLOR;
  }
}

/**
 * Changes the passed part of the config in place, so the caller has nothing to assign.
 */
function flip(filter: { isSelected: boolean }): void {
  filter.isSelected = !filter.isSelected;
}
