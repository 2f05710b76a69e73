/*
 * Shows the elf chosen in the shared `shown` record and lets the player buy its next star.
 * Everything visible is rebuilt by refresh, which the messages about elves trigger. An upgrade
 * runs from rise through payment to the request; after that, ELF_UP_UPDATA starts the effects,
 * while the request's callback schedules the result window. For an awakening, the `waking` mark
 * holds back the new figure until the screen has darkened. Closing the view brings a pending
 * result forward, so it isn't lost.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { type DisplayObject, Ease, type SoundChannel, Tween } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { whenFree } from '../../../ui/interruptions';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import type { SkillItem } from '../../../ui/skills';
import { playOver, showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import {
  figureOf,
  levelText,
  nameOf,
  natureOf,
  raceIcon,
  STANDS,
  STANDS_AWAKE,
  shareElf,
  skillLook,
} from '../describe';
import { shownAttributes } from '../heroInfo/texts';
import type { StarUp } from '../results';
import { raceOf, rowOf } from '../rules';
import { ElfUpgradesResultView } from '../Showcases';
import { payForElf } from './pay';
import { shown } from './shown';

const STARS = 30095019; // 升星
const SKILLS = 30095031; // 升星
const WAKES = 30095020; // 觉醒
const ABOUT = 30095049; // 每升一星，妖灵的属性都会提升；每五星提升一次技能。 升到十星时觉醒，可以强化专…
const SOON_BETTER = 30095114; // 本次升星可提升技能
/** Skins of the button for stars with and without a new skill level or the awakening. */
const [SPECIAL, ORDINARY] = ['SecondaryButtonSkin', 'PrimaryButtonSkin'];
/** Times in ms of the awakening (darkening, flash, result) and of a skill upgrade. */
const [DARK, FLASH, WAKING, BETTER] = [300, 600, 1100, 500];

export interface ElfUpgradesView extends ElfUpgradesViewSkin {}
/** An elf with its skills and attributes, and the next star. */
export class ElfUpgradesView extends BaseView {
  static override NAME = STARS;

  static checkRedPoint(): boolean {
    const { ElfModel: model } = GameModules;
    return !!model.getInfo()?.elfData.some(({ id }) => model.checkIsUpgrades(id));
  }

