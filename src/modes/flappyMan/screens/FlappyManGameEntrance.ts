/*
 * Lets the player choose a mount and start, continue or clear a flight. The list, the mask and the
 * buttons are rebuilt by refresh from the controller's play data and save, so handlers change the
 * selection or the save and then call it. While a run is open, its mount overrides the selection
 * and cannot be changed.
 */
import { records } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer, type ItemTapEvent } from '../../../engine';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { GameEntrance } from '../../base/miniGames/GameEntrance';
import { MiniGame } from '../../temple/messages';
import { FlappyManGameController } from '../FlappyManGameController';

const [UNLOCK, SOON, RUNNING, NO_SAVE, ASK_CLEAR] = [30080187, 30036836, 30080195, 30080215, 30080214]; // 最高分达到{0}解锁 / ？？？ / 飞行途中不能更换飞剑 / 没有存档 / 清除存档后，这一局将直接结算。是否清除？
const [RULES, CONTROLS] = [120, 121];
const [GREY, WHITE] = [0x646464, 0xffffff];

interface Choice {
  id: number;
  isLock: boolean;
  isSelect: boolean;
  /** True for the placeholder of future mounts. */
  isHide: boolean;
}

/**
 * Merges with the class below, so that the parts of the skin are typed without being declared as
 * fields.
 */
export interface FlappyManGameTypeItem extends FlappyManGameTypeItemSkin {}
export class FlappyManGameTypeItem extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { id, isLock, isSelect, isHide } = this.data;
    // The placeholder carries id 1, so a row is found for it too.
    const row = GameModules.Config.FlappyManMountConfig![id]!;
    this.groupTitle.visible = this.spMount.visible = !isHide;
    this.labHide.visible = isHide;
    // The placeholder is locked as well, but shows labHide in place of the unlock condition.
    this.lockGroup.visible = this.labUnlock.visible = isLock && !isHide;
    this.checkBox.visible = !isLock;
    this.checkBox.selected = isSelect;
    this.groupBlackMask.tint = isLock ? GREY : WHITE;
    this.labName.text = text(row.name);
    this.labOprate.text = text(isHide ? SOON : row.controlDec);
    this.labUnlock.text = text(UNLOCK, row.unlock);
    // Ends here for the placeholder, whose spMount is hidden and needs no animation.
    if (isHide) return;
    this.spMount.res = GameModules.Config.AppearanceConfig?.[row.appearance]?.appearance ?? '';
    this.spMount.loopAnim = 'm_stand_1';
  }
}

export interface FlappyManGameEntrance extends FlappyManGameEntranceSkin {}
/** Entrance of the game, where the player selects a mount. */
export class FlappyManGameEntrance extends GameEntrance {
  protected readonly game = MiniGame.FlappyMan;
  protected readonly screen = 'FlappyManMainView';
  protected model = (): FlappyManGameController => FlappyManGameController.ins();
  private selectId = 1;

  protected override initUI(): void {
    const help = (id: number) => () => GameModules.UserTips.showHelpContent(id);
    this._AddClick(this.okBtn, this.onOkBtn);
    this._AddClick(this.rankBtn, () => openWindow('TempleGameRankMainWin', this.game));
    this._AddClick(this.helpBtn, help(RULES));
    this._AddClick(this.btnHelp1, help(CONTROLS));
    this._AddClick(this.btnClearLocalData, this.onClickClearLocalData);
    this._AddItemClick(this.listType, ({ item }: ItemTapEvent) => this.onClickItem(item));
  }

  protected override startWith(): [number, number] {
    return [1, this.selectId];
  }

  protected override start(): void {
    // The first argument would be a saved game; undefined begins a new flight.
    this.model().StartGame(undefined, this.selectId);
  }

  /**
   * The sequence id falls back to 0 when a run is settled. A flight that was merely left can
   * therefore still count as running.
   */
  private get isRunning(): boolean {
    return this.model().GetSequenceId() > 0;
  }

  protected override refresh(): void {
    const record = this.model().GetPlayData();
    const best = record?.maxLevel ?? 0;
    // Must come before the list is built, because isSelect is compared with selectId.
    if (this.isRunning) this.selectId = record?.extra?.mount ?? this.selectId;
    const mounts = records(GameModules.Config.FlappyManMountConfig).map(
      ({ id, unlock }): Choice => ({ id, isLock: best < unlock, isSelect: id === this.selectId, isHide: false }),
    );
    this.listType.updateData([...mounts, { id: 1, isLock: true, isSelect: false, isHide: true }]);
    this.listMask.alpha = this.isRunning ? 0.5 : 0;
    Util.setIncludeInLayoutVisible(this.btnClearLocalData, !!this.model().ReadLocalGameData());
    this.okBtn.label = this.isRunning ? say('继续') : say('起飞');
    this.rankBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.Temple);
  }

  private onClickItem({ id, isLock, isSelect }: Choice): void {
    if (isSelect) return;
    // Checked before the lock, so during a run a locked mount gives this tip too. Otherwise a tap
    // on a locked mount does nothing.
    if (this.isRunning) tip(RUNNING);
    else if (!isLock) {
      this.selectId = id;
      this.refresh();
    }
  }

  private onClickClearLocalData(): void {
    const model = this.model();
    // The button reflects the last refresh, so the save is looked up again here.
    if (!model.ReadLocalGameData()) {
      tip(NO_SAVE);
      return;
    }
    const clear = (): void => {
      // Read when the player's answer calls this, not when the question opens.
      if (this.isRunning) this.forceSettle();
      model.RemoveGameData();
      this.refresh();
    };
    UserWarn.ins().showWarnLabel(text(ASK_CLEAR), { func: clear });
  }
}
