/*
 * Shows the talent tree as stars, lets the player activate them with points, and switches, resets
 * or buys presets. The stars are created once from the tables; afterwards `updateViewUI` brings
 * them, the links, the tabs and the points in line with the model. Taps only send requests: the
 * model stores the reply and sends a message, and that message redraws the panel. `chosen`
 * survives a redraw, so the details below the tree are refreshed for the same star.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { type DisplayObject, frame, type ItemTapEvent, parseMarkup } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { limitText } from '../../ui/values/limitText';
import { openWindow } from '../../ui/windows';
import { FateNewTalentBookView } from './FateNewTalentBookView';
import { Hindrance, hindranceOf, isReached, PLAN_ITEM, PLANS, SECOND_PLAN, type TalentRow } from './rules';
import { COLUMN, describeTalent, FateNewTalentPointItem, ROW } from './stars';

const TITLE = 30035700; // 天赋
const POINTS = 30035760; // 已用命星 {0}{1}{2}
const NEXT_LEVEL = 30035716; // {0}级获得更多命星
const ACTIVATE = 30020004; // 解锁
const ACTIVE = 30020121; // 已解锁
const RESET = 30030613; // 重置
const RESET_SAYS = 30035714; // 重置后，已用的命星全部退还
const NOTHING_TO_RESET = 30035719; // 还没有点亮天赋
const BUY_PLAN = 30035721; // 第二套天赋方案
/**
 * The type demands an entry for each kind of hindrance, so a new kind needs its own message here.
 */
const WHY: Record<Hindrance, number> = {
  [Hindrance.Points]: 30035761, // 命星不足
  [Hindrance.Most]: 30035763, // 已达命星上限
  [Hindrance.Before]: 30035762, // 需先点亮与它相连的天赋
};
const POINT = 99;
const ROUND = 1;
/** Space below the last star in px. */
const MARGIN = 40;
/** Key that hides the red dot after a visit until the next login. */
const SEEN = 'FateNewTalent';

const model = () => GameModules.FateModel;
/**
 * 0 while the player's info has not arrived, which leaves only what is allowed at level 0.
 */
const level = (): number => GameModules.PlayerInfoModel.playerInfo?.level ?? 0;
const hindrance = (talent: TalentRow): Hindrance | undefined =>
  hindranceOf(GameModules.Config, talent, model().getNowFateInfo()?.skills ?? [], level());
/**
 * A missing hindrance is undefined and tested by truthiness here and in `confirm`, so no value of
 * `Hindrance` may be 0.
 */
const canLight = (talent: TalentRow): boolean => !model().checkSkillActivation(talent.id) && !hindrance(talent);

