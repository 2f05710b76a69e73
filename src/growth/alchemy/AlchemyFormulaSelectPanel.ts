/*
 * Lets the player choose a formula, buy it if it is not owned, and brew from it once or in an
 * automatic run. The chosen formula is the shared state from which refresh redraws list, details,
 * costs and buttons. A single brew passes from brew through the reply to brewed, the cauldron's
 * animation and showResult. In a run, askWish starts AutoRepeat, brewRound sends each request and
 * adds its reply to the tally, and endRun hands the total to the same showResult. isBusy bars
 * further requests from sending until the animation ends.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { AutoRepeat } from '../../core/util/AutoRepeat';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, frame, parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency';
import { closeWindow } from '../../ui/entries/questions';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import type { Stack } from '../../ui/rows';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { isOpen, openWindow, showWayTo } from '../../ui/windows';
import { AlchemyGetRewardView, type Outcome } from './AlchemyGetRewardView';
import type { Tries } from './AlchemyModel';
import { AlchemyWishPanel } from './AlchemyWishPanel';
import {
  type AlchemyFormulaSelectTabItem,
  type FormulaGroup,
  type FormulaGroupData,
  formulaGroups,
  inOrder,
  isOwned,
} from './formulaList';
import { describeFormula, isAuto, kindOf, roomFor } from './pills';
import { ALL, type FormulaRow, outcomesOf, PillKind, qualityChances, Stop, successRate, triesFor } from './rules';

const TITLE = 30032400; // 炼丹
const ALL_FAILED = 30032426; // 这一炉没能成丹，丹道经验有所增长
const NO_MATERIALS = 30032436; // 药材已经用尽
const ENOUGH_PILLS = 30032435; // 这种丹药已足够服用
const RATE = 30032423; // 成功率 {0}%
const BY_PRIVILEGE = 30032450; // （特权）
const ABOUT_AUTO = 30032448; // 勾选后，药材不够时有多少炼多少；不勾选则须备齐所选次数的药材
/**
 * Colours of the count of pills taken: the first below the maximum, the second once it is reached.
 */
const [FREE, SPENT] = [0x2f7d5b, 0xb8402f];
const PILLS = 8;
/** Number of bundles offered to a player without herbs. */
const OFFERED = 6;
const LAND = 'LandMainPanel';
/** The first formula, which is included with the cauldron. A guide points at it. */
const FIRST = 120_141;
const GUIDE = 2021;
/** Number of attempts per request in automatic mode, and pause between two requests in ms. */
const [AT_ONCE, PAUSE] = [5, 300];

const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * roomFor gives undefined for a formula without a limit, so only an exact 0 rules it out.
 */
const canBrew = (formula: FormulaRow): boolean => triesFor(formula, held) > 0 && roomFor(formula) !== 0;

/** Total result of an automatic run. */
interface Tally {
  /**
   * Items of all rounds in the order of their replies. Equal ones are not merged.
   */
  items: Stack[];
  /**
   * Includes the failed attempts, so the successes are count - failed.
   */
  count: number;
  failed: number;
  /**
   * Reason from the latest reply. 0 means that the run may go on.
   */
  stop: number;
}

/**
 * Merges the parts of the skin into the type of the class, so that they can be used here without
 * declarations of their own.
 */
export interface AlchemyFormulaSelectPanel extends AlchemyFormulaSelectPanelSkin {}
/** The list of formulas, and the cauldron for making pills from herbs. */
export class AlchemyFormulaSelectPanel extends BaseView {
  static override NAME = TITLE;

