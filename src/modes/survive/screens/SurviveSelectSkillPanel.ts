import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame, ItemRenderer, type ItemTapEvent, parseMarkup } from '../../../engine';
import { SurviveBattleManager } from '../SurviveBattleManager';

const [LEVEL, CHOOSE] = [30020021, 30100011]; // {0}级 / 请选择一项技能
/** Time in ms after an offer in which taps do nothing, because they were meant for the game or for the previous offer. */
const UNREAD = 300;

export interface SurviveSkillCommonIcon extends SurviveSkillCommonIconSkin {}
/** The icon of a skill; its data is the skill's id. */
export class SurviveSkillCommonIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.iconImg.source = GameModules.Config.SurviveSkillConfig?.[this.data]?.icon ?? null;
  }
}

export interface SuviveSelectSkillCell extends SuviveSelectSkillCellSkin {}
/** An offered skill, with its effects or the changes of its next level. `lv` is 0 for a new skill. */
export class SuviveSelectSkillCell extends ItemRenderer<{ id: number; lv: number }> {
  protected override dataChanged(): void {
    const { id, lv } = this.data;
    const { SurviveModel: model } = GameModules;
    const { name, skillKind, castType, upLvAttribute } = GameModules.Config.SurviveSkillConfig![id]!;
    this.levelLab.text = text(LEVEL, lv + 1);
    this.icon.data = id;
    this.typeImg.source = `survive_kind_${skillKind}_png`;
    this.nameLab.text = text(name);
    this.descLab.textFlow = parseMarkup(lv ? model.getSkillLvUpDesc(id, lv) : model.getSkillDesc(id));
    const step = castType === 1 ? lv - 1 : lv;
    const isLast = upLvAttribute.length > 1 && step >= upLvAttribute.length - 1;
    this.bg.source = !lv ? 'gc_bm_jndi1' : isLast ? 'gc_bm_jndi3' : 'gc_bm_jndi2';
  }
}

export interface SurviveSelectSkillPanel extends SurviveSelectSkillPanelSkin {}
/** The player chooses a skill after a level-up. The battle is paused. */
export class SurviveSelectSkillPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  private readonly manager = SurviveBattleManager.ins();
  private _skillList: readonly number[] = [];
  private isClosePauseGame = true;
  private offeredAt = 0;

  protected override initUI(): void {
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      if (frame.now() - this.offeredAt >= UNREAD) this.choose(item.id);
    });
    this._AddClick(this.colorCanvas, () => tip(CHOOSE));
  }

  protected override OnOpen(ids: readonly number[] = []): void {
    const { manager } = this;
    this.observe(MessageDef.SURVIVE_BATTLE_SKILL_CHANGE, () => this.offer(manager.getRandomSkillList()));
    manager.isPauseGame = true;
    this.isClosePauseGame = true;
    this.offer(ids);
    if (!ids.length) TimerManager.ins().doNext(this.CloseSelf, this);
    else if (manager.isFeedGame && manager.isFeedFirstJoin && manager.getPlayerLev() <= 1)
      TimerManager.ins().doNext(this.chooseForFeed, this);
  }

  /** Called if the choice has led to another level-up. */
  protected override OnResume(ids: readonly number[] = []): void {
    this.offer(ids);
  }

  private offer(ids: readonly number[]): void {
    const skills = this.manager.entityLayer.getPlayer()?.activeSkills;
    this._skillList = ids;
    this.offeredAt = frame.now();
    this.list.updateData(ids.map((id) => ({ id, lv: skills?.get(id)?.lv ?? 0 })));
  }

  get offered(): readonly number[] {
    return this._skillList;
  }

  choose(id: number): void {
    const player = this.manager.entityLayer.getPlayer();
    if (!player || !this._skillList.includes(id)) return;
    player.addSkill(id);
    if (!player.tryLevelUp()) this.CloseSelf();
  }

  /** In a host's feed, the first skill is chosen automatically. */
  private chooseForFeed(): void {
    this.manager.entityLayer.getPlayer()?.addSkill(this._skillList[1] ?? this._skillList[0]);
    this.isClosePauseGame = false;
    this.CloseSelf();
  }

  protected override OnClose(): void {
    if (this.isClosePauseGame) this.manager.isPauseGame = false;
  }
}
