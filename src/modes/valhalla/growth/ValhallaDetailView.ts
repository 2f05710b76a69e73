/*
 * Shows heroes with their tower defence values, in two windows. The first extends the card
 * details: it accepts either a card or a kind of hero, lets the parent do the drawing and then
 * adjusts the buttons, adding one that sends the hero into or out of the line-up. The second
 * describes another player's hero from the id, level and formation passed to it.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { type Detail, DetailPanel } from '../../../ui/details';
import { levelText } from '../heroes/cells';
import { type Hero, NOBODY, rowOf } from '../heroes/rules';
import { type Formation, fighterOf, fighterValue, HeroFighterBox } from './HeroFighterBox';
import { ValhallaDetailViewNew } from './ValhallaDetailViewNew';

const DETAIL = 30036014; // 英灵详情
const NO_PLACE = 30036023; // 没有空着的阵位了
const FIGURE = 0.6;
/** Id of the occupation bonus that adds levels. */
const LEVELS = 2;

const model = () => GameModules.ValhallaModel;

/** Hero details in the tower defence mode, with a button for the line-up. Also for heroes that the player does not own. */
export class ValhallaDetailView extends ValhallaDetailViewNew {
  private heroId = 0;

  protected override initUI(): void {
    super.initUI();
    this.equipBtn.visible = true;
    this._AddClick(this.equipBtn, this.lineUp);
  }

  /** A card, or with `isShowCard` false a kind of hero. */
  protected override OnOpen(first: number, isShowCard = true, listType = NOBODY): void {
    // Must be set before super.OnOpen, which reads `hero` through readList and closes the window
    // if it is null.
    this.heroId = isShowCard ? 0 : first;
    if (!isShowCard) GameModules.DoubleTowerModel?.resetHeroRedTipById(first);
    super.OnOpen(isShowCard ? first : model().getMaxLvCardUIdByHeroId(first), isShowCard, listType);
  }

  /**
   * A kind without an owned card gets a substitute with uid 0, level 0 and 1 star, so the tower
   * defence side can still be drawn. For cards a missing record stays null, which closes the
   * window.
   */
  protected override get hero(): Hero | null {
    const unknown = { uid: 0, id: this.heroId, level: 0, star: 1, lock: false, attrUpgrades: null };
    return model().GetValhallaData(this.uid) ?? (this.heroId && !this.isShowCard ? unknown : null);
  }

  protected override refresh(moves: boolean): void {
    super.refresh(moves);
    // Has to follow super.refresh, which sets the visibility of these same buttons from the hero's
    // state.
    this.resetBtn.visible = this.promoteBtn.visible = false;
    this.maxStarGroup.visible = !this.starUpBtn.visible;
    // Promotions are possible only in the other window.
    if (this.maxStarGroup.visible) this.limitLab.text = '';
    this.equipBtn.visible = this.isShowCard;
    this.equipBtn.label = model().GetHeroToSlotIdx(this.uid) === NOBODY ? say('上阵') : say('休息');
  }

  private lineUp(): void {
    // A hero who already stands is taken out first, so a full line-up blocks just the adding of
    // another.
    const [free] = model().GetEmptyLostIds();
    if (model().GetHeroToSlotIdx(this.uid) !== NOBODY) model().sendHeroEquip(this.uid, NOBODY);
    else if (free === undefined) tip(NO_PLACE);
    else model().sendHeroEquip(this.uid, free);
  }
}

/** Tower defence properties of another player's hero. */
export class ValhallaOtherPlayerDetailView extends DetailPanel<[id: number, level: number, formation?: Formation]> {
  private readonly fighter = new HeroFighterBox();

  protected override describe(id: number, level: number, formation: Formation = {}): Detail | undefined {
    const [row, fighter] = [rowOf(GameModules.Config, id), fighterOf(id)];
    if (!row || !fighter) return undefined;
    const bonuses: { type: number; args: number[] }[] = GameModules.DoubleTowerModel.CalcFormationAddAttr(formation);
    // Sums the bonuses for this occupation. With level 10 and matching bonuses of 1.5 and 1,
    // `more` is 2.5, the values are computed for level 12, and the note still shows +2.5.
    const more = bonuses
      .filter(({ type, args }) => type === LEVELS && args[0] === fighter.occupation)
      .reduce((sum, { args }) => sum + args[1], 0);
    const raised = Math.floor(level + more);
    this.fighter.show(id, (attribute) => fighterValue(attribute, id, raised, formation));
    return {
      ...{ title: text(DETAIL), figure: row.appearId, scale: FIGURE, name: text(row.name), quality: row.quality },
      note: levelText(level) + (more ? `（+${more}）` : ''),
      part: this.fighter,
    };
  }
}
