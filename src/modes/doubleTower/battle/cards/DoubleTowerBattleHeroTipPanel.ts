/*
 * Fills a window with one hero's skills, values, sale price and card, either for a hero in the
 * battle or for a card. OnOpen stores the hero and the camp first, because the show methods and
 * the sale read them from the fields. The battle comes from the current battle layer each time it
 * is needed, so the window also opens without one and then shows zeros for a hero who is not a
 * card.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { say } from '../../../../core/text/say';
import { text } from '../../../../core/text/words';
import { BaseEuiView } from '../../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../../engine';
import { AppInfo } from '../../../../launcher/app/AppInfo';
import { Attr, type Camp, DoubleTowerConst, FRAMES, RANKED_BATTLE } from '../../constants';
import { heroValue } from '../../heroes';
import type { DoubleTowerHeroRow } from '../../tables';
import { DoubleTowerBattleLayer } from '../layer/DoubleTowerBattleLayer';
import type { Battle } from '../step';

const SKILL = 30036319; // 技能
const TALENT = 30036320; // 天赋
const STAR_TALENT = 30036321; // 觉醒天赋
const DAMAGE = 30036324; // 攻击方式：
const SPEED = 30036325; // 攻击间隔：
const SECONDS = 30036340; // 秒
const [HEALTH, ATTACK] = [10051, 10052];
/**
 * Opacity of the star talent once it is reached, and before.
 */
const [CLEAR, FAINT] = [1, 0.3];

/**
 * Both are text ids, resolved only when the cell is drawn.
 */
interface SkillWords {
  title: number;
  intro: number;
}

export interface DoubleTowerHeroSkillCell extends DoubleTowerHeroSkillCellSkin {}
export class DoubleTowerHeroSkillCell extends ItemRenderer<SkillWords> {
  protected override dataChanged(): void {
    this.titleLab.text = text(this.data.title);
    // The description may contain markup, so it is parsed into styled parts and not set as plain
    // text.
    this.introLab.textFlow = parseMarkup(text(this.data.intro));
  }
}

export interface DoubleTowerTipRow extends DoubleTowerTipRowSkin {}
export class DoubleTowerTipRow extends ItemRenderer<{ name: string; value: string }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.valueLab.text = this.data.value;
  }
}

/** Attack, HP and frames between two attacks: those of the hero on the chariot, or those of his card. */
function valuesOf(battle: Battle | undefined, row: DoubleTowerHeroRow, camp: Camp, isCard: boolean) {
  // A card has no figure in the battle, so its values are computed from the player's level of the
  // hero and his formation bonuses. The level is rounded down and kept at 0 or more.
  if (isCard) {
    const { DoubleTowerModel: model, Config } = GameModules;
    const level = Math.max(Math.floor(model.GetHeroLevel(row.id)), 0);
    const value = (attribute: Attr): number =>
      heroValue(Config, attribute, row.id, level, 1, model.playerFormationAddAttrs);
    return { attack: value(Attr.Attack), hp: value(Attr.MaxHp), speed: row.attackSpeed };
  }
  const hero = battle?.entities.GetHeroEntityByHeroId(row.id, camp);
  // A hero who is dead or not on the chariot gives 0 for each value, and the window then shows an
  // interval of 0.00.
  const value = (attribute: Attr): number => (hero && !hero.IsDie ? hero.GetFinalAttr(attribute) : 0);
  return { attack: value(Attr.Attack), hp: value(Attr.MaxHp), speed: value(Attr.AttackInterval) };
}

