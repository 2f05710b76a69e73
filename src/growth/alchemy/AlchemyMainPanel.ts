/*
 * Lets the player pick an owned formula and brew it. `refresh` redraws the panel from `formulaId`
 * on opening, after a new choice and when the player or the level changes. `brew` checks room and
 * costs and sends the request through `AlchemyModel`; the answer reaches `brewed`, which runs the
 * cauldron and then shows the rewards or a tip. `isBusy` spans the time from the request to the
 * end of the animation and blocks both a second brew and a change of formula.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../engine';
import { openWindow } from '../../ui/windows';
import { AlchemyGetRewardView } from './AlchemyGetRewardView';
import type { Tries } from './AlchemyModel';
import { inOrder, isOwned } from './formulaList';
import { roomFor } from './pills';
import { type FormulaRow, formulas, outcomesOf, pillsOf, qualityChances, successRate } from './rules';

const TITLE = 30032400; // 炼丹
const CHOOSE = 30032402; // 请选择丹方
const RATE = 30032423; // 成功率 {0}%
const ALL_FAILED = 30032426; // 这一炉没能成丹，丹道经验有所增长
const ENOUGH_PILLS = 30032435; // 这种丹药已足够服用

export interface AlchemyMainPanel extends AlchemyMainPanelSkin {}
/** Small alchemy window with an owned formula. */
export class AlchemyMainPanel extends BaseEuiView {
  /**
   * Only an explicit `false` turns the tip off; other values, even null, leave it on.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Alchemy, showTip !== false);
  }

  /**
   * -1 means no choice: `refresh` then finds no formula and shows the prompt to choose one.
   */
  private formulaId = -1;
  /** A request is pending or its animation is running. */
  private isBusy = false;

  protected override initUI(): void {
    this.popAniTarget = this.dialog;
    this._AddItemClick(this.formulaList, ({ item }: ItemTapEvent) =>
      this.setSelectFormula((item as Choice).formula.id),
    );
    this._AddClick(this.noneTipGr, this.chooseFirst);
    this._AddClick(this.alchemyBtn, this.brew);
  }

  protected override OnOpen(formulaId = -1): void {
    this.dialog.Title = text(TITLE);
    this.formulaId = formulaId;
    // `OnClose` stops the cauldron but leaves the lock alone, so one left from an earlier opening
    // is cleared here.
    this.setBusy(false);
    this.refresh();
    this.observe(MessageDef.Alchemy_Level_Update, this.refresh);
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override OnClose(): void {
    this.cauldron.stop();
  }

  setSelectFormula(formulaId: number): void {
    if (this.isBusy || formulaId === this.formulaId) return;
    this.formulaId = formulaId;
    this.refresh();
  }

  private get owned(): FormulaRow[] {
    return inOrder(formulas(GameModules.Config).filter(isOwned));
  }

  /** Without any formula, offers the shop. */
  private chooseFirst(): void {
    const [first] = this.owned;
    if (first) {
      this.setSelectFormula(first.id);
      return;
    }
    this.CloseSelf();
    openWindow('AlchemyMainWin');
  }

  private refresh(): void {
    const { owned } = this;
    // Searching only the owned formulas means that an id the player does not own counts as no
    // choice. The object comes from the same array, so the identity test for `isChosen` works.
    const formula = owned.find(({ id }) => id === this.formulaId);
    this.levelBar.refresh();
    this.formulaList.updateData(owned.map((each): Choice => ({ formula: each, isChosen: each === formula })));
    this.remedyNameLab.text = formula
      ? `${ResDataPath.GetItemNameById(formula.id)} · ${this.rateOf(formula)}`
      : text(CHOOSE);
    this.selectTipLab.text = owned.length ? say('点击选择丹方') : say('尚无丹方，点击前往购买');
    Util.setIncludeInLayoutVisible(this.noneTipGr, !formula);
    Util.setIncludeInLayoutVisible(this.alchemyGr, !!formula);
    if (!formula) return;
    // Joins pills to chances by quality: outcomes of quality 2 with pill 11 and quality 3 with
    // pill 12 become `{2: 11, 3: 12}`, so the chance for quality 3 gets pill 12.
    const pills = Object.fromEntries(outcomesOf(formula).map(([quality, { id }]) => [quality, id]));
    const chances = qualityChances(GameModules.Config, GameModules.AlchemyModel.getLv(), formula);
    this.probabilityList.updateData(chances.map((chance) => ({ ...chance, pill: pills[chance.quality] })));
    this.costs.show(formula, roomFor(formula));
  }

  private rateOf(formula: FormulaRow): string {
    // Dividing by 100 gives percent, rounded down: 8550 shows as 85.
    return text(RATE, Math.floor(successRate(GameModules.Config, GameModules.AlchemyModel.getLv(), formula) / 100));
  }

  private setBusy(isBusy: boolean): void {
    this.isBusy = isBusy;
    this.alchemyBtn.enabled = !isBusy;
  }

  private brew(): void {
    const formula = this.owned.find(({ id }) => id === this.formulaId);
    if (!formula || this.isBusy) return;
    // Room comes before the costs, so a player who can take no more of these pills gets that
    // message first.
    if (roomFor(formula) === 0) {
      tip(ENOUGH_PILLS);
      return;
    }
    if (!this.costs.check()) return;
    const { AlchemyModel: model } = GameModules;
    const done = (tries: Tries): void => this.brewed(tries);
    // The lock is set after `sendGenerate` returns, so both callbacks have to arrive later than
    // this call. On failure the second callback unlocks the button; on success the lock stays
    // until the animation in `brewed` ends.
    this.setBusy(model.sendGenerate(formula.id, this.costs.tries, done, () => this.setBusy(false)));
  }

  private brewed({ count, failed, rewardInfo }: Tries): void {
    const { levelBar } = this;
    // One success is enough for the good ending: 3 attempts with 1 failure show 2 successes and 1
    // failure, while 3 failures lead to the tip.
    this.cauldron.make(count > failed, () => {
      this.setBusy(false);
      if (count > failed) {
        // Handed over as `done`, so the bar celebrates once the reward window has closed. If all
        // attempts failed there is no such window, and it celebrates at once.
        const done = (): void => levelBar.celebrate();
        AlchemyGetRewardView.show(rewardInfo, { success: count - failed, fail: failed, bar: levelBar, done });
        return;
      }
      levelBar.celebrate();
      tip(ALL_FAILED);
    });
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.noneTipGr, 2: this.alchemyBtn };
  }
}

interface Choice {
  formula: FormulaRow;
  isChosen: boolean;
}

export interface AlchemyMainFormulaItem extends AlchemyMainFormulaItemSkin {}
export class AlchemyMainFormulaItem extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { formula, isChosen } = this.data;
    this.currentState = isChosen ? 'chosen' : 'normal';
    // The first pill of the formula serves as its picture.
    this.icon.source = ResDataPath.GetImgByID(pillsOf(formula)[0]);
  }
}
