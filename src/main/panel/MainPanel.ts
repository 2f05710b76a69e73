/*
 * Extends the common main screen with a second row of growth buttons that takes turns with the
 * equipment panel. The rules and red dots declared here are applied by the base class, which finds
 * the buttons by name through the holders. Opening, a tap on the arrow and system unlocks all lead
 * to changeRoleBtnShowState, which keeps the row, the equipment and the arrow's red dot in step.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { UIUtils } from '../../core/ui/UIUtils';
import type { DisplayObject } from '../../engine';
import { type DotsByButton, roleDots, roleRules, ruleOf, screenDots, screenRules } from './entries/entries';
import { farmTip, guildTip, showTip, valhallaTip } from './entries/entryTips';
import { MainScreen } from './MainScreen';
import { playEntrance } from './moments/entrance';
import { redeemGiftCode } from './moments/hostGifts';

const PET_SOULS = 231;
/** Systems whose buttons are in the second row. */
const SECOND_ROW = [System.Artifacts, System.Valhalla, System.Bloodlines, System.Curios, System.Elves];
const FORMATION_ITEM = 7;

export interface MainPanel extends MainPanelSkin {}
/** The main screen with the player's equipment and growth systems. */
export class MainPanel extends MainScreen {
  protected override readonly entryRules = { ...screenRules(), ...roleRules() };
  protected override readonly redDots: DotsByButton = {
    ...screenDots(),
    ...roleDots(),
    headGroup: [RedTrees.BirthdayRewardRedTree, 'BirthdayReward'],
  };
  protected override readonly tips = [farmTip, guildTip, valhallaTip];
  /** Whether the second row of growth buttons is expanded. */
  isShowRoleBtn = false;

  /**
   * Names are searched in this order and the first match wins. Without the added group, the growth
   * buttons in it would get neither rules nor red dots.
   */
  protected override get holders(): DisplayObject[] {
    return [...super.holders, this.middleBottomBtnGroup];
  }

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.middleBottomBtnGroup.arrowBtn, () => this.changeRoleBtnShowState(!this.isShowRoleBtn));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.changeRoleBtnShowState(false);
    // This unlock changes the arrangement of the row, not whether it is expanded, so the current
    // state is applied again.
    this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${PET_SOULS}`, () =>
      this.changeRoleBtnShowState(this.isShowRoleBtn),
    );
    // A new system must be seen.
    for (const system of SECOND_ROW)
      this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${system}`, () => this.changeRoleBtnShowState(true));
  }

  protected override showRole(): void {
    super.showRole();
    // The zeros come after the spread and so replace the player's real level and title in this
    // icon.
    this.headIcon.data = { ...GameModules.PlayerInfoModel.getPlayerIconData(), lv: 0, title: 0 };
  }

  /** The second row covers half of the equipment. */
  changeRoleBtnShowState(unfolded: boolean): void {
    const { middleBottomBtnGroup: group, equipPanel } = this;
    const withPetSoul = GameModules.UnlockSystem.isSystemUnlock(PET_SOULS);
    this.isShowRoleBtn = unfolded;
    equipPanel.setShowState(!unfolded);
    if (unfolded) {
      // The arrow's dot stands for the buttons hidden in the folded row. Once they are visible, it
      // is unbound first and then hidden, so that a later change in the tree cannot light it
      // again.
      GameModules.RedManager?.unbindRedTreeNode(RedTrees.YangchengTree, 'FoldedGrowth', group.arrowBtn);
      UIUtils.ShowRedPoint(group.arrowBtn, false);
    } else this.bindRedNode(RedTrees.YangchengTree, 'FoldedGrowth', group.arrowBtn);
    for (const button of group.middleBottomBtnGroup.children) this.getRuleIcon(button.hashCode)?.update();
    group.updateRoleBtn(withPetSoul);
    group.setShowState(unfolded, withPetSoul);
    const places: DisplayObject[] = [group.lockBtn1, group.lockBtn2];
    // Buttons without a rule have already been removed from their parent. If only the two lock
    // buttons remain, the whole group gives up its space in the layout; one further button keeps
    // it.
    const isUsed = group.middleBottomBtnGroup.children.some((button) => !places.includes(button));
    UIUtils.setIncludeInLayoutVisible(group, isUsed);
    showTip(group.valhallaBtn, valhallaTip);
  }

  /** Keep the avatar visible even if its target does not exist yet. */
  protected override initRuleIcons(): void {
    super.initRuleIcons();
    const Rule = ruleOf('HeadIconRule');
    if (!Rule) return;
    this.addIconRule(this.headGroup, Rule);
    UIUtils.SetClickEffect(this.headGroup, this.headIcon, 0.74, 0.82);
  }

  protected override arrive(): void {
    super.arrive();
    playEntrance((name) => this.entry(name));
    redeemGiftCode();
  }

  protected override get flyTargets(): Record<number, DisplayObject | undefined> {
    return { ...super.flyTargets, [FORMATION_ITEM]: this.middleBottomBtnGroup.formationBtn };
  }

  override GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const group = this.middleBottomBtnGroup;
    // Later entries win, so 500 is the arrow even if the group supplies that number too.
    return { ...super.GetGuideTarget(), ...group.guideTargets(), 500: group.arrowBtn };
  }
}