  /**
   * Only an explicit false suppresses the tip. Any other argument shows it.
   */
  static openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Alchemy, showTip !== false);
  }

  private groups: FormulaGroup[] = [];
  private formula: FormulaRow | undefined;
  /** A request is pending or its animation is running. */
  private isBusy = false;
  /**
   * Exists from the start of a run until endRun takes it, which is how the result is shown only
   * once.
   */
  private tally: Tally | undefined;
  /**
   * AutoRepeat calls brewRound for each round, which must answer with done or stop. A stop reason
   * above 0 ends the run, and endRun then closes the account.
   */
  private readonly run = new AutoRepeat<Tries>({
    begin: (done, stop) => this.brewRound(done, stop),
    isEnough: ({ stop }) => stop > 0,
    pause: PAUSE,
    changed: (isRunning) => (isRunning ? this.showActions() : this.endRun()),
  });
  /**
   * Sent with each request of a run. It is 0 if the formula has just one outcome and nothing was
   * asked.
   */
  private wish = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.actionBtn, this.brew);
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.runBtn, this.askWish);
    this._AddClick(this.stopBtn, () => this.run.stop());
    this._AddClick(this.bagBtn, () => openWindow('BagView', PILLS));
    this._AddClick(this.plantBtn, this.goToLand);
    this._AddClick(this.infoBtn, () => openWindow('ShowTotalAttrView', GameModules.AlchemyModel.getAlchemyAttrMap()));
    this._AddClick(this.autoHelpBtn, () =>
      CommonDescPop.show({ descText: text(ABOUT_AUTO), bindNode: this.autoHelpBtn }),
    );
    this._AddChange(this.autoCheck, () => {
      if (!this.formula) return;
      // Stored for each formula as 0 or 1. showFormula reads it back and treats everything except
      // 0 as ticked.
      GameModules.AlchemyModel.setAutoGenerateLocalStorage(this.formula.id, Number(this.autoCheck.selected));
      this.showCosts();
    });
  }

  protected override OnOpen(wanted?: number): void {
    // Must come before find and first, which search these groups.
    this.groups = formulaGroups();
    this.formula = undefined;
    this.choose(this.find(wanted) ?? this.first());
    this.levelBar.refresh();
    showWayTo(this.plantBtn, LAND);
    this.observe(MessageDef.Alchemy_Level_Update, () => {
      this.levelBar.refresh();
      this.refresh();
    });
    this.observe(MessageDef.Shop_Buy_Item, this.refresh);
  }

  protected override playerChanged(): void {
    // The groups are built anew, so the open ones are remembered by type. Otherwise each change of
    // the player's data would fold the list under his finger.
    const open = new Set(this.groups.filter(({ isOpen }) => isOpen).map(({ type }) => type));
    this.groups = formulaGroups().map((group) => ({ ...group, isOpen: open.has(group.type) }));
    if (this.formula) this.refresh();
    else this.choose(this.first());
  }

  protected override OnResume(wanted?: number): void {
    const formula = this.find(wanted);
    // A run reads the formula anew in each round, so changing it now would mix two formulas in one
    // tally.
    if (formula && !this.run.isRunning) this.choose(formula);
  }

  protected override OnClose(): void {
    // Stopped first, so that no further round begins for a closed page.
    this.run.stop();
    this.cauldron.stop();
    FlyIconAnimHelper.updateBindBagBtn(null);
  }

  // ---- selected formula

  private find(id: number | undefined): FormulaRow | undefined {
    return this.groups.flatMap(({ formulas }) => formulas).find((formula) => formula.id === id);
  }

  /** The first formula that can be used now, if there is one. During a tutorial the very first one. */
  private first(): FormulaRow | undefined {
    if (GameModules.GuideUtil?.checkIsInOrderGuide(GUIDE, 1, true)) return this.find(FIRST);
    const all = this.groups.flatMap(({ formulas }) => formulas);
    const owned = all.filter(isOwned);
    // Prefers an owned formula that can be brewed now, then any owned one, then one that is for
    // sale. The result is undefined only if there are no formulas.
    return owned.find(canBrew) ?? owned[0] ?? all[0];
  }

  private choose(formula: FormulaRow | undefined): void {
    this.formula = formula;
    // Unfolds the group of the chosen formula so that it can be seen, and leaves the others as
    // they are.
    for (const group of this.groups) if (formula && group.formulas.includes(formula)) group.isOpen = true;
    this.refresh();
  }

  private fold(group: FormulaGroup): void {
    // Changes the group itself. The list holds only copies, which showGroups makes again from
    // these.
    group.isOpen = !group.isOpen;
    this.showGroups();
  }

  // ---- display

  private refresh(): void {
    for (const group of this.groups) group.formulas = inOrder(group.formulas);
    this.showGroups();
    this.showFormula();
    this.showCosts();
    this.showActions();
  }

  private showGroups(): void {
    const lines = this.groups.map(
      (group): FormulaGroupData => ({
        ...group,
        chosen: this.formula?.id ?? 0,
        // Taps on other formulas have no effect during a run, for the same reason as in OnResume.
        choose: (formula) => this.run.isRunning || this.choose(formula),
        fold: () => this.fold(group),
      }),
    );
    this.tabList.updateData(lines);
  }

  private showFormula(): void {
    const { formula } = this;
    this.contentGr.visible = !!formula;
    if (!formula) return;
    const { AlchemyModel: model, Config: tables } = GameModules;
    this.nameLab.text = ResDataPath.GetItemNameById(formula.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getItemQualityById(formula.id));
    const { effValStr, useCnt, maxUseCnt, isPrivilege } = describeFormula(formula);
    this.effectLab.text = effValStr;
    Util.setIncludeInLayoutVisible(this.useCountLab, maxUseCnt > 0);
    this.useCountLab.text = say('已服 {0}', `${useCnt}/${maxUseCnt}${isPrivilege ? text(BY_PRIVILEGE) : ''}`);
    this.useCountLab.textColor = useCnt < maxUseCnt ? FREE : SPENT;
    // Maps each quality to the id of its pill, so that every row of chances below can show the
    // pill that it yields.
    const pills = Object.fromEntries(outcomesOf(formula).map(([quality, { id }]) => [quality, id]));
    this.probabilityList.updateData(
      qualityChances(tables, model.getLv(), formula).map((chance) => ({ ...chance, pill: pills[chance.quality] })),
    );
    this.autoCheck.selected = model.getAutoGenerateLocalStorage(formula.id) !== 0;
    const rate = successRate(tables, model.getLv(), formula);
    // Shows the level's part of the success rate separately, unless the total is 100 %.
    const bonus = rate < ALL ? rate - formula.succeed : 0;
    // Rates count hundredths of a percent. With succeed at 6000 and a total of 6550, the bonus is
    // 550 and this label shows 60. At a total of 10000 the bonus is 0, and 100 stands here alone.
    this.rateTipLab.text = text(RATE, Math.floor((rate - bonus) / 100));
    this.rateExLab.text = `（+${percent(bonus, 0, Math.floor)}）`;
    Util.setIncludeInLayoutVisible(this.rateExLab, bonus > 0);
    this.descLab.textFlow = parseMarkup(text(GameModules.Config.AssetsConfig?.[formula.id]?.desc ?? 0));
  }

  /** Whether pills are made until the herbs run out. */
  private get goesFar(): boolean {
    // A stored tick has no effect on a formula that is not automatic.
    return !!this.formula && isAuto(this.formula) && this.autoCheck.selected;
  }

  /** Number of its pills that the player can still take (lifetime limit). */
  private get room(): number | undefined {
    // Undefined means no limit or no formula, and 0 means that the limit is reached. Callers must
    // tell these apart, so a test for falsy values would be wrong.
    return this.formula && roomFor(this.formula);
  }

  private showCosts(): void {
    if (this.formula) this.costs.show(this.formula, this.room, isAuto(this.formula));
  }

  private showActions(): void {
    const { formula, run } = this;
    const owned = !!formula && isOwned(formula);
    const { ShopModel: shop, UnlockSystem: unlocks } = GameModules;
    // At most one of the three groups is visible: the running count, the buttons for brewing, or
    // the purchase.
    this.runGr.visible = run.isRunning;
    this.makeGr.visible = owned && !run.isRunning;
    this.buyGr.visible = !!formula && !owned;
    Util.setIncludeInLayoutVisible(this.autoGr, !!formula && kindOf(formula) === PillKind.Elixir);
    // The rest concerns the purchase, which an owned formula no longer needs.
    if (!formula || owned) return;
    const conditions = shop.getUnlockConditionsByShopId(formula.shopId);
    const isSold = unlocks.checkConditions(conditions);
    this.lockLab.text = isSold ? '' : unlocks.getConditionsTip(conditions);
    Util.setIncludeInLayoutVisible(this.lockLab, !isSold);
    this.buyBtn.enabled = isSold;
    const costs = shop.getShopItemCost(formula.shopId, 1);
    this.buyCostList.updateData(
      costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })),
    );
  }

  // ---- player actions

  private buy(): void {
    // Nothing is redrawn here. The page follows when Shop_Buy_Item is announced, which OnOpen
    // observes.
    if (this.formula) GameModules.ShopModel.sendBuyItem(this.formula.shopId);
  }

  private brew(): void {
    const { formula, costs, room } = this;
    if (!formula || this.isBusy) return;
    if (room === 0) {
      tip(ENOUGH_PILLS);
      return;
    }
    // With the tick set, a shortage is no obstacle, because the server then brews as many as the
    // herbs allow. Otherwise the chosen number must be covered.
    if (!this.goesFar && !costs.check(OFFERED)) return;
    const done = (tries: Tries): void => this.brewed(tries);
    const release = (): void => this.setBusy(false);
    const { AlchemyModel: model } = GameModules;
    const isSent = isAuto(formula)
      ? model.sendAutoGenerate(formula.id, costs.tries, Number(this.goesFar), done, release)
      : model.sendGenerate(formula.id, costs.tries, done, release);
    // If nothing was sent, no reply will release the buttons, so they must stay enabled.
    this.setBusy(isSent);
  }

  private setBusy(isBusy: boolean): void {
    this.isBusy = isBusy;
    // Both buttons share one lock, so that neither a single brew nor a run can start during a
    // pending request.
    this.actionBtn.enabled = this.runBtn.enabled = !isBusy;
  }

  private brewed(tries: Tries): void {
    // No attempt took place, so there is nothing to animate and only the reason is told.
    if (!tries.count) {
      this.setBusy(false);
      tip(tries.stop === Stop.Limit ? ENOUGH_PILLS : NO_MATERIALS);
      return;
    }
    // The cauldron shows a success if at least one attempt succeeded: 5 attempts with 4 failures
    // do, 5 with 5 do not. The buttons stay locked until it has finished.
    this.cauldron.make(tries.count > tries.failed, () => {
      this.setBusy(false);
      this.showResult(tries);
    });
  }

  private showResult({ rewardInfo, count, failed, stop }: Tries): void {
    const { levelBar } = this;
    // Without a pill there is no reward window to wait for, so the level bar celebrates at once.
    if (count <= failed) {
      levelBar.celebrate();
      tip(ALL_FAILED);
      return;
    }
    // The page may have closed during the animation. Binding its button then would undo the
    // release in OnClose.
    if (this.m_IsOpen) FlyIconAnimHelper.updateBindBagBtn(this.bagBtn);
    const outcome: Outcome = { success: count - failed, fail: failed, stop, bar: levelBar };
    // Added afterwards because the celebration waits until the reward view calls it. The binding
    // to the bag button ends there too.
    outcome.done = () => {
      levelBar.celebrate();
      FlyIconAnimHelper.updateBindBagBtn(null);
    };
    AlchemyGetRewardView.show(rewardInfo, outcome);
  }

  /** Opens the farm, or returns to it if the player came from there. */
  private goToLand(): void {
    if (isOpen(LAND)) closeWindow('AlchemyMainWin');
    else openWindow(LAND);
  }

  // ---- automatic brewing: until the herbs are used up, the desired quality is obtained, a request is refused or the page closes

  private askWish(): void {
    const { formula } = this;
    if (!formula || this.isBusy) return;
    if (this.room === 0) {
      tip(ENOUGH_PILLS);
      return;
    }
    // Herbs for a single attempt are enough to start, since a run goes on only as far as they
    // last.
    if (!GameModules.ItemModel.checkItemsEnough(formula.consumes)) return;
    const start = (wish: number): void => {
      // Checked again because the choice of a wish can arrive much later, when the page has closed
      // or another request is pending.
      if (!this.m_IsOpen || this.isBusy) return;
      this.wish = wish;
      // Must exist before the start, because brewRound stops the run at once without a tally.
      this.tally = { items: [], count: 0, failed: 0, stop: 0 };
      this.run.start();
    };
    if (outcomesOf(formula).length > 1) openWindow(AlchemyWishPanel, formula, start);
    else start(0);
  }

  private brewRound(done: (tries: Tries) => void, stop: () => void): void {
    const { tally, formula } = this;
    if (!tally || !formula) {
      stop();
      return;
    }
    this.showTally();
    const release = (): void => {
      // The lock must go first, because endRun does nothing while isBusy is set.
      this.setBusy(false);
      stop();
      // The player may have stopped the run while the reply was pending.
      this.endRun();
    };
    // Adds one reply to the tally, for example 5 attempts with 2 failures to 10 with 3, which
    // gives 15 with 5. The stop reason is replaced, not added.
    const answered = (tries: Tries): void => {
      tally.items.push(...(tries.rewardInfo?.items ?? []));
      tally.count += tries.count;
      tally.failed += tries.failed;
      tally.stop = tries.stop;
      const next = (): void => {
        // The order matters: the lock is released, then done lets AutoRepeat decide whether to go
        // on, and endRun acts only if the run is over, also when the player stopped it meanwhile.
        this.setBusy(false);
        this.showTally();
        done(tries);
        this.endRun();
      };
      if (tries.count) this.cauldron.make(tries.count > tries.failed, next);
      else next();
    };
    if (this.sendRound(formula, answered, release)) this.setBusy(true);
    else stop();
  }

  /** Servers accept requests without sufficient materials only for automatic formulas. */
  private sendRound(formula: FormulaRow, done: (tries: Tries) => void, failed: () => void): boolean {
    const { AlchemyModel: model } = GameModules;
    // Without a limit, the room counts as one full request.
    const { wish, room = AT_ONCE } = this;
    if (isAuto(formula)) return model.sendAutoGenerate(formula.id, AT_ONCE, 1, done, failed, wish);
    // With room for 3 pills and herbs for 8 attempts, 3 are sent. Without a limit it is 5, and
    // with herbs for just 2 it is 2.
    const most = Math.min(room, triesFor(formula, held));
    if (most > 0) return model.sendGenerate(formula.id, Math.min(most, AT_ONCE), done, failed, wish);
    // Nothing can be brewed here, so if there is still room, the herbs are what is missing.
    const stop = room > 0 ? Stop.Materials : Stop.Limit;
    // Answers like a server, but later. An immediate answer would release the lock before
    // brewRound sets it, and the buttons would stay locked.
    frame.afterRender(() => done({ count: 0, failed: 0, stop }), this);
    return true;
  }

  private showTally(): void {
    const { count = 0, failed = 0 } = this.tally ?? {};
    this.runLab.text = say('已炼 {0} 炉，成丹 {1}', count, count - failed);
  }

  /** Shows the results of the whole run after the last attempt. */
  private endRun(): void {
    // Called at several points of a run. Only the call that finds it stopped and no request or
    // animation pending goes further.
    if (this.run.isRunning || this.isBusy) return;
    const { tally } = this;
    this.tally = undefined;
    if (this.m_IsOpen) this.refresh();
    // Pills that were made are shown even if the page has closed since. A run without attempts
    // tells only its reason, and nothing appears if there is none.
    if (tally?.count) this.showResult({ ...tally, rewardInfo: { items: tally.items } });
    else if (tally?.stop) tip(tally.stop === Stop.Limit ? ENOUGH_PILLS : NO_MATERIALS);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const groups = this.tabList.children as AlchemyFormulaSelectTabItem[];
    const cells = groups.flatMap(({ list }) => list.children) as (DisplayObject & { data: { formula: FormulaRow } })[];
    // The first target is undefined if the lists hold no cell for that formula.
    return { 1: cells.find(({ data }) => data.formula.id === FIRST), 2: this.actionBtn };
  }
}
