/*
 * Lets the player inspect the boss of the current floor and attack it once or repeatedly. The
 * caller passes the map, the handle of the boss and an optional callback, which are kept until the
 * window closes. Everything drawn is read afresh from the model and the config, and drawn again
 * when news of the boss arrives. Both ways to attack close the window before they start the fight.
 */
import { FightType } from '../../../battle/fight/fightKinds';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { featureOf, rewardsOn, skillsOf } from './describe';

const GONE = 30036870; // 妖王已经离开
const AUTO = 30036960; // 将连续讨伐妖王，直到它倒下或你被击败。开始吗？
const ABOUT_JOINING = 30036857; // 讨伐一次即可得，每日次数有限
const ABOUT_KILLING = 30036856; // 给妖王最后一击的修士可得，每日次数有限

export interface DungeonBossChallengeView extends DungeonBossChallengeViewSkin {}
/** Window for challenging the boss. */
export class DungeonBossChallengeView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Kept from `OnOpen`, because the button handlers and `OnClose` get no arguments of their own.
   */
  private target: { mapId: number; handle: string; closed?: () => void } = { mapId: 0, handle: '' };

  protected override initUI(): void {
    this._AddClick(this.btnChallenge, this.challenge);
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.groupClose, this.CloseSelf);
    this._AddClick(this.btnAutoChallenge, this.autoChallenge);
    for (const [button, words] of [
      [this.btnJoinTips, ABOUT_JOINING],
      [this.btnKillTips, ABOUT_KILLING],
    ] as const)
      this._AddClick(button, () => CommonDescPop.show({ descText: text(words), bindNode: button, maxWidth: 470 }));
  }

  protected override OnOpen(mapId: number, handle: string, closed?: () => void): void {
    this.target = { mapId, handle, closed };
    this.observe(MessageDef.DUNGEON_LEADER_BOSS_INFO, this.draw);
    // Paired with the `false` sent in `OnClose`. Listeners treat the two as the start and end of
    // this window, so neither may be dropped.
    dispatch(MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH, true);
    // Drawn without animation, since the ranking takes over the fold state shared by all its
    // copies.
    this.rankPanel.refresh(false);
    this.btnBuff.refresh();
    this.draw();
  }

  private draw(): void {
    const { DungeonRaidModel: model, Config, UnlockSystem } = GameModules;
    const floor = model.getCurFloor();
    const id = model.getCurFloorInfo()?.bossInfo?.id ?? 0;
    const { join, kill, trophies } = rewardsOn(floor);
    this.labDescTitle.text = featureOf(floor, id);
    this.labDesc.text = skillsOf(id);
    // The group gives up its space in the layout only if both the feature and the skills are
    // empty.
    Util.setIncludeInLayoutVisible(this.groupSkill, !!this.labDescTitle.text || !!this.labDesc.text);
    this.labJoinDesc.text = join.words;
    this.labKillDesc.text = kill.words;
    this.listJoinReward.updateData(join.rewards);
    this.listKillReward.updateData(kill.rewards);
    this.listDamageReward.updateData(trophies);
    // The button for repeated attacks takes no space until the conditions in the config are met.
    const canRepeat = UnlockSystem.checkConditions(Config.DungeonBaseConfig?.autoAttackBoss as never);
    Util.setIncludeInLayoutVisible(this.btnAutoChallenge, canRepeat);
  }

  private challenge(): void {
    const { DungeonRaidModel: model } = GameModules;
    const { mapId, handle } = this.target;
    this.CloseSelf();
    // The health is read at the tap, because the boss may have died while the window was open.
    // Missing boss data counts as 0 health and gives the same tip, and no request is sent.
    if ((model.getCurFloorInfo()?.bossInfo?.hp ?? 0) <= 0) tip(GONE);
    else model.sendStartFight(FightType.DungeonBoss, mapId, handle);
  }

  private autoChallenge(): void {
    // Nothing changes until the player agrees: the window stays open and the automatic mode stays
    // as it was.
    askInTurn([{ text: text(AUTO) }], () => {
      this.CloseSelf();
      GameModules.DungeonRaidModel.SetAutoChallengeBoss(true);
      GameModules.DungeonRaidModel.OnAutoChallengeBoss();
    });
  }

  protected override OnClose(): void {
    // Runs however the window was closed, including by an attack.
    this.target.closed?.();
    dispatch(MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH, false);
  }
}
