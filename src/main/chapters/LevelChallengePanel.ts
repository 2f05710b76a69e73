/*
 * Shows the stage to fight next, with its boss and reward, and starts that fight. refresh picks
 * the stage, sets the labels and the background, and hands the monster's id to showBoss, which
 * draws the figure and keeps the attributes for the info button. It runs on opening and again on
 * either observed message, so an open panel follows the player's progress.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import { scaleOf } from '../../battle/entity/figures';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { LEVEL, nextLevel, rewardWaits } from './chapters';

const ADVENTURE = 301;
const ALL_PASSED = 30020176; // 已全部通关
const CHALLENGE = 30030402; // 挑战
/** Backgrounds of the chapters, in rotation. */
const LANDS = ['arena', 'dungeon', 'temple', 'valhalla', 'island'];

export interface LevelChallengePanel extends LevelChallengePanelSkin {}
/** The boss of the next stage. */
export class LevelChallengePanel extends BaseEuiView {
  static override WAITS_FOR_PICTURES = true;

  static checkShowRedPoint = rewardWaits;

  /**
   * Attributes of the monster on display. They stay undefined when its row or its attributes are
   * missing, and a tap on infoBtn then opens nothing.
   */
  private _nowMonsterAttr: Record<string, number> | undefined;

  protected override initUI(): void {
    // The pop-ups close in the callback, not on the tap, so the panel stays visible while the
    // request is under way.
    this._AddClick(this.challengeBtn, () =>
      GameModules.RaidInfoModel.sendChapterBattle(() => GameModules.ViewManager.closeAllPopUp()),
    );
    this._AddClick(this.rewardBtn, () => openWindow('LevelChapterReward'));
    this._AddClick(this.infoBtn, () => this._nowMonsterAttr && openWindow('ShowTotalAttrView', this._nowMonsterAttr));
  }

  protected override OnOpen(): void {
    this.btnPreset.setSystem(ADVENTURE);
    for (const event of [MessageDef.CHAPTER_INFO_UPDATE, MessageDef.ON_LOGIN_INFO_UPDATE])
      this.observe(event, this.refresh);
    this.refresh();
  }

  /** After the last stage, keep showing it. */
  private refresh(): void {
    const levels = GameModules.Config.LevelConfig ?? {};
    const next = levels[nextLevel()];
    // Integer keys are listed in ascending order, so at(-1) is the stage with the highest id. With
    // 30 stages and 31 as the next one, stage 30 is shown and its button disabled.
    const level = next ?? Object.values(levels).at(-1);
    if (!level) return;
    this.challengeBtn.label = text(next ? CHALLENGE : ALL_PASSED);
    this.challengeBtn.enabled = !!next;
    this.titleLabel.text = text(LEVEL) + level.name;
    this.list.updateData(level.reward);
    const chapter = records(GameModules.Config.ChapterConfig).findIndex(({ levelList }) =>
      levelList.includes(level.id),
    );
    // Chapter index 6 gives 6 % 5 = 1, the dungeon. A stage in no chapter has index -1, which
    // becomes 0, the arena.
    this.landImage.source = `poster_${LANDS[Math.max(0, chapter) % LANDS.length]}_png`;
    this.showBoss(level.monsterId);
    UIUtils.ShowRedPoint(this.rewardBtn, rewardWaits());
  }

  private showBoss(id: number): void {
    const monster = GameModules.Config.MonsterConfig?.[id];
    this._nowMonsterAttr = monster?.monsterAttrs;
    this.nameLabel.text = monster ? text(monster.monsterName) : '';
    this.powerCell.setValue(GameUtil.calPowerByAttr(monster?.monsterAttrs ?? {}));
    // Removes the previous figure first, since each refresh adds a new one.
    this.boss.removeChildren();
    const figure =
      monster && registry.get('SpineHelper')?.createAsyncSpine(ResDataPath.GetSpineShow(monster.monsterShow));
    if (!figure) return;
    figure.scaleY = scaleOf(EntityType.Monster, id);
    // The negative horizontal scale mirrors the figure and keeps its size.
    figure.scaleX = -figure.scaleY;
    this.boss.addChild(figure);
    figure.setAnimation(0, 'm_stand_1', true);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.challengeBtn };
  }
}
