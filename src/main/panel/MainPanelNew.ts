/*
 * Main screen variant that keeps the equipment hidden and moves the growth buttons into a popup.
 * Two buttons replace them: one opens the popup, the other the player's window, and each is
 * removed if it would lead nowhere. The equipment group unfolds only while a new piece flies to
 * its slot, then folds away again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { UIUtils } from '../../core/ui/UIUtils';
import { type DisplayObject, Ease, type Point, Tween } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import { hasHelmetNews } from '../../role/equip/pieceLook';
import { DEFAULT_HEAD, headOf } from '../../ui/people/look';
import { openWindow } from '../../ui/windows';
import { type DotsByButton, roleRules, ruleOf, screenDots } from './entries/entries';
import { MainScreen } from './MainScreen';

const SECOND = 1000;
/**
 * About 133 ms, used for both unfolding and folding.
 */
const UNFOLD = 400 / 3;
const FOLDED = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
const OPEN = { scaleX: 1, scaleY: 1, alpha: 1 };

export interface MainPanelNew extends MainPanelNewSkin {}
/** Main screen layout with a larger map. Equipment appears briefly when it changes. */
export class MainPanelNew extends MainScreen {
  protected override readonly redDots: DotsByButton = {
    ...screenDots(),
    yangchengBtn: [RedTrees.YangchengTree, 'Yangcheng'],
  };
  protected override readonly flightPace = 3;

  protected override skinApplied(): void {
    super.skinApplied();
    // The lock buttons open no system, so they must not keep the growth button alive. It stays
    // only if one of the other rules exists.
    const { lockBtn1: _1, lockBtn2: _2, ...grown } = roleRules();
    if (!Object.values(grown).some(ruleOf)) this.yangchengBtn.removeFromParent();
    if (!registry.has('PlayerInfoPanel')) this.equipBtn.removeFromParent();
  }

  protected override initUI(): void {
    super.initUI();
    const { yangchengBtn, equipBtn } = this;
    this._AddClick(yangchengBtn, () => openWindow('MainPanelNewEntrancePop', yangchengBtn));
    this._AddClick(equipBtn, () => openWindow('PlayerInfoPanel'));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // The first run of the timer comes after a second, hence the direct call below.
    this.AddTimer(SECOND, 0, this.showEquipDot);
    this.showEquipDot();
  }

  /** The button leads to the player's equipment and to his birthday present. */
  private showEquipDot(): void {
    const isBirthday = GameModules.RedManager.getKeyRedStatu(RedTrees.BirthdayRewardRedTree, 'BirthdayReward');
    UIUtils.ShowRedPoint(this.equipBtn, isBirthday || hasHelmetNews());
  }

  /**
   * Here a new level is heard even during a breakthrough, when the base class would keep it
   * silent.
   */
  protected override get isLevelUpHeard(): boolean {
    return true;
  }

  /** The chat below the tasks stays. */
  protected override get covers(): DisplayObject[] {
    return [...super.covers.filter((part) => part !== this.taskGroup), this.taskLayer, this.roleEntries];
  }

  protected override showRole(): void {
    super.showRole();
    const { avatar, avatarurl } = GameModules.PlayerInfoModel.getPlayerIconData() as Record<string, never>;
    // A picture address wins over a numbered avatar; an avatar of 0 without an address gives the
    // default head.
    this.equipBtn.icon = avatarurl || (avatar > 0 ? headOf(avatar).picture : DEFAULT_HEAD);
  }

  override flyEquipIconAnim(equip: Equip, from: Point, toPlan: boolean, done: () => void): void {
    const fly = (landed: () => void) => super.flyEquipIconAnim(equip, from, toPlan, landed);
    // The preset button is visible anyway, so this flight does not need the equipment group.
    if (toPlan) {
      fly(done);
      return;
    }
    const { equipGroup, equipPanel } = this;
    equipPanel.UpdateUI();
    equipGroup.visible = true;
    // The override drops a running tween of the group, so folding left over from the previous
    // piece cannot hide it again. The flight starts only at full scale, because the slot's
    // position is measured at that moment and would be wrong in a group scaled to 0.2.
    Tween.get(equipGroup, { override: true })
      .set(FOLDED)
      .to(OPEN, UNFOLD, Ease.powOut(8))
      .call(() =>
        fly(() => {
          done();
          // Becomes invisible only after the folding has ended, or the animation would not be
          // seen.
          Tween.get(equipGroup, { override: true }).to(FOLDED, UNFOLD, Ease.powOut(8)).set({ visible: false });
        }),
      );
  }

  override GetGuideTarget(): ReturnType<MainScreen['GetGuideTarget']> {
    return { ...super.GetGuideTarget(), 500: this.yangchengBtn, 600: this.equipBtn };
  }
}
