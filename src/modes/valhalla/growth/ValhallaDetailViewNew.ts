/*
 * Shows one hero card at a time, lets the player turn through a list of them and starts upgrades.
 * readList settles the order of the uids and hands it to the pager, whose callback turnTo sets the
 * current uid and redraws through refresh. Depending on the mode, refresh continues with showCard
 * or showFighter. Server messages come in through changed and readList, and the buttons send
 * requests or open other windows without altering the hero themselves. Subclasses can replace
 * `hero` and extend refresh.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { CostType } from '../../../ui/currency';
import { attrLines } from '../../../ui/details';
import { Pages } from '../../../ui/lists/Pages';
import { askCostOnceADay } from '../../../ui/popups/warn/questions';
import { SkillInfoShowPanel } from '../../../ui/skills';
import { playOnce } from '../../../ui/spine';
import { repeatUpgrade } from '../../../ui/touch';
import { openWindow } from '../../../ui/windows';
import { covered, levelCosts } from '../heroes/growing';
import {
  ASCENT,
  CRYSTALS,
  type Hero,
  levelLimit,
  NOBODY,
  qualityOf,
  rowOf,
  type ValhallaTables,
} from '../heroes/rules';
import { skillLines, skillOf } from './describe';
import { fighterOf, fighterValue } from './HeroFighterBox';
import { HeroRadar } from './HeroRadar';
import { ValhallaHeroStarUpView } from './ValhallaHeroStarUpView';
import { ValhallaResetView } from './ValhallaResetView';

const TITLE = 30036014; // 英灵详情
const HIGHER_WITH = 30036022; // {0}星后，等级上限提高到{1}级
const CAN_ASCEND = 30036094; // 满星满级后可以进阶
const REPLACED = 30020202; // 材料不足，将按下面的方式补足
const NOT_AGAIN = 30036071; // 今天不再提醒
const LOCKED = 30036095; // 请先解锁这名英灵
const NEVER_GROWN = 30036092; // 这名英灵不需要重置
/** Key of the daily question whether missing crystals may be replaced by others. */
const REPLACES = 'ValhallaLevelUpCostTransfrom';
/** Interval in ms between two upgrades while the button is held. */
const REPEAT = 200;
/** Lists for the arrows, besides the elements: no list, or the heroes of the current preset. */
const [ALONE, STANDING] = [-1, -2];
/**
 * Attributes of this config type go to the first list in showCard; the others, including those
 * without a config row, go to the second.
 */
const BASE = 1;

const model = () => GameModules.ValhallaModel;
const tables = (): ValhallaTables => GameModules.Config;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

