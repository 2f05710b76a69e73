/*
 * Compares the stars of two outfits and lists what each star level brings. Opening stores the
 * pair, and `refresh` then reads the stars, updates both figures and rebuilds the rows with
 * `starLevels`. It runs again when the worn or owned outfits change. The upgrade button picks an
 * outfit with `suitToRaise`, opens the suit window for it and closes this one.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { SkillDetailType } from '../../ui/skills/kinds';
import { RoleShowSpine } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { lookIn } from './lookIn';

const HELP = 122;
const FIRST_STAR = 30034113; // {0} · 初始
const [TIED, LOOSE] = ['tcly_tcfl_bm_fuhao1', 'tcly_tcfl_bm_fuhao2'];
const [SHADOW, PLAIN, FADED] = [0x2f2a3a, 0xffffff, 0xb9b3a8];
/**
 * Differs from 0, which is an owned outfit without stars.
 */
const NOT_OWNED = -1;

interface StarLevel {
  fashionId0: number;
  fashionId1: number;
  star: number;
  isActive: boolean;
  isCurrent: boolean;
}

const nameOf = (suit: number): string => text(GameModules.Config.FashionDressConfig?.[suit]?.name ?? 0);
const levelsOf = (suit: number) => GameModules.Config.FashionDressLevelConfig?.[suit];

/** Index of the owned outfit with fewer stars, which should be upgraded first. */
export const suitToRaise = ([first, second]: readonly number[]): 0 | 1 =>
  first === NOT_OWNED || (second < first && second !== NOT_OWNED) ? 1 : 0;

/** A row for each star level. Both suits must have reached it. */
export const starLevels = (suits: readonly number[], stars: readonly number[], count: number): StarLevel[] => {
  // The weaker outfit decides: stars 2 and 0 give 0, so only the first row is active. If one
  // outfit is not owned the result is -1, and no row is active or current.
  const reached = Math.min(...stars);
  // Rows run from star 0 to `count` - 1, so the index is the star itself.
  return Array.from({ length: count }, (_, star) => ({
    fashionId0: suits[0],
    fashionId1: suits[1],
    star,
    isActive: star <= reached,
    isCurrent: star === reached,
  }));
};

export interface FashionDrawSkillUpDetailItem extends FashionDrawSkillUpDetailItemSkin {}
/** Skills of both outfits at a star level. */
export class FashionDrawSkillUpDetailItem extends ItemRenderer<StarLevel> {
  protected override dataChanged(): void {
    const { fashionId0, fashionId1, star, isActive, isCurrent } = this.data;
    this.currentImg.visible = isCurrent;
    this.infoGroup.alpha = isActive ? 1 : 0.55;
    this.cellImg.tint = isActive ? PLAIN : FADED;
    // Pairs each outfit with its own set of controls, so that one loop fills both halves of the
    // row.
    const parts = [
      { suit: fashionId0, name: this.nameLab0, skill: this.skillItem0, stars: this.stars0, desc: this.descLab0 },
      { suit: fashionId1, name: this.nameLab1, skill: this.skillItem1, stars: this.stars1, desc: this.descLab1 },
    ];
    for (const { suit, name, skill, stars, desc } of parts) {
      name.text = star ? nameOf(suit) : text(FIRST_STAR, nameOf(suit));
      // The icon comes from the level without stars in every row; only the description below
      // follows the star.
      skill.data = { id: levelsOf(suit)?.[0]?.skillId ?? 0, skillType: SkillDetailType.Skill, blockClick: true };
      stars.star = star;
      desc.textFlow = TextFlowUtils.generateTextFlow(text(levelsOf(suit)?.[star]?.desc ?? 0));
    }
  }
}

export interface FashionDrawSkillUpDetail extends FashionDrawSkillUpDetailSkin {}
/** Star levels of two outfits, and the effects of the next ones. */
export class FashionDrawSkillUpDetail extends BaseEuiView {
  private suits: [number, number] = [0, 0];
  /**
   * False hides the upgrade group, for callers that should not lead the player on to the suit
   * window.
   */
  private leadsOn = true;
  private readonly figures: RoleShowSpine[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.upBtn, this.raise);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
  }

  protected override OnOpen(first: number, second: number, leadsOn = true): void {
    this.suits = [first, second];
    this.leadsOn = leadsOn;
    this.observe(MessageDef.EQUIP_FASHION_CHANGE, this.refresh);
    this.refresh();
  }

  protected override OnClose(): void {
    // `splice(0)` empties the array and returns its content, so the next opening creates new
    // figures instead of using disposed ones.
    for (const figure of this.figures.splice(0)) {
      figure.Dispose();
      figure.removeFromParent();
    }
  }

  /**
   * Read anew on each access, in the order of `suits`, with -1 for an outfit that is not owned.
   */
  private get stars(): number[] {
    return this.suits.map((suit) => GameModules.FashionModel.getFashionStarLevel(suit));
  }

  private refresh(): void {
    const { suits, stars } = this;
    for (const i of [0, 1]) {
      this.showSuit(i);
      [this.nameLab0, this.nameLab1][i].text = nameOf(suits[i]);
      // The -1 of a missing outfit is no valid number of stars, so it is shown as 0.
      [this.stars0, this.stars1][i].star = Math.max(0, stars[i]);
    }
    this.linkImg.source = stars.includes(NOT_OWNED) ? LOOSE : TIED;
    // One owned outfit is enough for the button, since there is nothing to upgrade without any.
    Util.setIncludeInLayoutVisible(this.upGroup, this.leadsOn && stars.some((star) => star !== NOT_OWNED));
    // The outfit with more levels sets the number of rows; the other one uses text id 0 where it
    // has no level.
    const count = Math.max(...suits.map((suit) => Object.keys(levelsOf(suit) ?? {}).length));
    this.list.updateData(starLevels(suits, stars, count));
  }

  /** Outfits that the player does not own are shown as silhouettes. */
  private showSuit(i: number): void {
    const [suit, star] = [this.suits[i], this.stars[i]];
    // Created on the first refresh and then reused, so repeated updates do not stack figures on
    // top of each other.
    this.figures[i] ??= [this.figureGroup0, this.figureGroup1][i].addChild(new RoleShowSpine());
    const figure = this.figures[i];
    figure.tint = star === NOT_OWNED ? SHADOW : PLAIN;
    // Set before `setData`, so that the animation also starts if loading finishes at once.
    figure.setLoadCallBack(() => figure.setAnimtion(0, 'm_stand_1', true));
    figure.setData(lookIn(suit, Math.max(0, star)));
  }

  private raise(): void {
    // Stars 3 and 1 choose the second outfit, 2 and 2 the first. With 2 and -1 it is the first
    // again, because the second is not owned.
    const suitId = this.suits[suitToRaise(this.stars)];
    openWindow('DisguiseMainView', registry.get('DisguiseSuitPanel'), { suitId, dyeing: 0 });
    this.CloseSelf();
  }
}
