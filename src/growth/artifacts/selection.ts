/*
 * Lets the player pick an artifact to forge and lists the skills that forging can give.
 * `ArtifactSelect` keeps only the chosen uid and rebuilds its rows from the model after a tap or
 * an observed event. A row whose countdown ends dispatches ARTIFACT_FORGE_TIME_END, which makes
 * the open window reload its list. Confirming dispatches the uid and closes the window; if nothing
 * can be forged, the player is led to the upgrade page instead.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { listWindow } from '../../ui/lists';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { countTo } from './cells';
import { allLines, elementWordsOf, forgedWords, levelOf, lookOf, nameOf, wordsOfGroup, wordsOfLine } from './describe';
import { forgesLeft } from './growing';
import { type Artifact, fitGroupOf, otherGroups, qualityOf, shownQuality, typeOf } from './rules';

const TRIES = 30035024; // 还可锻造{0}次
const NOTHING_CHOSEN = 30032739; // 请先选择一件法宝
const SKILLS = 30035026; // 技能一览
const tables = () => GameModules.Config;

export interface ArtifactSelectItem extends ArtifactSelectItemSkin {}
/** An artifact that can be forged, with the remaining time. */
export class ArtifactSelectItem extends ItemRenderer<{ artifact: Artifact; isChosen: boolean }> {
  protected override dataChanged(): void {
    const { artifact, isChosen } = this.data;
    this.currentState = isChosen ? 'chosen' : 'normal';
    this.tile.show(lookOf(artifact));
    this.nameLab.text = `${nameOf(artifact)}  ${levelOf(artifact)}`;
    QualityUtil.setLabelQualityStyle(this.nameLab, shownQuality(tables(), artifact));
    // Locked lines are inactive attributes, which the artifact does not grant at present.
    const gives = allLines(artifact).filter(({ lock }) => !lock);
    // Puts two attributes on a row: even indexes end in spaces, odd ones in a line break. Three
    // lines a, b, c give "a  b" and below it "c", with the trailing separator trimmed.
    this.attrLab.text = gives
      .map((line, i) => wordsOfLine(line) + (i % 2 ? '\n' : '  '))
      .join('')
      .trimEnd();
    const skill = forgedWords(artifact);
    this.skillLab.text = skill ? skill.name : say('尚未锻造');
    // An artifact without a forged skill gets no star places at all, rather than empty ones.
    this.starRow.places = skill?.most ?? 0;
    this.starRow.star = skill?.stars ?? 0;
    this.elementLab.text = elementWordsOf(artifact)?.name ?? '';
    this.leftLab.text = text(TRIES, forgesLeft(tables(), artifact));
    countTo(this.timeLab, artifact.forgeTime, () => dispatch(MessageDef.ARTIFACT_FORGE_TIME_END, artifact.uid));
  }
}

export interface ArtifactSelect extends ArtifactSelectSkin {}
/** Selection of the artifact to forge. */
export class ArtifactSelect extends BaseEuiView {
  /**
   * Uid of the chosen artifact, 0 for none. A uid still identifies the artifact after the list has
   * been rebuilt.
   */
  private chosen = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      this.chosen = (item as { artifact: Artifact }).artifact.uid;
      this.refresh();
    });
    this._AddClick(this.sureBtn, this.confirm);
    this._AddClick(this.raiseBtn, this.raise);
  }

  /** `uid` is the artifact that is selected so far. */
  protected override OnOpen(uid = 0): void {
    this.chosen = uid;
    // Both events can change which artifacts are forgeable, so the rows are fetched again instead
    // of being patched.
    for (const event of [MessageDef.ARTIFACT_FORGE_TIME_END, MessageDef.ARTIFACT_ADD_LIST_UPDATE])
      this.observe(event, () => this.refresh());
    this.refresh();
  }

  private get artifacts(): Artifact[] {
    return GameModules.ArtifactModel.getAllCanForgeArtifact();
  }

  private refresh(): void {
    const { artifacts } = this;
    this.list.updateData(artifacts.map((artifact) => ({ artifact, isChosen: artifact.uid === this.chosen })));
    const next = GameModules.ArtifactModel.getNextToForge();
    const level = tables().ArtifactBaseConfig?.forgeLevel ?? 0;
    // Names a concrete artifact to upgrade if the model has a candidate, and otherwise states the
    // general rule.
    this.emptyGroup.text = next
      ? say('把{0}升至{1}级，即可锻造', nameOf(next), level)
      : say('四品以上的法宝升至{0}级，才能锻造', level);
    Util.setIncludeInLayoutVisible(this.emptyGroup, !artifacts.length);
    // Raising is offered only if the list is empty and there is a candidate. It thus never appears
    // together with `sureBtn`.
    Util.setIncludeInLayoutVisible(this.raiseBtn, !artifacts.length && !!next);
    Util.setIncludeInLayoutVisible(this.sureBtn, artifacts.length > 0);
  }

  /** Shows the next artifact that can be forged on the page for upgrades. */
  private raise(): void {
    const next = GameModules.ArtifactModel.getNextToForge();
    this.CloseSelf();
    // The uid is sent only after `openWindow` has reported success, because the message is meant
    // for the page that was just opened.
    if (next && openWindow('ArtifactMainWin', registry.get('ArtifactUpgradePanel')))
      MessageCenter.ins().dispatchImmediate(MessageDef.ARTIFACT_RAISE_SELECTED, next.uid);
  }

  /** The selected artifact may be gone or its forging period over. */
  private confirm(): void {
    const { chosen } = this;
    // Asks the model again instead of relying on the displayed rows. With nothing chosen, `chosen`
    // is 0 and matches no listed artifact, so the tip appears and the window stays open.
    if (!this.artifacts.some(({ uid }) => uid === chosen)) {
      tip(NOTHING_CHOSEN);
      return;
    }
    dispatch(MessageDef.ARTIFACT_FORGE_SELECTED, chosen);
    this.CloseSelf();
  }
}

/** Possible results of forging, matching skill first. */
export const ArtifactForgeSkillListShow = listWindow<[uid: number]>({
  title: SKILLS,
  cell: 'ArtifactSkillInfo',
  // Yields no rows if the uid is unknown or the artifact has no matching skill.
  rows(uid) {
    const artifact = GameModules.ArtifactModel.getArtifactDataByUId(uid);
    if (!artifact) return [];
    const [quality, fit] = [qualityOf(tables(), artifact), fitGroupOf(tables(), artifact)];
    if (!fit) return [];
    // All groups are worded for the artifact's own quality. With a matching group 7 and others 2
    // and 3, the rows are 7, 2, 3, and only the first has `fits` set.
    return [fit, ...otherGroups(tables(), typeOf(tables(), artifact))].map((group) => ({
      ...wordsOfGroup(group, quality),
      fits: group === fit,
    }));
  },
});
