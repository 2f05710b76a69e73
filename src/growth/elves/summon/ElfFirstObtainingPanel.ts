/*
 * Presents a single elf: title, backgrounds, animated figure, name, race, jobs, description and
 * skills. Opening stores the callbacks and fills the window from the config tables. Each way of
 * closing ends in the same place, which first lifts the summon pause and then calls the caller's
 * continuation, so a queue of presentations can go on from there.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { playShowcase } from '../../../ui/popups/showcase/Showcase';
import { showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { figureOf, highestSkills, nameOf, raceIcon, STANDS, shareElf } from '../describe';
import { raceOf, rowOf } from '../rules';

export interface ElfFirstObtainingPanel extends ElfFirstObtainingPanelSkin {}
/** Shows a new elf with its background and an attack animation. The caller continues when the player closes the window. */
export class ElfFirstObtainingPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private elfId = 0;
  private closed: (() => void) | undefined;
  private skip: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    this._AddClick(this.btnShare, () => shareElf(this.elfId));
    this._AddClick(this.skipBtn, () => {
      // Must come before closing: `skip` shortens the caller's queue, and the continuation run on
      // closing relies on the shortened one.
      this.skip?.();
      this.CloseSelf();
    });
  }

  /** `skip` is called if the player skips the following elves. */
  protected override OnOpen(id = 0, isFirst = false, then?: () => void, skip?: () => void): void {
    // Callbacks that were not passed are stored as undefined, which replaces those of an earlier
    // opening.
    Object.assign(this, { elfId: id, closed: then, skip });
    this.titleLab.text = isFirst ? say('初次相遇') : say('妖灵现身');
    this.imgFirst.visible = isFirst;
    this.btnShare.visible = id > 0;
    // The button appears only if the caller has something left to skip.
    this.skipBtn.visible = !!skip;
    this.introduce(id);
    playShowcase([this.titleSp], this.subjectGroup, this.panelGroup);
  }

  private introduce(id: number): void {
    const { Config: tables } = GameModules;
    const row = rowOf(tables, id);
    // For an id without a config row both groups are hidden and the rest is left out, while the
    // title set before remains.
    this.subjectGroup.visible = this.panelGroup.visible = !!row;
    if (!row) return;
    const { name, racesBg } = tables.ElfBaseConfig ?? {};
    const race = raceOf(tables, id);
    if (row.sound) GameModules.SoundManager?.PlayEffect(row.sound);
    this.bg0.source = racesBg?.[race] ?? '';
    this.bg1.source = row.drawShow ?? '';
    showStanding(this.spHero, figureOf(id), STANDS);
    // Queued one after the other: the entrance once, one attack, then the standing animation.
    this.spHero.play('admission', 1).add('m_attack_1', 1).add(STANDS, 0);
    this.imgQuality.source = ResDataPath.GetQualityIconBg(row.quality);
    this.nameLab.text = nameOf(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    this.imgElementIcon.source = raceIcon(id);
    this.labRace.text = text(name?.[race] ?? 0);
    this.jobList.updateData(row.jobs.map((type) => ({ type })));
    this.descLab.textFlow = parseMarkup(text(tables.AssetsConfig?.[id]?.desc ?? 0));
    this.listElfSkill.updateData(highestSkills(id));
  }

  protected override OnClose(): void {
    super.OnClose();
    // Sent on every closing, also after a skip, and before the continuation, so listeners are
    // resumed by the time the caller opens the next window.
    MessageCenter.ins().dispatchImmediate(MessageDef.ELF_SUMMON_PAUSE, false);
    this.closed?.();
  }
}