export interface DoubleTowerBattleHeroTipPanel extends DoubleTowerBattleHeroTipPanelSkin {}
/** Details of a hero on a chariot: skills, strength, and the coins for selling him. */
export class DoubleTowerBattleHeroTipPanel extends BaseEuiView {
  private hero = 0;
  private camp: Camp = 1;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.shadeRect, this.CloseSelf);
    this._AddClick(this.sellBtn, this.sell);
  }

  protected override OnOpen(hero = 1001, star = 1, camp = 1, isCard = false): void {
    this.hero = hero;
    // Everything except 2 counts as the player's own side.
    this.camp = camp === 2 ? 2 : 1;
    const row = GameModules.Config.DoubleTowerHeroConfig?.[hero];
    // For an unknown hero nothing below is filled in.
    if (!row) return;
    this.showSkills(row, star);
    this.showAttributes(row, isCard);
    this.showSale(row, star);
    this.showCard(star);
    this.showDebug(row);
  }

  /**
   * Undefined while no battle layer exists.
   */
  private get battle(): Battle | undefined {
    return DoubleTowerBattleLayer.Instance?.battle;
  }

  private sell(): void {
    // Only the hero id is passed on. The button belongs to a group that showSale hides for the
    // opponent's heroes.
    DoubleTowerBattleLayer.Instance?.sellHeroInBattle(this.hero);
    this.CloseSelf();
  }

  private showSkills(row: DoubleTowerHeroRow, star: number): void {
    this.activeSkill.data = { title: SKILL, intro: row.skillDesc };
    this.passiveSkill.data = { title: TALENT, intro: row.passiveDesc };
    this.starSkill.data = { title: STAR_TALENT, intro: row.passiveDesc2 };
    // With a maximum of 4 stars, a hero with 3 shows this talent faintly and one with 4 shows it
    // clearly.
    this.starSkill.alpha = star >= row.maxStar ? CLEAR : FAINT;
  }

  private showAttributes(row: DoubleTowerHeroRow, isCard: boolean): void {
    const { attack, hp, speed } = valuesOf(this.battle, row, this.camp, isCard);
    this.attrList.updateData([
      { name: text(DAMAGE), value: text(DoubleTowerConst.AttackTypeDesc[row.damageType] ?? 0) },
      { name: text(SPEED), value: (speed / FRAMES).toFixed(2) + text(SECONDS) },
      { name: `${text(ATTACK)}:`, value: `${Math.floor(attack)}` },
      { name: `${text(HEALTH)}:`, value: `${Math.floor(hp)}` },
    ]);
  }

  private showSale(row: DoubleTowerHeroRow, star: number): void {
    const extra = this.battle?.rewards.purses[this.camp].CardSellExtraCoins ?? 0;
    this.sellGroup.visible = this.sellGroup.includeInLayout = this.camp === 1;
    // Prices are stored from star 1 at index 0. With prices 10, 25 and 60, a hero with 2 stars and
    // 5 extra coins shows +30. A star without a price counts as 0, so only the extra coins remain.
    this.incomeLab.text = `+${(row.starSellPrice[star - 1] ?? 0) + extra}`;
  }

  private showCard(star: number): void {
    const { DoubleTowerModel: model } = GameModules;
    // The opponent's real hero level is used in ranked battles only; elsewhere his heroes count as
    // level 1.
    const enemyLevel = model.battleType === RANKED_BATTLE ? model.getEnemyHeroLv(this.hero) : 1;
    this.cardCell.data = {
      heroInfo: { id: this.hero, level: this.camp === 1 ? model.GetHeroLevel(this.hero) : enemyLevel },
    };
    this.starImg.source = DoubleTowerConst.DTHeroStarIcon[star] ?? '';
  }

  private showDebug(row: DoubleTowerHeroRow): void {
    const isShown = AppInfo.LOCAL_DEBUG;
    this.debugGroup.visible = this.debugGroup.includeInLayout = isShown;
    // Without the debug flag the labels are not filled, and the hidden group takes no space.
    if (!isShown) return;
    this.heroIdLab.text = say('英雄Id：') + row.id;
    this.skillIdLab.text = say('主动技能id：') + row.skill;
    this.targetIdLab.text =
      say('主动技能目标id：') + (GameModules.Config.DoubleTowerSkillConfig?.[row.skill]?.target ?? '');
  }
}