  /** Currently displayed figure. */
  private standing = '';
  /** Elf that is being awakened, from the request to the end of the animation. Its stars cannot be upgraded yet. */
  private waking = 0;
  /** Shows the team fight abilities instead of the normal ones. */
  private isBattleInfo = false;
  /**
   * Undefined before the first figure, null for an elf without a sound. Kept so that the voice can
   * be stopped on a change of elf or on closing.
   */
  private voice: SoundChannel | null | undefined;
  /** Shows the improved skills: after the animation, or when the player leaves. */
  private showResult: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.leftBtn, () => this.turn(GameModules.ElfModel.getInFrontElfById(shown.elfId)));
    this._AddClick(this.rightBtn, () => this.turn(GameModules.ElfModel.getNextElfById(shown.elfId)));
    this._AddClick(this.helpBtn, () => CommonDescPop.show({ descText: text(ABOUT), bindNode: this.helpBtn }));
    this._AddClick(this.shareBtn, this.share);
    this._AddStep(this.upBtn, RequestId.elfStarUp, this.rise);
    this._AddClick(this.switchBtn, () => {
      this.isBattleInfo = !this.isBattleInfo;
      this.refresh();
    });
  }

  protected override OnOpen(): void {
    // The arrow function keeps arguments of the message away from refresh, whose first parameter
    // would take them for hasRisen.
    this.observe(MessageDef.ELF_DATA_UPDATA, () => this.refresh());
    this.observe(MessageDef.ELF_TAB_DATA_UPDATA, () => this.refresh());
    this.observe(MessageDef.ELF_UP_UPDATA, this.risen);
    this.dark.alpha = 0;
    // Forgetting the figure makes the next refresh show it again and play its voice, even if the
    // elf is the same as last time.
    this.standing = '';
    this.waking = 0;
    this.isBattleInfo = false;
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override OnClose(): void {
    this.voice?.stop();
    // Runs a result whose delay has not yet ended. If it has already been shown, showResult is
    // undefined and nothing happens.
    this.showResult?.();
  }

  /** Does not restart an unchanged figure. */
  private stand(id: number, isAwake: boolean): void {
    const standing = `${id} ${isAwake}`;
    if (standing === this.standing) return;
    // The space after the id stops an id from matching a longer one that begins with it. From
    // "156501 false" to "156501 true" the elf is the same, so the figure changes but the voice is
    // not played again.
    const isOther = !this.standing.startsWith(`${id} `);
    this.standing = standing;
    const row = rowOf(GameModules.Config, id);
    showStanding(this.spine, figureOf(id), isAwake ? STANDS_AWAKE : STANDS);
    if (!isOther) return;
    this.voice?.stop();
    this.voice = row?.sound ? GameModules.SoundManager?.PlayEffect(row.sound) : null;
  }

  private turn(elf: { id: number } | undefined): void {
    if (!elf) return;
    // The choice is written before the message goes out, because observers such as this view read
    // `shown` when they refresh.
    shown.elfId = elf.id;
    dispatch(MessageDef.ELF_TAB_DATA_UPDATA);
  }

  private refresh(hasRisen = false): void {
    const { ElfModel: model, Config: tables } = GameModules;
    const { elfId: id } = shown;
    const [elf, row] = [model.getElfDataById(id), rowOf(tables, id)];
    if (!elf || !row) return;
    this.hall.source = tables.ElfBaseConfig?.racesBg[raceOf(tables, id)] ?? '';
    this.emblem.source = row.drawShow ?? '';
    // During an awakening the model may already report the elf as awake, but the old figure stays
    // until stopWaking clears the mark.
    this.stand(id, elf.awake > 0 && this.waking !== id);
    this.showSides(id, elf.star);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    this.raceImg.source = raceIcon(id);
    this.nameLab.text = nameOf(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    this.natureLab.text = natureOf(id);
    this.starRow.star = elf.star;
    this.levelLab.text = levelText(elf.star);
    this.leftBtn.visible = !!model.getInFrontElfById(id);
    this.rightBtn.visible = !!model.getNextElfById(id);
    this.skillList.updateData(elf.skillList.map((skill) => skillLook(elf, skill)));
    const isTop = model.checkIsMaxStar(id);
    const next = model.getElfCurAttr(id, elf.star + 1);
    // Only risen passes hasRisen, and by then elf.star is the new star, so the gain is looked up
    // from the star before it.
    const risen = hasRisen ? model.getElfUpAttr(id, elf.star - 1) : {};
    this.attrList.updateData(
      Object.entries(model.getElfCurAttr(id, elf.star)).map(([key, val]) => ({
        id: Number(key),
        val,
        val2: isTop ? -1 : next[key],
        hasRisen: risen[key],
      })),
    );
    this.showNext(id, elf.star, isTop);
  }

  /** Switches between the two sides. The second one exists only if team fights are available. */
  private showSides(id: number, star: number): void {
    const { isBattleInfo } = this;
    this.switchBtn.visible = shownAttributes().length > 0;
    this.switchBtn.label = isBattleInfo ? say('看属性') : say('看斗法');
    this.ownGroup.visible = !isBattleInfo;
    this.fighterGroup.visible = isBattleInfo;
    if (isBattleInfo) this.fighter.show(id, 0, star, false);
  }

  private showNext(id: number, star: number, isTop: boolean): void {
    const { ElfModel: model, Config: tables } = GameModules;
    // Without tables, awakeCond 0 matches no next star, since that is at least 1 for stars from 0
    // up, and skillLevelCond 1 makes every star a skill step.
    const { awakeCond = 0, skillLevelCond = 1 } = tables.ElfBaseConfig ?? {};
    const next = star + 1;
    // With a skill step of 5 and awakening at 10, an elf with 4 stars gets the skill label and
    // hint. With 9 stars both conditions hold: the awakening wins the label, but the hint about
    // skills still appears.
    const isStep = next % skillLevelCond === 0;
    Util.setIncludeInLayoutVisible(this.costGroup, !isTop);
    Util.setIncludeInLayoutVisible(this.fullLab, isTop);
    const [cost] = model.getNextStarConsumesById(id) ?? [];
    // The two groups are switched before this return, so an elf at its last star still shows the
    // full label.
    if (isTop || !cost) return;
    this.costItem.setPropData(cost);
    this.upBtn.skinName = isStep || next === awakeCond ? SPECIAL : ORDINARY;
    this.upBtn.label = text(next === awakeCond ? WAKES : isStep ? SKILLS : STARS);
    this.hintLab.text = isStep ? text(SOON_BETTER) : '';
    UIUtils.ShowRedPoint(this.upBtn, model.checkIsUpgrades(id));
  }

  private rise(): void {
    const { ElfModel: model } = GameModules;
    const { elfId: id } = shown;
    const costs = model.getNextStarConsumesById(id);
    if (!costs || this.waking === id) return;
    payForElf(id, costs, 'ElfUp', () => {
      // Worked out before the request is sent, since the answer raises the star in the model. The
      // star is read here and not in rise because the player may first have to answer a question.
      const wakes = (model.getElfDataById(id)?.star ?? 0) + 1 === GameModules.Config.ElfBaseConfig?.awakeCond;
      const done = (summary: StarUp | null): void => {
        if (summary) this.tellResult(summary, wakes ? WAKING : BETTER);
      };
      // The mark is set only if the request was really sent; otherwise nothing would clear it and
      // the elf would stay blocked in rise.
      if (model.sendStarUp(id, done, () => this.stopWaking()) && wakes) this.waking = id;
    });
  }

  /** Uses fixed times, independent of the effects. */
  private risen(summary: StarUp | null): void {
    const { elfId: id } = shown;
    const wakes = this.waking === id;
    // The elf being awakened is no longer the one on display, so no animation will run to clear
    // its mark.
    if (!wakes) this.waking = 0;
    // The mark is still set here during an awakening, so this refresh updates the numbers but
    // keeps the old figure.
    this.refresh(true);
    void playOver(this.starRow, 'sp_ui_anniu_flash');
    GameModules.SoundManager?.PlayEffect('common_levelup_1_mp3');
    if (wakes) this.wake();
    // Cells hide their light when they get new data.
    this.skillList.validateNow();
    // The player may have turned to another elf meanwhile.
    const improved = summary?.id === id ? Object.values(summary.skillList) : [];
    for (const [i, { startLv, endLv }] of improved.entries())
      if (endLv > startLv) void (this.skillList.children[i] as SkillItem | undefined)?.playLightSpine();
  }

  private tellResult(summary: StarUp, delay: number): void {
    // After a quick next star, both results are shown one after the other.
    this.showResult?.();
    // Clears itself first, so that neither the timer nor OnClose can show the same result twice.
    const show = (): void => {
      this.showResult = undefined;
      whenFree(() => GameModules.ViewManager.AddQueueOpen(ElfUpgradesResultView, summary));
    };
    this.showResult = show;
    // The comparison makes an outdated timer harmless: if a newer result has taken the place, this
    // one was already shown. A view that is closed by now gets no delay at all.
    if (this.m_IsOpen) this.AddTimer(delay, 1, () => this.showResult === show && show());
    else show();
  }

  private wake(): void {
    // Darkens until 300 ms, stays dark until 1100 and is clear again at 1400. The figure changes
    // at 600, while the screen is dark, and the result follows from 1100 on.
    Tween.get(this.dark, { override: true })
      .to({ alpha: 0.7 }, DARK)
      .wait(WAKING - DARK)
      .to({ alpha: 0 }, DARK, Ease.sineOut);
    void playOver(this.spot, 'sp_ui_ruchang');
    TimerManager.ins().doTimer(FLASH, 1, this.stopWaking, this);
  }

  private stopWaking(): void {
    // Must precede the refresh, which would otherwise still show the old figure. It serves both
    // the end of the animation and the callback handed to sendStarUp.
    this.waking = 0;
    if (this.m_IsOpen) this.refresh();
  }

  private share(): void {
    shareElf(shown.elfId);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.upBtn };
  }
}
