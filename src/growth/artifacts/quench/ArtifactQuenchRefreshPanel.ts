/*
 * Redraws the element of one quenched artifact and lets the player take the pending result. The
 * window stores only the uid and reads the artifact from ArtifactModel at each use, so it shows
 * the model's current record. `draw` and `take` send requests whose callbacks only release the
 * lock and play an effect. The displayed data is rebuilt by `refresh`, which runs on opening and
 * on ARTIFACT_QUENCH_UPDATE.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { askInTurn } from '../../../ui/popups';
import { playOver } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import {
  elementPicture,
  elementWords,
  elementWordsOf,
  levelOf,
  lookOf,
  matchLine,
  nameOf,
  pricesOf,
} from '../describe';
import { compareElements } from '../growing';
import { type Artifact, typeOf } from '../rules';
import { ArtifactQuenchSkillPreviewPanel } from './preview';

const TITLE = 30035079; // 五行重炼
const NOT_QUENCHED = 30035084; // 先淬炼法宝，才有五行
const NEXT_FITS = 30035159; // 待选的五行与器灵相合，确定放弃它，再次重炼吗？
const NOW_FITS = 30035160; // 现在的五行与器灵相合，新的却不合。确定替换吗？
const QUENCHING = 225;
const HELP = 111;
const SAND = 193;
const tables = () => GameModules.Config;

export interface ArtifactQuenchRefreshPanel extends ArtifactQuenchRefreshPanelSkin {}
/** Draws another element for an artifact. The player can accept or discard it. */
export class ArtifactQuenchRefreshPanel extends BaseEuiView {
  /**
   * Only an explicit false switches the second argument off. An omitted argument or any other
   * value counts as true.
   */
  static override openCheck = (showTip: unknown = true): boolean =>
    GameModules.UnlockSystem.isSystemUnlockTip(QUENCHING, showTip !== false);
  override mWindowHelpId = HELP;
  private uid = 0;
  /**
   * One lock for both requests: set just before sending, released in the reply callback. A draw
   * and a take can therefore not overlap.
   */
  private isBusy = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.refreshBtn, this.draw);
    this._AddClick(this.takeBtn, this.take);
    this._AddClick(this.bookBtn, () => {
      const { artifact } = this;
      // Passing the type limits the preview to skills of this kind of artifact.
      if (artifact) openWindow(ArtifactQuenchSkillPreviewPanel, typeOf(tables(), artifact));
    });
  }

  protected override OnOpen(uid: number): void {
    this.uid = uid;
    this.isBusy = false;
    // Covers an unknown uid as well as a `quenchLv` of 0. Returning here keeps the observer and
    // the first `refresh` from running for a closing window.
    if (!this.artifact?.quenchLv) {
      tip(NOT_QUENCHED);
      this.CloseSelf();
      return;
    }
    this.commonWin.Title = text(TITLE);
    this.purses.updateData([{ itemId: SAND }]);
    this.observe(MessageDef.ARTIFACT_QUENCH_UPDATE, () => this.refresh());
    this.refresh();
  }

  protected override playerChanged(): void {
    // Choosing the current element again keeps the selection and rebuilds the tiles with current
    // item counts.
    this.support.choose(this.support.element);
  }

  private get artifact(): Artifact | null {
    return GameModules.ArtifactModel.getArtifactDataByUId(this.uid);
  }

  private refresh(): void {
    const { artifact } = this;
    if (!artifact) return;
    // A pending element has no level of its own, so both sides are described with the artifact's
    // `quenchLv`.
    const { refreshCache: next, quenchLv } = artifact;
    this.tile.show(lookOf(artifact));
    this.nameLab.text = `${nameOf(artifact)}  ${levelOf(artifact)}`;
    this.nowImg.source = elementPicture(artifact.element);
    this.nowInfo.data = elementWordsOf(artifact)!;
    this.nowAttr.data = matchLine(artifact, quenchLv);
    const show = Util.setIncludeInLayoutVisible;
    for (const part of [this.nextGroup, this.nextInfo, this.nextAttr, this.takeBtn]) show(part, !!next);
    show(this.nothingLab, !next);
    if (next) {
      this.nextImg.source = elementPicture(next.element);
      this.nextInfo.data = elementWords(next.element, next.eSkillGroup, quenchLv);
      this.nextAttr.data = matchLine(next, quenchLv);
    }
    this.costList.updateData(pricesOf(tables().ArtifactBaseConfig?.resetConsume));
    // Each refresh drops the selected element, so an item has to be picked again for the next
    // draw.
    this.support.choose(0);
  }

  private draw(): void {
    const { artifact } = this;
    if (!artifact || this.isBusy) return;
    // Another draw is questioned only if the pending element fits. Otherwise the entry is falsy
    // and there is no question to ask.
    askInTurn([compareElements(tables(), artifact).next && { text: text(NEXT_FITS) }], () => {
      // The first check ran before the question was answered, and a request may have started since
      // then.
      if (this.isBusy) return;
      this.isBusy = true;
      // The element is read when the request is sent, not when the button is clicked. 0 means that
      // no element was selected.
      GameModules.ArtifactModel.sendArtifactQuenchRefresh(this.uid, this.support.element, (isDrawn) => {
        this.isBusy = false;
        if (isDrawn) for (const part of [this.nextGroup, this.nextInfo, this.nextAttr]) UIUtils.drawShutter(part);
      });
    });
  }

  private take(): void {
    const { artifact } = this;
    if (!artifact?.refreshCache || this.isBusy) return;
    const { now, next } = compareElements(tables(), artifact);
    // Of the four combinations only one needs a warning: the present element fits and the new one
    // does not.
    askInTurn([now && !next && { text: text(NOW_FITS) }], () => {
      if (this.isBusy) return;
      this.isBusy = true;
      GameModules.ArtifactModel.sendArtifactQuenchRefreshConfirm(this.uid, (isTaken) => {
        this.isBusy = false;
        if (isTaken) void playOver(this.nowInfo, 'sp_ui_row_shine');
      });
    });
  }
}
