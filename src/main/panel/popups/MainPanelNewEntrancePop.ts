/*
 * Shows the growth buttons in a panel that is placed from the button passed to OnOpen. Buttons
 * without a rule are taken out when the skin is applied; the hooks for rules and red dots then
 * skip whatever has no parent. That removal therefore has to come first.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import type { RoleButton } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { roleDots, roleRules, ruleOf } from '../entries/entries';
import { showTip, valhallaTip } from '../entries/entryTips';

/** Distance in px from the panel's edge to the centre of its button. */
const REACH = 64;

type Name = RoleButton;

export interface MainPanelNewEntrancePop extends MainPanelNewEntrancePopSkin {}
/** All growth systems, in a panel above a button of the main screen. */
export class MainPanelNewEntrancePop extends BaseEuiView {
  static override IS_MENU = true;

  static closePanel(): void {
    // Lets callers ask for closing without knowing whether the panel is open.
    if (GameModules.ViewManager.isShow(MainPanelNewEntrancePop)) GameModules.ViewManager.close(MainPanelNewEntrancePop);
  }

  protected override skinApplied(): void {
    super.skinApplied();
    for (const [name, rule] of Object.entries(roleRules()))
      if (!ruleOf(rule)) this.showGr[name as Name].removeFromParent();
  }

  protected override initUI(): void {
    this.popAniTarget = this.btnGr;
    this.showGr.showAll();
    this._AddClick(this.bgImage, () => this.CloseSelf());
  }

  protected override OnOpen(button: DisplayObject): void {
    this.atEachSize(() => {
      // The middle of the button's upper edge, converted from stage to panel coordinates.
      const top = button.localToGlobal(button.width / 2, 0);
      const { x, y } = this.globalToLocal(top.x, top.y);
      // With a width of 750 and x = 600 the right distance is 750 - 600 - 64 = 86. At x = 700 it
      // would be -14, so the minimum of 14 applies.
      this.btnGr.right = Math.max(14, this.width - x - REACH);
      this.btnGr.bottom = this.height - y;
    });
    const showTips = () => showTip(this.showGr.valhallaBtn, valhallaTip);
    this.observe(MessageDef.VALHALLA_FORMATION_WASH_TIP_UPDATE, showTips);
    // The observer reacts to later messages, so the present state needs this direct call.
    showTips();
  }

  protected override initRuleIcons(): void {
    for (const [name, ruleName] of Object.entries(roleRules())) {
      const [button, rule] = [this.showGr[name as Name], ruleOf(ruleName)];
      if (rule && button.parent) this.addIconRule(button, rule);
    }
  }

  protected override initRedTarget(): void {
    for (const [name, [tree, id]] of Object.entries(roleDots())) {
      const button = this.showGr[name as Name];
      // Binding depends on the parent alone, so a dot is not bound to a button that was taken out.
      if (button.parent) this.bindRedNode(tree, id, button);
    }
  }

  GetGuideTarget(): ReturnType<MainPanelNewEntrancePop['showGr']['guideTargets']> {
    return this.showGr.guideTargets();
  }
}