export interface FateNewTalentPanel extends FateNewTalentPanelSkin {}
/** Talent tree, drawn as stars. Points are gained with the player's level. */
export class FateNewTalentPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override NAME = TITLE;
  static override WAITS_FOR_PICTURES = true;

  private stars: FateNewTalentPointItem[] = [];
  private chosen: FateNewTalentPointItem | undefined;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Fate, showTip !== false);
  }

  static checkShowRedPoint(): boolean {
    // Without a preset from the server every talent would look inactive, so the dot waits for it.
    if (!GameModules.UnlockSystem.isSystemUnlock(System.Fate) || !model().getNowFateInfo()) return false;
    const shown = Object.values(model().getSkillTree(ROUND)).flat();
    return !GameModules.TemporaryRecordsModel?.checkLoginRecord(SEEN) && shown.some(canLight);
  }

  protected override initUI(): void {
    this._AddClick(this.collectionBtn, () => openWindow(FateNewTalentBookView));
    this._AddClick(this.changeBtn, () => openWindow('RoleCreateView', undefined, true));
    this._AddClick(this.resetBtn, this.reset);
    this._AddStep(this.confirmBtn, RequestId.fateChoose, this.confirm);
    this._AddItemClick(this.planTabBar, ({ itemIndex }: ItemTapEvent) => this.changePlan(itemIndex));
    // The index of a tab is used as the preset id, so the order of the names must follow the ids 0
    // and 1.
    this.planTabBar.updateData([say('一'), say('二')].map((name) => ({ name })));
    this.currencyItem1.data = { itemId: POINT };
    const { resetCost } = GameModules.Config.FateBaseConfig ?? {};
    if (resetCost) this.currencyItem2.data = { itemId: resetCost.id };
    // The stars must exist before `OnOpen`, because `updateViewUI` only updates them and creates
    // none.
    this.createMap();
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.FATE_TALENT_UPDATE, this.updateViewUI);
    // Wrapped, so that whatever this message carries is not taken for the id of a newly activated
    // talent.
    this.observe(MessageDef.PLAYER_LEVEL_UPDATE, () => this.updateViewUI());
    this.observe(`${MessageDef.ITEM_CHANGE}${PLAN_ITEM}`, this.planBought);
    this.observe(MessageDef.FATE_SCROLL_TO_SKILL_TREE, this.scrollToTree);
    for (const button of [this.collectionBtn, this.changeBtn]) button.visible = !AppInfo.ckState;
    this.updateViewUI();
    // The height of the view is known only after the layout.
    frame.afterRender(this.scrollToTree, this);
    // Recorded before the message goes out, because `checkShowRedPoint` reads the record when the
    // dots are computed again.
    GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  // ---- the tree

  private createMap(): void {
    for (const row of Object.values(model().getSkillTree(ROUND)))
      for (const talent of row) {
        const star = new FateNewTalentPointItem(talent);
        // Rows and positions count from 1: a talent in row 3 at position 2 is placed at one COLUMN
        // to the right and two ROW down.
        Object.assign(star, { x: (talent.position - 1) * COLUMN, y: (talent.row - 1) * ROW });
        this._AddClick(star, () => this.onPointClick(star));
        this.stars.push(this.skillGroup.addChild(star));
      }
    // Uses the number of rows, which fits only if they are numbered from 1 without gaps.
    this.skillGroup.height = Object.keys(model().getSkillTree(ROUND)).length * ROW + MARGIN;
  }

  /** `lit`: a newly activated talent. */
  private updateViewUI(lit?: number): void {
    const skills = model().getNowFateInfo()?.skills ?? [];
    const list = this.stars.map(({ talent }) => talent);
    this.links.draw(list, skills);
    for (const star of this.stars) {
      // A star that is not active still looks different once it can be reached from the active
      // ones.
      star.lightSkill(skills.includes(star.talent.id), isReached(star.talent, skills));
      star.showRedPoint(canLight(star.talent));
    }
    // The preset id is −1 before the server's first push; the first tab is shown meanwhile.
    this.planTabBar.selectedIndex = Math.max(0, model().nowPlanId);
    this.showPoints();
    // Stays empty when the update has another cause than an activation, so no animation is played
    // then.
    const star = lit && this.stars.find(({ talent }) => talent.id === lit);
    if (star) star.playAnim();
    // The player may already have selected the next star.
    this.onPointClick(this.chosen ?? (star || undefined));
  }

  private showPoints(): void {
    const used = model().getCostPointById(model().nowPlanId);
    // The model counts rounds from 0 here and adds 1 again, so round 1 is asked for as 0.
    this.talentPointLabel.text = text(POINTS, used, '/', limitText(model().getMaxTalentPoint(ROUND - 1)));
    // Takes the first row above the player's level and so relies on ascending rows. With rows for
    // levels 10 and 20, a player at level 10 is told 20; from 20 on nothing is found and the hint
    // disappears.
    const next = records(GameModules.Config.FateLevelConfig).find(({ playerLevel }) => playerLevel > level());
    this.lockTipGroup.visible = !!next;
    if (next) this.lockTipLabel.text = text(NEXT_LEVEL, next.playerLevel);
  }

  /** Scrolls to the lowest active talent. */
  private scrollToTree(): void {
    const last = this.treeScroller.maxScrollV;
    // Centre of the lowest active row minus half the visible height. For row 4 the centre is at
    // 3.5 ROW. The next line keeps the result between 0 and the end of the list.
    const middle = (model().getSkillListMaxRow() - 0.5) * ROW - this.treeScroller.height / 2;
    this.treeGroup.scrollV = Math.max(0, Math.min(last, middle));
  }

  // ---- the chosen star

  private onPointClick(star: FateNewTalentPointItem | undefined): void {
    // The old star is released first. If the same star is passed again, it is switched off and on,
    // and its details are filled anew.
    this.chosen?.chooseSkill(false);
    this.chosen = star;
    this.hintLabel.visible = !star;
    this.skillInfoGroup.visible = !!star;
    if (!star) return;
    star.chooseSkill(true);
    const { talent } = star;
    const said = describeTalent(talent.id, GameModules.RoleModel.kungfuId);
    this.skillNameLabel.text = said?.name ?? '';
    this.skillDescLabel.textFlow = parseMarkup(said?.desc ?? '');
    const isActive = model().checkSkillActivation(talent.id);
    Util.setIncludeInLayoutVisible(this.costItem, !isActive);
    const costCount = talent.fatePointCost;
    this.costItem.data = { costType: CostType.Prop, costId: POINT, costCount, notChangeColor: true };
    this.confirmBtn.label = text(isActive ? ACTIVE : ACTIVATE);
    this.confirmBtn.enabled = !isActive;
    // A disabled button still reacts and tells the player what is missing.
    this.confirmBtn.alpha = isActive || canLight(talent) ? 1 : 0.6;
  }

  private confirm(): void {
    const talent = this.chosen?.talent;
    // Checked again here, since the star may have been activated after the button was last drawn.
    if (!talent || model().checkSkillActivation(talent.id)) return;
    const why = hindrance(talent);
    if (why) tip(WHY[why]);
    else model().sendChoose(model().nowPlanId, talent.id);
  }

  // ---- presets

  private reset(): void {
    const cost = GameModules.Config.FateBaseConfig?.resetCost;
    if (!cost) return;
    if (!model().isCanReset()) {
      tip(NOTHING_TO_RESET);
      return;
    }
    const send = (): void => {
      // Runs when the player confirms, so the price is checked against what he owns at that moment
      // and not when the window opened.
      if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) model().sendReset(model().nowPlanId);
    };
    const options = { itemId: cost.id, itemCount: cost.count, title: text(RESET), labDesc4: '' };
    UserWarn.ins().showItemCost(text(RESET_SAYS), { func: send }, null, 'itemCost', options);
  }

  /** Updates the tab after the server has confirmed the new preset. */
  private changePlan(plan: number): void {
    // Puts the bar back on the active preset, whatever was tapped. It moves on only when the model
    // reports the switch.
    this.planTabBar.selectedIndex = Math.max(0, model().nowPlanId);
    if (plan === model().nowPlanId) return;
    if (plan > 0) {
      if (!GameModules.UnlockSystem.isSystemUnlockTip(SECOND_PLAN)) return;
      // The first preset needs no item. Preset 1 needs one, so the count says how many further
      // presets are owned.
      if (GameModules.ItemModel.GetItemCount(PLAN_ITEM) < plan) {
        this.offerPlan();
        return;
      }
    }
    model().sendSwitchPlan(plan);
  }

  private offerPlan(): void {
    // The price comes from the shop's row for the item. If there is none, nothing is offered.
    const [cost] = GameModules.Config.ShopConfig?.[PLAN_ITEM]?.cost ?? [];
    if (!cost) return;
    const buy = (): void => {
      if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) GameModules.ShopModel.sendBuyItem(PLAN_ITEM);
    };
    const options = { itemId: cost.id, itemCount: cost.count };
    UserWarn.ins().showItemCost(text(BUY_PLAN), { func: buy }, null, 'itemCost', options);
  }

  private planBought(): void {
    const count = GameModules.ItemModel.GetItemCount(PLAN_ITEM);
    // The count names the preset just bought: one item switches to preset 1. At 0 nothing was
    // bought, and from PLANS on there is no preset with that id.
    if (count > 0 && count < PLANS) model().sendSwitchPlan(count);
  }

  // ---- guides

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Integer keys are walked in ascending order, so the first star is the one with the lowest id
    // in the lowest row.
    return { 2: this.stars[0], 3: this.confirmBtn, 4: this.changeBtn };
  }
}
WindowHelpId(58)(FateNewTalentPanel);
