/*
 * Shows the switches and drop-down lists for automatic digging and starts it. The controls write
 * straight into the `autoConfig` of the shared automation model, and `show` then redraws them all
 * from there, so the window keeps no copy of the settings. `OnOpen` and `OnClose` both call
 * `updateTemporaryConfig`, while only `start` calls `updateRecord`. A choice therefore lasts
 * beyond the window only if digging is started.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Button, CheckBox } from '../../../engine';
import type { AutoConfig } from '../../../main/box/automation/autoConfig';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { BOMB, ENERGY, KEY, ROCKET } from '../rules';

const TITLE = 30035312; // 自动挖掘
const ROUNDS = 30035311; // 挑战 {0} 次
const OR = 30030104; // 或

/**
 * Keeps the `mine_` settings that hold a boolean. `mine_auto_battle_round` holds a number, so the
 * compiler refuses it in the list of check boxes.
 */
type Ticks = {
  [Name in keyof AutoConfig]: Name extends `mine_${string}` ? (AutoConfig[Name] extends boolean ? Name : never) : never;
}[keyof AutoConfig];

/**
 * Looked up at each use. The `!` presumes that the model is registered before this window is used.
 */
const automation = () => registry.get('OpenBoxAutoSettingModel')!;

export interface MineAutoSettingPanel extends MineAutoSettingPanelSkin {}
/** Settings of automatic digging. They are saved when it starts. */
export class MineAutoSettingPanel extends BaseEuiView {
  private readonly _battleRoundList = [1, 2, 3];
  /**
   * Entry n - 1 describes the stored value n: 1 is energy, 2 is a key, 3 is either of them.
   */
  private _useDescList: string[] = [];

  protected override initUI(): void {
    const name = ResDataPath.GetItemNameById;
    this._useDescList = [name(ENERGY), name(KEY), `${name(KEY)}${text(OR)}${name(ENERGY)}`];
    this.rocketBox.label = name(ROCKET);
    this.bombBox.label = name(BOMB);
    for (const [box, field] of this.ticks)
      this._AddClick(box, () => {
        // The setting is flipped, not the box. `show` then sets the box from the setting, so the
        // two can't drift apart.
        automation().autoConfig[field] = !automation().autoConfig[field];
        this.show();
      });
    this.choice(
      this.roundBtn,
      () => this._battleRoundList.map((count) => text(ROUNDS, count)),
      'mine_auto_battle_round',
    );
    for (const [button, field] of this.ways) this.choice(button, () => this._useDescList, field);
    this._AddClick(this.startBtn, this.start);
  }

  private get ticks(): [box: CheckBox, field: Ticks][] {
    return [
      [this.battleBox, 'mine_auto_battle_event'],
      [this.rewardBox, 'mine_auto_reward_box'],
      [this.gradeBox1, 'mine_auto_reward_box_1'],
      [this.gradeBox2, 'mine_auto_reward_box_2'],
      [this.gradeBox3, 'mine_auto_reward_box_3'],
      [this.rocketBox, 'mine_auto_use_item_59'],
      [this.bombBox, 'mine_auto_use_item_58'],
    ];
  }

  private get ways() {
    return [
      [this.wayBtn1, 'mine_auto_reward_box_use_1'],
      [this.wayBtn2, 'mine_auto_reward_box_use_2'],
      [this.wayBtn3, 'mine_auto_reward_box_use_3'],
    ] as const;
  }

  /** Creates a button with a drop-down list. Values start at 1. */
  private choice(
    button: Button,
    entries: () => readonly string[],
    field: 'mine_auto_battle_round' | `mine_auto_reward_box_use_${1 | 2 | 3}`,
  ): void {
    // The list counts from 0 and the setting from 1. A stored 2 preselects entry 1, and choosing
    // entry 2 stores 3.
    this._AddClick(button, () =>
      openDropDown(button, {
        list: new PopupScrollList(),
        host: this,
        entries: entries().map((str) => ({ str })),
        selected: automation().autoConfig[field] - 1,
        choose: (index) => {
          automation().autoConfig[field] = index + 1;
          this.show();
        },
        up: true,
      }),
    );
  }

  protected override OnOpen(): void {
    automation().updateTemporaryConfig();
    this.commonWin.Title = text(TITLE);
    this.energyItem.data = { itemId: ENERGY };
    this.costLab.text = String(GameModules.Config.MineBaseConfig?.autoPowerCost ?? 0);
    this.show();
  }

  private show(): void {
    const { autoConfig: wishes } = automation();
    for (const [box, field] of this.ticks) box.selected = wishes[field];
    this.roundBtn.label = text(ROUNDS, wishes.mine_auto_battle_round);
    for (const [button, field] of this.ways) button.label = this._useDescList[wishes[field] - 1];
  }

  private start(): void {
    // Must run before `CloseSelf`, because `OnClose` returns to the recorded settings and would
    // drop the new ones.
    automation().updateRecord();
    GameModules.MineModel.setAutoDig(true);
    this.CloseSelf();
  }

  /** Discards changes if automatic digging was not started. */
  protected override OnClose(): void {
    automation().updateTemporaryConfig();
  }
}
