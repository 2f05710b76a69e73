/*
 * Lets the player choose at which results the automatic washing of a knot stops: quality, matching
 * attribute, special attribute and share of the base attribute. The choices go into a working copy
 * held by OpenBoxAutoSettingModel; updateRecord saves it and updateTemporaryConfig starts a new
 * copy, which drops unsaved edits. Opening raises the settings to suit the knot and saves that at
 * once, while later edits are saved by the start button alone. After a choice the controls are
 * redrawn from the settings.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type Button, parseMarkup } from '../../../engine';
import { itemName } from '../../../ui/details';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { washRow } from './knots';
import type { Knot } from './rules';
import type { StopSetting } from './washing';

const TITLE = 30036160; // 自动洗练
/**
 * The `!` relies on the model being registered before the panel is opened.
 */
const automation = () => registry.get('OpenBoxAutoSettingModel')!;

export interface ValhallaFormationAutoWashPanel extends ValhallaFormationAutoWashPanelSkin {}
/** Target of automatic washing. */
export class ValhallaFormationAutoWashPanel extends BaseEuiView {
  /**
   * Set in OnOpen, so initUI may use it inside click handlers but not directly.
   */
  private knot!: Knot;

  /**
   * A getter, so that after updateTemporaryConfig the current object is read and not one kept from
   * before.
   */
  private get setting(): StopSetting {
    return automation().autoConfig;
  }

  protected override initUI(): void {
    // Changes the setting first and then redraws, so the box shows what is stored and not a state
    // of its own.
    const flip = (button: Button, change: () => void): void =>
      this._AddClick(button, () => {
        change();
        this.updateUI();
      });
    flip(this.matchCheckBox, () => {
      this.setting.valhalla_formation_wash_match_attr = !this.setting.valhalla_formation_wash_match_attr;
    });
    flip(this.specialCheckBox, () => {
      this.setting.valhalla_formation_wash_special_attr = !this.setting.valhalla_formation_wash_special_attr;
    });
    flip(this.overtakeAttrCheckBox, () => {
      const share = this.setting.valhalla_formation_wash_base_attr_value;
      share.isSelected = !share.isSelected;
    });
    this._AddClick(this.qualityCheckBox, this.chooseQuality);
    this._AddClick(this.attrValueCheckBox, this.chooseShare);
    this._AddClick(this.startButton, this.begin);
  }

  protected override OnOpen(knot: Knot): void {
    this.commonWin.Title = text(TITLE);
    this.knot = knot;
    automation().updateTemporaryConfig();
    const { setting } = this;
    const [first = 0] = GameModules.Config.ValhallaFormationBaseConfig?.autoQuality ?? [];
    // A saved quality of 0 falls back to the first one in the config, and the target is not
    // allowed below the knot's own quality. Saved 0, first 3 and a knot of 4 give 4.
    setting.valhalla_formation_wash_quality = Math.max(setting.valhalla_formation_wash_quality || first, knot.quality);
    // Must come after the quality is set, because `shares` reads the steps of that quality.
    const [least = 0] = this.shares;
    const share = setting.valhalla_formation_wash_base_attr_value;
    share.value = Math.max(share.value, least);
    // Saves the raised values now; otherwise OnClose would discard them along with the player's
    // unsaved edits.
    automation().updateRecord();
    // Edits a copy until it is saved.
    automation().updateTemporaryConfig();
    this.updateUI();
  }

  /** Discard unsaved changes. */
  protected override OnClose(): void {
    automation().updateTemporaryConfig();
  }

  /**
   * The steps belong to the target quality, not to the quality of the knot. Without a config row
   * there are none.
   */
  private get shares(): readonly number[] {
    return washRow(GameModules.Config, this.setting.valhalla_formation_wash_quality)?.stopPercent ?? [];
  }

  private updateUI(): void {
    const {
      valhalla_formation_wash_quality: quality,
      valhalla_formation_wash_match_attr: extra,
      valhalla_formation_wash_special_attr: special,
      valhalla_formation_wash_base_attr_value: share,
    } = this.setting;
    this.qualityCheckBox.labelDisplay!.textFlow = parseMarkup(QualityUtil.getAutoWashQualityNameTextFlow(quality));
    this.matchCheckBox.selected = extra;
    this.specialCheckBox.selected = special;
    this.overtakeAttrCheckBox.selected = share.isSelected;
    this.attrValueCheckBox.label = percent(share.value, 0);
    // The price, in contrast, follows the knot's present quality. Just the first cost is named,
    // and without one the text stays empty.
    const [cost] = washRow(GameModules.Config, this.knot.quality)?.washCosts ?? [];
    this.costLab.text = cost
      ? say(
          '现在每次消耗{0}×{1}，品质越高用得越多。材料用完、品质降低或点击屏幕时也会停止',
          itemName(cost.id),
          cost.count,
        )
      : '';
  }

  /**
   * The list reports an index, which is looked up in the same `choices` array that made the
   * entries, so their order must match. A selected value that is not among the choices has index
   * −1 and is raised to 0, which marks the first entry.
   */
  private choose<Choice>(
    button: Button,
    choices: readonly Choice[],
    selected: Choice,
    written: (choice: Choice) => string,
    choose: (choice: Choice) => void,
  ): void {
    openDropDown(button, {
      list: new PopupScrollList(),
      host: this,
      entries: choices.map((choice) => ({ textFlow: parseMarkup(written(choice)) })),
      selected: Math.max(0, choices.indexOf(selected)),
      choose: (index) => {
        choose(choices[index]);
        this.updateUI();
      },
    });
  }

  private chooseQuality(): void {
    const { setting, knot } = this;
    const all = GameModules.Config.ValhallaFormationBaseConfig?.autoQuality ?? [];
    // Qualities below the knot's own are left out: from 2, 3, 4 and 5, a knot of quality 4 leaves
    // 4 and 5.
    const choices = all.filter((quality) => quality >= knot.quality);
    const now = setting.valhalla_formation_wash_quality;
    const written = (quality: number): string =>
      QualityUtil.getQualityFlowStr(QualityUtil.getQualityName(quality), quality);
    this.choose(this.qualityCheckBox, choices, now, written, (quality) => {
      setting.valhalla_formation_wash_quality = quality;
      const share = setting.valhalla_formation_wash_base_attr_value;
      // The quality has just changed, so `shares` now gives the new steps. A share that is still
      // among them stays; otherwise the first step is taken, or 0 if there are none.
      if (!this.shares.includes(share.value)) share.value = this.shares[0] ?? 0;
    });
  }

  private chooseShare(): void {
    const share = this.setting.valhalla_formation_wash_base_attr_value;
    const written = (value: number): string => percent(value, 0);
    this.choose(this.attrValueCheckBox, this.shares, share.value, written, (value) => {
      share.value = value;
    });
  }

  private begin(): void {
    const { mapId, id } = this.knot;
    const model = GameModules.ValhallaFormationModel;
    // Washing starts after both questions have let the player through. The settings are saved
    // before the panel closes, since OnClose discards what is not saved.
    model.popUpWashNodeNotInsetTip(mapId, id, () =>
      model.popUpWashQualityTip(mapId, id, () => {
        automation().updateRecord();
        model.openAutoWash(mapId, id);
        this.CloseSelf();
      }),
    );
  }
}
