import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type Label, Tween } from '../../engine';
import type { ItemIconData } from '../../ui/items/ItemIcon';
import type { Stack } from '../../ui/rows';
import { playOnce } from '../../ui/spine';
import { percent } from '../../ui/values/percent';
import { openWindow } from '../../ui/windows';
import { AlchemyLvDetailPanel } from './AlchemyLvDetailPanel';
import { type Chance, costOf, MOST_TRIES, type Recipe, triesFor } from './rules';

// Shared components of all alchemy pages.

export interface AlchemyLevelBar extends AlchemyLevelBarSkin {}
/** The player's alchemy level and experience. */
export class AlchemyLevelBar extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lvHelpBtn.addClickEvent(() => openWindow(AlchemyLvDetailPanel));
    this.refresh();
  }

  refresh(): void {
    const { AlchemyModel: model, Config: tables } = GameModules;
    const row = tables.AlchemyRoleConfig?.[model.getLv()];
    if (!row) return;
    this.lvNameLab.text = text(row.name);
    Object.assign(this.lvProgBar, { maximum: row.exp, value: model.getExp() });
  }

  /** Animation after gaining experience. */
  celebrate(): void {
    this.refresh();
    void playOnce(this.progSp);
  }
}

/** Times in ms: when the result is shown while the lid is still open, and for the stamp. */
const [HANDED_OVER, STAMP_COMES, STAMP_STAYS, STAMP_GOES] = [1733, 1200, 700, 333];
const [RESTS, SUCCEEDS, FAILS] = ['a_1', 'a_2', 'a_3'];

export interface Cauldron extends CauldronSkin {}
/** Animated cauldron that shows the result of an attempt. */
export class Cauldron extends Component {
  private done: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.fireSp.setAnimation(0, RESTS, true);
  }

  /** `done` is called when the result comes out, or as soon as the player leaves the page. */
  make(success: boolean, done: () => void): void {
    this.stop();
    this.done = done;
    if (!this.visibleInHierarchy) {
      this.handOver();
      return;
    }
    GameModules.SoundManager?.PlayEffect('effect_alchemy_mp3');
    this.fireSp.play(success ? SUCCEEDS : FAILS, 1).add(RESTS, 0);
    TimerManager.ins().doTimer(HANDED_OVER, 1, this.handOver, this);
    if (!success) this.stamp();
  }

  private handOver(): void {
    const { done } = this;
    this.done = undefined;
    done?.();
  }

  private stamp(): void {
    const { failGroup } = this;
    Object.assign(failGroup, { verticalCenter: -60, alpha: 1 });
    Tween.get(failGroup)
      .wait(STAMP_COMES)
      .set({ visible: true })
      .to({ verticalCenter: -18 }, STAMP_STAYS)
      .to({ verticalCenter: 50, alpha: 0 }, STAMP_GOES)
      .set({ visible: false });
  }

  /** Ends the animation. Call this when the page closes. */
  stop(): void {
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this.failGroup);
    this.failGroup.visible = false;
    this.handOver();
  }
}

const [ENOUGH, SHORT] = [0xffffff, 0xff6666];
/** Above this, the exact number is not shown. */
const MANY = 100_000;

const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

/** Display data of a material: owned and required number. */
function stockOf({ id, count }: Stack): ItemIconData {
  const have = held(id);
  const written = have > MANY ? `${CommonUtils.overLength(MANY)}+` : CommonUtils.overLength(have);
  const labelShow = (_count: number, label: Label): string => {
    label.textColor = have >= count ? ENOUGH : SHORT;
    return `${written}／${CommonUtils.overLength(count)}`;
  };
  return { id, count, labelShow };
}

export interface BrewCosts extends BrewCostsSkin {}
/** Materials for the selected number of attempts. */
export class BrewCosts extends Component {
  private recipe: Recipe | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.numInput.setNumChangeEvent(() => this.showMaterials());
  }

  get tries(): number {
    return this.numInput.nowNum;
  }

  /**
   * Shows the costs of a recipe. For a new recipe, the number is reset to 1; otherwise it is kept if possible. `most` is a limit from other
   * rules.
   */
  show(recipe: Recipe, most = MOST_TRIES, regardless = false): void {
    const initNum = recipe === this.recipe ? this.tries : 1;
    this.recipe = recipe;
    const affordable = regardless ? MOST_TRIES : triesFor(recipe, held);
    const maxNum = Math.max(1, Math.min(MOST_TRIES, most, affordable));
    this.numInput.data = { initNum: Math.min(initNum, maxNum), minNum: 1, maxNum, isHideTenBtn: false };
    this.showMaterials();
  }

  private showMaterials(): void {
    if (this.recipe) this.materialList.updateData(costOf(this.recipe, this.tries).map(stockOf));
  }

  /** Whether the materials are sufficient. If not, offers at least `least` missing ones. */
  check(least = 1): boolean {
    const { ItemModel: items } = GameModules;
    const costs = this.recipe && costOf(this.recipe, this.tries);
    return !!costs?.every(({ id, count }) => items.checkItemEnough(id, count, true, least));
  }
}

export interface ProbabilityData extends Chance {
  pill: number;
}

export interface AlchemyMainProbabilityItem extends AlchemyMainProbabilityItemSkin {}
/** Possible quality with its probability. */
export class AlchemyMainProbabilityItem extends ItemRenderer<ProbabilityData> {
  protected override dataChanged(): void {
    const { pill, base, added } = this.data;
    this.pillIcon.data = { id: pill };
    this.baseLab.text = percent(base, 0, Math.floor);
    this.addLab.text = added ? `+${percent(added, 0, Math.floor)}` : '';
    Util.setIncludeInLayoutVisible(this.addLab, added > 0);
  }
}
