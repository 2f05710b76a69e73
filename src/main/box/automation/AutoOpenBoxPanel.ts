import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { type Button, Point } from '../../../engine';
import { models } from '../../../ui/neighbours';
import { PopupListDirection, PopupScrollList } from '../../../ui/popups/lists/PopupList';
import type { PopupEntry } from '../../../ui/popups/lists/PopupListItem';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import type { AutoConfig } from './autoConfig';
import { OpenBoxAutoSettingModel as automation } from './OpenBoxAutoSettingModel';

const TITLE = 30030100;
const ANY = 30030121;
const BOXES = 30030111;
const MOST_QUALITIES = 8;
const ABOVE_LOWEST = 5;
const MONTH_CARD = 11_000_002;

const text = (id: number): string => Util.ConvertLanguageToText(id);
const attribute = (id: number): string => (id === -1 ? text(ANY) : Util.parseAttrName(id));

/** The qualities that the player's box can hold. */
function qualities(): number[] {
  const weights = GameModules.BoxLayerModel.row?.equipQualityWeight ?? [1];
  return weights.flatMap((weight, i) => (weight > 0 ? [i + 1] : [])).slice(0, MOST_QUALITIES);
}

type Switch = { [Name in keyof AutoConfig]: AutoConfig[Name] extends boolean ? Name : never }[keyof AutoConfig];