export interface ValhallaDetailViewNew extends ValhallaDetailViewNewSkin {}
/** Details of a hero card: attributes, skills and all upgrades. */
export class ValhallaDetailViewNew extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  protected uid = 0;
  /** Shows the card; otherwise the tower defence properties. */
  protected isShowCard = true;
  private listType = ALONE;
  /**
   * Order used by the arrows. It is kept from one readList to the next and emptied in OnOpen.
   */
  private uids: number[] = [];
  private pages!: Pages<number>;
  private readonly radar = new HeroRadar();
  /** A promoted hero, whose new figure appears only during the effect. */
  private promoted = NOBODY;

  protected override initUI(): void {
    this.commonWin.Title = text(TITLE);
    this.radarGroup.addChild(this.radar);
    this.pages = new Pages({
      ...{ left: this.leftBtn, right: this.rightBtn, round: true },
      show: ([uid]) => this.turnTo(uid),
    });
    repeatUpgrade(this.levelUpBtn, RequestId.valhallaLevelUp, REPEAT, () => this.levelUp());
    for (const button of [this.starUpBtn, this.promoteBtn]) this._AddClick(button, this.openStars);
    this._AddClick(this.resetBtn, this.reset);
    this._AddClick(this.skillGroup, this.tellSkills);
    // Switching sides redraws the same hero, with false for `moves` because its values have not
    // changed.
    this._AddClick(this.switchBtn, () => {
      this.isShowCard = !this.isShowCard;
      this.refresh(false);
    });
    this.equipBtn.visible = false;
  }

  protected override OnOpen(uid: number, isShowCard = true, listType = ALONE): void {
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.changed);
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.readList);
    // An update of a crystal count redraws the costs alone, leaving the figure and the radar
    // untouched.
    for (const id of CRYSTALS) this.observe(`${MessageDef.ITEM_UPDATE}${id}`, () => this.showCosts());
    // Comes before readList, which uses uid and listType and merges with `uids`. Without the empty
    // list, the order of the previous visit would carry over into this one.
    Object.assign(this, { uid, isShowCard, listType, uids: [], promoted: NOBODY });
    this.readList();
  }

  protected override OnClose(): void {
    // Windows that observe this message, such as the dismantling and star upgrade windows, redraw
    // themselves when this one closes.
    dispatch(MessageDef.VALHALLA_SLOT_UPDATE);
  }

  protected get hero(): Hero | null {
    return model().GetValhallaData(this.uid);
  }

  /** Reads the list once, since upgrades would change its order. */
  private readList(): void {
    const { listType } = this;
    const there =
      listType === ALONE
        ? [this.uid]
        : listType === STANDING
          ? model().GetSlotUidList()
          : model().GetSiftUidList(listType);
    // Uids that are still listed keep their old places and new ones go to the end. With [7, 3, 9]
    // before and [9, 7, 4] now, the result is [7, 9, 4].
    const [now, before] = [new Set(there), new Set(this.uids)];
    this.uids = [...this.uids.filter((uid) => now.has(uid)), ...there.filter((uid) => !before.has(uid))];
    // A card outside the list, for example one that a filter leaves out, is shown alone, without
    // arrows. If the hero himself is gone, the window closes.
    if (this.hero) this.pages.open(this.uids.includes(this.uid) ? this.uids : [this.uid], this.uid);
    else this.CloseSelf();
  }

  private turnTo(uid: number): void {
    const isOther = this.uid !== uid;
    // Turning to another card drops a waiting figure change, so the new card shows its figure at
    // once and the running effect no longer redraws anything. Staying on the same card keeps the
    // change waiting.
    if (isOther) this.promoted = NOBODY;
    this.uid = uid;
    // `moves` is true just when the same card is drawn again, so the radar is not told to move
    // between two different heroes.
    this.refresh(!isOther);
  }

  /** Ignores updates for other cards, which can arrive late. */
  private changed(uid = this.uid, isWhole = true, isPromoted = false): void {
    if (uid !== this.uid) return;
    if (isPromoted) this.celebrate();
    this.refresh(!isWhole);
  }

  // ---- display

  protected refresh(moves: boolean): void {
    const { hero } = this;
    if (!hero || !rowOf(tables(), hero.id)) {
      this.CloseSelf();
      return;
    }
    // A hero without a fighter is drawn as a card even if the other side was requested.
    const isFighter = !this.isShowCard && !!fighterOf(hero.id);
    // Switching also needs an owned card: for a hero the player lacks there is no card side to
    // show.
    this.switchBtn.visible = !!fighterOf(hero.id) && !!model().GetValhallaData(hero.uid);
    this.switchBtn.label = isFighter ? say('看英灵') : say('看斗法');
    this.cardGroup.visible = !isFighter;
    this.fighterGroup.visible = isFighter;
    this.leftBtn.visible = this.rightBtn.visible = !isFighter && this.uids.length > 1;
    this.resetBtn.visible = !isFighter && ValhallaResetView.openCheck(false) && !!model().getResetConfig(hero.uid);
    if (isFighter) this.showFighter(hero);
    else this.showCard(hero, moves);
  }

  private showFighter({ uid, id, level }: Hero): void {
    this.currencyItem.visible = false;
    // The level of the tower defence mode takes precedence; the card's level is used if that
    // module or its value is missing.
    this.heroInfo.SetData(id, GameModules.DoubleTowerModel?.GetHeroLevel(id) ?? level, NOBODY, false);
    // Follows SetData, which ends by clearing the lock display in ValhallaHeroInfoItem. In the
    // other order the lock button would stay hidden.
    this.heroInfo.updateLock(uid);
    this.fighter.show(id, (attribute) => fighterValue(attribute, id));
  }

  private showCard(hero: Hero, moves: boolean): void {
    if (hero.uid !== this.promoted) this.heroInfo.showCard(hero);
    this.radar.show(hero, moves);
    const lines = attrLines(model().CreateCardAttrMap(hero.uid)).map((line) => ({ ...line, canClick: true }));
    const isBase = ({ id }: { id: number }): boolean => GameModules.Config.AttrConfig?.[id]?.type === BASE;
    this.attrList.updateData(lines.filter(isBase));
    this.specialList.updateData(lines.filter((line) => !isBase(line)));
    this.showSkill(hero);
    this.showStars(hero);
    // Relies on the visibility of cardGroup that refresh has already set, since the currency
    // display depends on it.
    this.showCosts();
    Util.setGray(this.resetBtn, !model().canResetValhalla(hero.uid));
  }

  private showSkill({ id, star }: Hero): void {
    const skill = skillOf(id, star);
    this.skillGroup.visible = !!skill;
    if (!skill) return;
    this.skillItem.data = skill.item;
    this.skillNameLab.text = skill.name;
    this.skillDescLab.textFlow = parseMarkup(skill.desc);
  }

  private showStars(hero: Hero): void {
    const { uid, id, star } = hero;
    const { maxStar = 0, quality = 0 } = rowOf(tables(), id) ?? {};
    // The two flags leave exactly one of three states visible: the star button below the maximum,
    // the promotion button at the maximum if possible, and otherwise the notice that the maximum
    // is reached.
    const [isFull, ascends] = [star >= maxStar, model().CheckCanStageUp(uid)];
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(ASCENT);
    this.starUpBtn.visible = !isFull;
    this.promoteBtn.visible = isFull && ascends;
    this.maxStarGroup.visible = isFull && !ascends;
    Util.setGray(this.promoteBtn, !isOpen);
    const isLegendRed = ValhallaHeroStarUpView.checkStarUpRedPoint(uid);
    UIUtils.ShowRedPoint(this.starUpBtn, model().CheckCanStarUp(uid, false) || isLegendRed);
    UIUtils.ShowRedPoint(this.promoteBtn, isLegendRed);
    // Some stars do not raise the level limit, so the hint looks for the first that does. If stars
    // 2, 3 and 4 have limits 20, 20 and 30, a hero with 2 stars is told about star 4 and level 30.
    // At the maximum nothing is found and the hint stays empty.
    const limit = levelLimit(tables(), quality, star);
    const next = Array.from({ length: maxStar - star + 1 }, (_, i) => star + i).find(
      (n) => levelLimit(tables(), quality, n) > limit,
    );
    const willAscend = isFull && !ascends && isOpen && model().CheckCanStageUp(uid, true);
    if (isFull && ascends) this.limitLab.text = say('满星满级，可以进阶了');
    else if (willAscend) this.limitLab.text = text(CAN_ASCEND);
    else this.limitLab.text = next ? text(HIGHER_WITH, next, levelLimit(tables(), quality, next)) : '';
  }

  /** Shows the costs after substitution; the original ones if they cannot be paid. */
  private showCosts(): void {
    const { hero } = this;
    const costs = hero ? levelCosts(tables(), hero) : [];
    const { enough, costs: paid } = covered(tables(), costs, held);
    Util.setIncludeInLayoutVisible(this.levelGroup, costs.length > 0);
    Util.setIncludeInLayoutVisible(this.maxLevelGroup, !costs.length);
    this.costList.updateData(
      (enough ? paid : costs).map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })),
    );
    UIUtils.ShowRedPoint(this.levelUpBtn, model().CheckCanLevelUp(this.uid, false));
    // Takes the item from the first cost of level 1 for this quality instead of the current costs,
    // so the currency stays on display at the highest level, where the costs are empty.
    const first = tables().ValhallaLevelConfig?.[qualityOf(tables(), hero?.id ?? 0)]?.[1]?.costs[0];
    this.currencyItem.visible = !!first && this.cardGroup.visible;
    if (first) this.currencyItem.data = { itemId: first.id };
  }

  // ---- upgrades

  /** Upgrades by one level. Returns true to stop repeating, if the player cannot pay or must answer a question. */
  private levelUp(): boolean {
    const { hero } = this;
    // Empty costs mean that there is no further level, which also ends the repeat while the button
    // is held.
    const costs = hero ? levelCosts(tables(), hero) : [];
    if (!hero || !costs.length) return true;
    const { enough, replaced, costs: paid } = covered(tables(), costs, held);
    if (!enough) {
      // The result is not needed here, as `enough` has already decided; the call gets the original
      // costs, not the substituted ones.
      GameModules.ItemModel.checkItemsEnough(costs);
      return true;
    }
    const send = (): void => {
      // The hero has changed since the question, so the price differs.
      if (this.hero !== hero) this.levelUp();
      else if (model().sendLevelUp(hero.uid)) this.shine();
    };
    if (replaced) askCostOnceADay(REPLACES, text(REPLACED), paid, send, text(NOT_AGAIN));
    else send();
    // With any substitution the repeat ends after this step, so a held button does not run on
    // behind an open question.
    return replaced > 0;
  }

  private shine(): void {
    void playOnce(this.levelUpSp);
    GameModules.SoundManager?.PlayEffect('common_levelup_1_mp3');
  }

  private celebrate(): void {
    const { uid, promoteSp } = this;
    GameModules.SoundManager?.PlayEffect('effect_valhalla_legend_mp3');
    this.promoted = uid;
    // Called twice, at the hit event and when the track ends, so the figure still appears if the
    // event does not come. The second call finds `promoted` cleared and does nothing, as does a
    // call after the player has turned to another card.
    const appear = (): void => {
      if (this.promoted !== uid) return;
      this.promoted = NOBODY;
      this.refresh(true);
    };
    promoteSp.visible = true;
    const track = promoteSp.setAnimation(0, 'a_1');
    void track.waitNamedEvent('e_hit').then(appear);
    void track.waitTrackDispose().then(() => {
      promoteSp.visible = false;
      appear();
    });
  }

  private openStars(): void {
    // Both buttons lead here, but the unlock check applies just while the promotion button is
    // showing; normal star upgrades pass without it.
    if (this.promoteBtn.visible && !GameModules.UnlockSystem.isSystemUnlockTip(ASCENT)) return;
    openWindow(ValhallaHeroStarUpView, this.uid);
  }

  private reset(): void {
    if (!ValhallaResetView.openCheck()) return;
    // The lock is tested first, so a locked hero gets that message even if there is nothing to
    // reset.
    if (this.hero?.lock) tip(LOCKED);
    else if (model().canResetValhalla(this.uid)) openWindow(ValhallaResetView, this.uid);
    else tip(NEVER_GROWN);
  }

  private tellSkills(): void {
    const { hero } = this;
    if (hero) openWindow(SkillInfoShowPanel, skillLines(hero.id, hero.star));
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.levelUpBtn, 2: this.starUpBtn };
  }
}
