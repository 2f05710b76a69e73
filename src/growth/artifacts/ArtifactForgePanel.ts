/*
 * Shows one artifact with its skill, chances and cost, and forges it. The selection window reports
 * the chosen uid by message, and the panel looks the artifact up again whenever it needs it. A
 * click runs through forge(), possibly a question, and send(); the reply comes back as the
 * ARTIFACT_FORGE message with the outcome. showOutcome() then plays the hammer and only afterwards
 * redraws. Meanwhile isBusy blocks further requests and the redraws caused by playerChanged().
 */
import type { ActivityArtifactForgeUpData } from '../../activity/forgeUp';
import { FORGE_UP } from '../../activity/forgeUp/rules';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { Ease, Tween } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { askInTurn } from '../../ui/popups';
import { playOnce } from '../../ui/spine';
import { openWindow, showWayTo } from '../../ui/windows';
import { callOut } from './banner';
import { countTo, type SkillWords } from './cells';
import { allLines, forgedWords, wordsOfGroup } from './describe';
import { canForge, forgeChances, forgeCost, forgesLeft, luckyExtras } from './growing';
import { mineSells } from './habits';
import { Forged } from './messages';
import { type Artifact, ArtifactType, skillFits, typeOf } from './rules';
import { ArtifactForgeSkillListShow, ArtifactSelect } from './selection';

const CHANCES = 30035019; // 增加一星 {0}，契合器魂 {1}
const TRIES = 30035020; // 还可锻造{0}次
const NO_MORE = 30035029; // 这件法宝已不能再锻造
/** The pack that is offered when materials are missing. */
const PACK = 6;
const SHARE = 'ShareSelectionView';
const SHOWN_QUALITY = 7;
/** Animation of the hammer: rotations in degrees, durations in ms. */
const [RAISED, DOWN, FALLS, RISES] = [-65, 12, 120, 180];
const MOST_BLOWS = 4;

/** Result texts. */
const outcomes = {
  [Forged.Other]: 'sp_ui_shenbing_duancheng',
  [Forged.Found]: 'sp_ui_shenbing_qihe',
  [Forged.Lost]: 'sp_ui_shenbing_shiqi',
};

const tables = () => GameModules.Config;

/** The data of the forging event while it is running. */
function festival(): ActivityArtifactForgeUpData | null {
  const data = registry.get('ActivityArtifactForgeUpData')?.getActivityData() ?? null;
  // An event without time left counts as not running.
  return data?.getActivityTimeRemaining() ? data : null;
}
/**
 * The bonus is shown only if there is one: 20 and 5 give "20%(+5%)", 20 and 0 give "20%".
 */
const chanceText = (percent: number, more: number): string => `${percent}%${more > 0 ? `(+${more}%)` : ''}`;

/** Possible skills, for artifacts of the first type if none is selected. */
const examples = (): SkillWords[] =>
  Object.values(tables().ArtifactForgeSkillConfig ?? {}).flatMap((rows) => {
    // Rows without a skill of this quality for the first type are skipped.
    const group = rows?.[SHOWN_QUALITY]?.[ArtifactType.Main]?.skillGroupId;
    return group ? [wordsOfGroup(group, SHOWN_QUALITY)] : [];
  });