export interface AutoOpenBoxPanel extends AutoOpenBoxPanelSkin {}
/** What automatic opening keeps, and when it ends. */
export class AutoOpenBoxPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private start: (() => void) | undefined;

  protected override initUI(): void {
    const { filter1Data, filter2Data, filter3Data, filter4Data } = automation;
    this.dropDown(this.qualityCheckBox, () => this.qualityList(qualities(), 'quality'));
    this.filter(this.filter1CheckBox, 'filterAttrs1', 'select1', filter1Data);
    this.filter(this.filter2CheckBox, 'filterAttrs1', 'select2', filter2Data);
    this.filter(this.filter3CheckBox, 'filterAttrs2', 'select1', filter3Data);
    this.filter(this.filter4CheckBox, 'filterAttrs2', 'select2', filter4Data);
    this.dropDown(this.filterMaxQualityCheckBox, () => this.qualityList(this.bestQualities, 'maxQualitySelect'));
    this.dropDown(this.multipleCheckBox, () => this.countList());
    this.tick(this.ticketCheckBox, 'arenaTicket');
    this.tick(this.summonBossCheckBox, 'isSummonBoss');
    this.tick(this.silentModeBox, 'isSilentMode');
    this.change(this.powerCheckBox, (config) => {
      config.enoughPower = !config.enoughPower;
      config.isBoth = true;
    });
    this.change(this.fastModeBox, (config) => {
      config.isFastMode = !config.isFastMode && this.hasMonthCard;
      if (!this.hasMonthCard) GameModules.UserTips?.showTips('激活月卡后可以快速开启');
    });
    this.change(this.bothCheckBox, (config) => Object.assign(config, { isBoth: true }));
    this.change(this.orCheckBox, (config) => Object.assign(config, { isBoth: false }));
    this.change(this.conditionConfirm1CheckBox, ({ filterAttrs1: filter }) => {
      filter.isSelected = !filter.isSelected;
    });
    this.change(this.conditionConfirm2CheckBox, ({ filterAttrs2: filter }) => {
      filter.isSelected = !filter.isSelected;
    });
    this.change(this.equipMaxQualityBox, ({ maxQualitySelect: best }) => {
      best.isSelected = !best.isSelected;
    });
    this._AddClick(this.startButton, this.onBtnStart);
  }

  protected override OnOpen(start?: () => void): void {
    this.start = start;
    this.commonWin.OnAdded(this);
    this.commonWin.Title = text(TITLE);
    automation.updateTemporaryConfig();
    this.InitSetting();
    this.updateViewUI();
  }

  protected override OnClose(): void {
    automation.updateTemporaryConfig();
  }

  /** Qualities that the box no longer holds cannot be asked for. */
  private InitSetting(): void {
    const { autoConfig } = automation;
    autoConfig.quality = Math.max(autoConfig.quality, qualities()[0] ?? 1);
    autoConfig.maxQualitySelect.quality = Math.max(autoConfig.maxQualitySelect.quality, this.bestQualities[0]);
    automation.updateRecord();
  }

  private get bestQualities(): number[] {
    const all = qualities();
    return all.slice(Math.min(ABOVE_LOWEST, all.length - 1));
  }

  private get hasMonthCard(): boolean {
    const recharge = models.RechargeModel as { checkMonthCard?(id: number): boolean } | undefined;
    return !!recharge?.checkMonthCard?.(MONTH_CARD);
  }

  private onBtnStart(): void {
    automation.updateRecord();
    GameModules.BoxLayerModel.isFastMode = automation.autoConfig.isFastMode;
    const { start } = this;
    this.CloseSelf();
    start?.();
  }

  // ---- controls

  private change(control: Button, write: (config: AutoConfig) => void): void {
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

  private filter(
    button: Button,
    pair: 'filterAttrs1' | 'filterAttrs2',
    part: 'select1' | 'select2',
    data: number[],
  ): void {
    this.dropDown(button, () => ({
      entries: data.map((id) => ({ str: attribute(id) })),
      selected: automation.autoConfig[pair][part],
      choose: (index) => {
        const filter = automation.autoConfig[pair];
        if (filter[part] !== index) filter.isSelected = true;
        filter[part] = index;
      },
    }));
  }

  private qualityList(list: number[], field: 'quality' | 'maxQualitySelect'): Choice {
    const { autoConfig } = automation;
    const best = autoConfig.maxQualitySelect;
    return {
      entries: list.map((quality) => ({ str: QualityUtil.getQualityName(quality) })),
      selected: Math.max(0, list.indexOf(field === 'quality' ? autoConfig.quality : best.quality)),
      choose: (index) => {
        if (field === 'quality') autoConfig.quality = list[index];
        else best.quality = list[index];
      },
    };
  }

  private countList(): Choice {
    const most = GameModules.BoxLayerModel.getAutoNum();
    const counts = automation.multipleData;
    return {
      entries: counts.map((count) => ({
        str: `${count}${text(BOXES)}`,
        strColor: count > most ? 0x9a9a9a : undefined,
      })),
      selected: automation.autoConfig.multipleSelect,
      choose: (index) => {
        if (counts[index] > most) GameModules.UserTips?.showTips('提升宝箱阶段后可以选择');
        else automation.autoConfig.multipleSelect = index;
      },
    };
  }

  /** Opens a list below its button. */
  private dropDown(button: Button, choice: () => Choice): void {
    this._AddClick(button, () => {
      const { entries, selected, choose } = choice();
      const list = new PopupScrollList();
      this.addChild(list);
      list.initWithData(entries, PopupListDirection.down, selected, (index) => {
        choose(index);
        this.updateViewUI();
      });
      const below = button.localToGlobal(0, button.height, new Point());
      const place = this.globalToLocal(below.x, below.y);
      list.x = place.x;
      list.y = Math.min(place.y, this.height - list.height - 24);
    });
  }

  private updateViewUI(): void {
    const { autoConfig: config, filter1Data, filter2Data, filter3Data, filter4Data, multipleData } = automation;
    const { filterAttrs1, filterAttrs2, maxQualitySelect, enoughPower, isBoth } = config;
    this.qualityCheckBox.label = QualityUtil.getQualityName(config.quality);
    this.filterMaxQualityCheckBox.label = QualityUtil.getQualityName(maxQualitySelect.quality);
    this.filter1CheckBox.label = attribute(filter1Data[filterAttrs1.select1]);
    this.filter2CheckBox.label = attribute(filter2Data[filterAttrs1.select2]);
    this.filter3CheckBox.label = attribute(filter3Data[filterAttrs2.select1]);
    this.filter4CheckBox.label = attribute(filter4Data[filterAttrs2.select2]);
    this.multipleCheckBox.label = `${multipleData[config.multipleSelect] ?? 1}${text(BOXES)}`;
    this.conditionConfirm1CheckBox.selected = filterAttrs1.isSelected;
    this.conditionConfirm2CheckBox.selected = filterAttrs2.isSelected;
    this.equipMaxQualityBox.selected = maxQualitySelect.isSelected;
    this.ticketCheckBox.selected = config.arenaTicket;
    this.summonBossCheckBox.selected = config.isSummonBoss;
    this.silentModeBox.selected = config.isSilentMode;
    this.fastModeBox.selected = config.isFastMode;
    this.powerCheckBox.selected = enoughPower;
    this.bothCheckBox.selected = enoughPower && isBoth;
    this.orCheckBox.selected = enoughPower && !isBoth;
  }
}

interface Choice {
  entries: PopupEntry[];
  selected: number;
  choose(index: number): void;
}
