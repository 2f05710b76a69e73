import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Deed, MULTIPLYING, multipliersOf } from '../../ui/values/multipliers';
import type { FloorRow } from './floors';

const SYSTEM = System.BoxTower;
const TITLE = 30031601; // 妖王试炼
/** Number of floors that stay visible above the one that can be swept. Up to this floor the list is not scrolled. */
const BOXTOWER_MIN_NUMBER = 2;

/** A floor, and how far the player is. */
export interface Floor {
  stageData: FloorRow;
  /** Highest completed floor, and number of sweeps today. */
  nowStage: number;
  cleanOutTime: number;
  backOldMutl: number;
  rewardFindBackMutl: number;
}

export interface BoxTowerView extends BoxTowerViewSkin {}
/** Tower with a boss for each stage of the character. The highest completed floor can be swept. */
export class BoxTowerView extends BaseEuiView {
  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.btnPreset.setSystem(SYSTEM);
    if (!this.btnPreset.visible) this.scroller.top = 0;
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
    const { DEMON_BOSS_UPDATE, STAGE_UPDATE, ACTIVITY_INFO_UPDATE_TYPE: ACTIVITY } = MessageDef;
    for (const event of [DEMON_BOSS_UPDATE, STAGE_UPDATE, ...MULTIPLYING.map((type) => `${ACTIVITY}${type}`)])
      this.observe(event, this.refresh);
    this.refresh();
  }

  /** A privilege card adds sweeps. */
  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    const { stage: nowStage, cleanOutTime } = GameModules.RaidInfoModel.getDemonBossInfo();
    const { DemonBossConfig, DemonBossBaseConfig } = GameModules.Config;
    const [least, ahead] = DemonBossBaseConfig?.show ?? [0, 0];
    const { back: backOldMutl, found: rewardFindBackMutl } = multipliersOf(Deed.BoxTower);
    const floors: Floor[] = records(DemonBossConfig)
      .filter(({ roleStageId }) => roleStageId <= Math.max(nowStage + ahead, least))
      .map((stageData) => ({ stageData, nowStage, cleanOutTime, backOldMutl, rewardFindBackMutl }));
    this.list.updateData(floors);
    this.validateNow();
    if (nowStage > BOXTOWER_MIN_NUMBER)
      this.scrollOnce(this.list, nowStage, () =>
        UIUtils.ScrollToIndex(this.list, nowStage - BOXTOWER_MIN_NUMBER, this.scroller.height),
      );
  }
}