export interface ArtifactForgePanel extends ArtifactForgePanelSkin {}
/** Forges a skill for an artifact, or a better one. */
export class ArtifactForgePanel extends BaseView {
  /**
   * 0 means that nothing is selected; the model finds no artifact for it.
   */
  private uid = 0;
  /** True until the reply arrived and its animation ended. */
  private isBusy = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const button of [this.selectBtn, this.changeBtn])
      this._AddClick(button, () => openWindow(ArtifactSelect, this.uid));
    this._AddClick(this.skillsBtn, () => openWindow(ArtifactForgeSkillListShow, this.uid));
    this._AddClick(this.festivalBtn, () => openWindow('ArtifactForgeUpProbability'));
    this._AddClick(this.forgeBtn, this.forge);
    this._AddClick(this.shareBtn, () => {
      const { artifact } = this;
      if (artifact)
        openWindow(SHARE, (channel) =>
          GameModules.ShareModel?.sendShareData(Share.Artifact, [typeOf(tables(), artifact), artifact.uid], channel),
        );
    });
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('ForgeLimitPackageIconRule') as never);
  }

  protected override OnOpen(): void {
    dispatch(MessageDef.ARTIFACT_TAB_SELECTED, 1);
    // The panel may have been closed during a request or an animation, so it starts unblocked each
    // time.
    this.isBusy = false;
    this.observe(MessageDef.ARTIFACT_FORGE_SELECTED, (chosen) => {
      this.uid = chosen;
      this.refresh();
    });
    this.observe(MessageDef.ARTIFACT_FORGE, (outcome) => void this.showOutcome(outcome));
    for (const event of [MessageDef.ARTIFACT_LOCK, MessageDef.ARTIFACT_WEAR_EQUIP, MessageDef.ARTIFACT_UPGRADE])
      this.observe(event, () => this.refresh());
    showWayTo(this.shareBtn, SHARE);
    // Goes through playerChanged() and not straight to refresh(), so that an update of the event
    // waits for a running animation.
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${FORGE_UP}`, this.playerChanged);
    this.refresh();
  }

  protected override playerChanged(): void {
    // The model stores the new skill before the hammer falls. A redraw now would give the result
    // away; showOutcome() makes up for it at the end.
    if (!this.isBusy) this.refresh();
  }

  private get artifact(): Artifact | null {
    return GameModules.ArtifactModel.getArtifactDataByUId(this.uid);
  }

  private refresh(): void {
    const { artifact } = this;
    Util.setIncludeInLayoutVisible(this.festivalBtn, !!festival());
    this.currentState = artifact ? 'selected' : 'notSelected';
    // An artifact that no longer exists ends here as well, since the getter then gives null.
    if (!artifact) {
      this.examples.updateData(examples());
      return;
    }
    this.showComp.show(artifact);
    this.attrList.updateData(allLines(artifact));
    const skill = forgedWords(artifact);
    this.skillList.updateData(skill ? [skill] : []);
    Util.setIncludeInLayoutVisible(this.noSkillLab, !skill);
    const isOpen = canForge(tables(), artifact, GameServer.serverTimeMilli);
    const cost = forgeCost(tables(), artifact);
    const { star, fit } = forgeChances(tables(), artifact);
    // Outside the event the extras are worked out from an empty map.
    const more = luckyExtras(tables(), artifact, festival()?.ArtifactForgeUpMap ?? {});
    this.chanceLab.text = text(CHANCES, chanceText(star, more.star), chanceText(fit, more.fit));
    this.leftLab.text = text(TRIES, forgesLeft(tables(), artifact));
    const show = Util.setIncludeInLayoutVisible;
    for (const part of [this.chanceLab, this.costGroup]) show(part, isOpen);
    // A missing cost and a cost of 0 look the same here: the item is hidden and the label for free
    // forging appears.
    show(this.costItem, !!cost?.count);
    if (cost?.count) this.costItem.setPropData(cost);
    show(this.freeLab, !cost?.count);
    show(this.timeGroup, isOpen && artifact.forgeTime > 0);
    // When the time is up the selection is dropped, and the panel returns to the example skills.
    // Artifacts without a time limit pass 0.
    countTo(this.timeLab, isOpen ? artifact.forgeTime : 0, () => {
      this.uid = 0;
      this.refresh();
    });
    Util.setGray(this.forgeBtn, !isOpen);
  }

  private forge(): void {
    const { artifact } = this;
    if (!artifact || this.isBusy) return;
    const cost = forgeCost(tables(), artifact);
    // Checked against the server's clock again, because the time may have run out since the last
    // redraw.
    if (!cost || !canForge(tables(), artifact, GameServer.serverTimeMilli)) {
      tip(NO_MORE);
      return;
    }
    const { id, count } = cost;
    // The mine is asked first; if it takes over, the check for materials and its offer do not run.
    if (mineSells(id, count) || !GameModules.ItemModel.checkItemEnough(id, count, true, 1, PACK, artifact.uid)) return;
    const isRisky = skillFits(tables(), artifact);
    // The uid is fixed at the click, so a change of the selection while the question is open does
    // not redirect the forging.
    askInTurn(
      [isRisky && { text: say('现在的器魂与法宝契合，再次锻造可能失去它。确定继续吗？'), key: 'ArtifactForgeFits' }],
      () => this.send(artifact.uid),
    );
  }

  private send(uid: number): void {
    // Needed a second time, as the question may have been open for a while since the check in
    // forge().
    if (this.isBusy) return;
    this.isBusy = true;
    // This callback runs only on failure. After a success, showOutcome() lifts the block.
    GameModules.ArtifactModel.sendArtifactForge(uid, () => {
      this.isBusy = false;
    });
  }

  /** Plays the hammer animation; one more hit per star. */
  private strike(times: number): Promise<void> {
    return new Promise((resolve) => {
      const tween = Tween.get(this.hammerImg, { override: true }).set({ visible: true, rotation: RAISED });
      // The loop only queues the steps, which then play one after another: two hits take 2 × (120
      // + 180) = 600 ms.
      for (let i = 0; i < times; i++)
        tween
          .to({ rotation: DOWN }, FALLS, Ease.cubicIn)
          .call(() => GameModules.SoundManager?.PlayEffect('effect_artifactForge_mp3'))
          .to({ rotation: RAISED }, RISES, Ease.cubicOut);
      tween.set({ visible: false }).call(() => resolve());
    });
  }

  /** Plays the effects, then shows the result. */
  private async showOutcome(outcome: Forged): Promise<void> {
    // The artifact already has its new stars here: none gives 1 hit, 2 stars give 3, and 5 stars
    // stay at 4.
    await this.strike(Math.min(MOST_BLOWS, 1 + (this.artifact?.skillLv ?? 0)));
    await playOnce(this.forgeEff);
    // Comes before the check for a closed panel, so that closing it during the animation does not
    // leave the block in place.
    this.isBusy = false;
    if (!this.m_IsOpen) return;
    // Catches up on the redraws that were held back while the panel was busy.
    this.refresh();
    callOut(this.bannerSp, outcomes[outcome]);
  }
}
