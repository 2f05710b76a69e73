/*
 * Shows one selected bloodline and lets the player equip, share or inspect it. The selection is
 * the static `curUid`, so it is shared by all instances. `refresh` first repairs the selection,
 * then updates the strip and the buttons, and hands the record to `showDetail`, which fills the
 * labels and lists from the record and the config tables. Taps on the strip and the observed
 * messages lead back to `refresh`. The equip button only sends a request; the view changes when
 * the model announces the result.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import type { DisplayObject } from '../../engine';
import { showStanding } from '../../ui/spine';
import { ItemWayView } from '../../ui/trade';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { BloodlineEchoPanel } from './BloodlineEchoPanel';
import { BloodlineHandBookView } from './BloodlineHandBook';
import type { BloodlineData } from './BloodlineModel';
import { BloodlineStarScorePanel } from './BloodlineStarScorePanel';
import { linesOf, nameOf } from './describe';
import { gradeAttributes, refinedAttributes, rowOf, skillsAt } from './rules';

const ABOUT = 38;
/** Default source item of bloodlines. */
const SOURCE = 27_001;

export interface BloodlineDetailPanel extends BloodlineDetailPanelSkin {}
/** A bloodline with its tier, skills and attributes, below the list of all bloodlines. */
export class BloodlineDetailPanel extends BaseView {
  static override get NAME(): string {
    return say('血脉');
  }
  /** Bloodline selected here and on the refining page; 0 for none. Stays selected after the window closes. */
  static curUid = 0;

  /** Keeps the selected bloodline if it still exists, else selects the equipped one. */
  static setCurUid(): void {
    const { BloodlineModel: model } = GameModules;
    if (model.getBloodlineDataByUid(BloodlineDetailPanel.curUid)) return;
    // Without an equipped bloodline the first owned one is taken, and an empty list gives 0, so
    // callers must still expect that nothing is selected.
    BloodlineDetailPanel.curUid = model.getCurWearUId() || (model.getBloodlineList()[0]?.uid ?? 0);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const windows = GameModules.ViewManager;
    // The uid is read at the tap, not when the listener is added, so the scores belong to the
    // bloodline selected at that moment.
    const openScores = () => windows.open(BloodlineStarScorePanel, BloodlineDetailPanel.curUid);
    this._AddClick(this.handBookBtn, () => windows.open(BloodlineHandBookView));
    this._AddClick(this.echoBtn, () => windows.open(BloodlineEchoPanel));
    this._AddClick(this.shareBtn, this.share);
    this._AddClick(this.tierGroup, openScores);
    this._AddClick(this.starHelpBtn, openScores);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(ABOUT));
    // `SOURCE` is used only if the config or its `source` is missing; a configured 0 would be
    // kept.
    this._AddClick(this.getBtn, () =>
      windows.open(ItemWayView, GameModules.Config.BloodlineBaseConfig?.source ?? SOURCE),
    );
    this._AddClick(this.wearBtn, () => {
      if (this.bloodline && !this.bloodline.isOutbound) GameModules.BloodlineModel.sendWear(this.bloodline.uid);
    });
    this.strip.choose = (uid) => {
      // Must be stored before `refresh`, which reads `curUid`. The strip gets false for `scrolls`
      // here, while updates by message use the default true.
      BloodlineDetailPanel.curUid = uid;
      this.refresh(false);
    };
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.BLOODLINE_REFINING_WEAR_UPDATE, () => this.refresh());
    this.observe(MessageDef.BLOODLINE_INFO_UPDATE, () => this.refresh());
    this.refresh();
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'BloodlineHandBook', this.handBookBtn);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('BloodLineFirstChargeIconRule')!);
  }

  private get bloodline(): BloodlineData | null {
    // Looked up by uid at each access, so a bloodline that was consumed or replaced in the
    // meantime is not held on to.
    return GameModules.BloodlineModel.getBloodlineDataByUid(BloodlineDetailPanel.curUid);
  }

  private refresh(scrolls = true): void {
    BloodlineDetailPanel.setCurUid();
    const { bloodline } = this;
    this.strip.show(BloodlineDetailPanel.curUid, scrolls);
    // The equip button and `wornGroup` exclude each other, and without a bloodline both are
    // hidden. The button also leaves the layout, so it takes up no space.
    this.wearBtn.visible = this.wearBtn.includeInLayout = !!bloodline && !bloodline.isOutbound;
    this.wornGroup.visible = !!bloodline?.isOutbound;
    this.shareBtn.visible = !!bloodline;
    if (bloodline) this.showDetail(bloodline);
  }

  private showDetail(bloodline: BloodlineData): void {
    const { id, quality, element, tierLv, refineList, refineMaxLevel, starScore, nextScore } = bloodline;
    const tables = GameModules.Config;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(quality);
    this.elementIcon.source = ResDataPath.GetElementIcon(element);
    this.nameLabel.text = nameOf(bloodline);
    QualityUtil.setLabelQualityStyle(this.nameLabel, quality);
    showStanding(this.spine, rowOf(tables, bloodline)?.appearId);
    this.tierCell.data = { tier: tierLv };
    this.starList.show(refineList, refineMaxLevel);
    this.starBar.maximum = nextScore;
    // A score above the next threshold is cut to it: with 130 points and a threshold of 100 the
    // bar gets 100.
    this.starBar.setValueNow(Math.min(starScore, nextScore));
    this.skillList.updateData(skillsAt(tables, id, tierLv));
    // These attributes depend only on quality and tier, so two bloodlines equal in both show the
    // same list; the refined ones below come from the record itself.
    this.gradeList.updateData(linesOf(gradeAttributes(tables, quality, tierLv)));
    const refined = linesOf(refinedAttributes(bloodline));
    this.refineList.updateData(refined);
    Util.setIncludeInLayoutVisible(this.refineList, refined.length > 0);
    Util.setIncludeInLayoutVisible(this.noneLab, !refined.length);
  }

  private share(): void {
    const { curUid: uid } = BloodlineDetailPanel;
    // The uid is taken before the channel is chosen, so a change of the selection in between does
    // not change what is shared.
    if (uid > 0)
      openWindow('ShareSelectionView', (channel: number) =>
        GameModules.ShareModel.sendShareData(Share.Bloodline, [uid], channel),
      );
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Target 2 is undefined as long as the skill list has no child.
    return { 1: this.wearBtn, 2: this.skillList.children[0], 3: this.helpBtn };
  }
}
