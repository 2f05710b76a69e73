/*
 * Shows what the next quenching of one artifact would change and sends the request. The window
 * stores just the artifact's uid and looks the artifact up again whenever it needs it. Opening
 * fills the static parts once, while the element area is redrawn on opening and whenever the
 * element selector reports a change. The selected element matters until the artifact has its own,
 * and it is sent along with the request. Confirming passes through checks of eligibility, cost and
 * substitute materials, in that order.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { askCostOnceADay } from '../../../ui/popups';
import { playOver } from '../../../ui/spine';
import type { AttrStepData } from '../../../ui/values/AttrStepItem';
import { openWindow } from '../../../ui/windows';
import { elementPicture, elementWords, levelOf, lookOf, matchLine, nameOf, pricesOf } from '../describe';
import { canQuench, levelMax, nextQuench } from '../growing';
import { type Artifact, quenchAttributes, typeOf } from '../rules';
import { ArtifactQuenchSkillPreviewPanel } from './preview';

const TITLE = 30035056; // 法宝淬炼
const NOT_AGAIN = 30035146; // 今日不再提示
const SURE = 30035119; // 所缺的材料将以下列物品代替，确定淬炼吗？
const QUENCHING = 225;
const HELP = 110;
const [ESSENCE, SAND] = [191, 193];
/** Width of an element's description, next to another one and alone, in px. */
const [SIDE, ALONE] = [270, 560];
const tables = () => GameModules.Config;

/** Changes of attributes by the next quenching, without the elemental skill. */
function stepsOf(artifact: Artifact): AttrStepData[] {
  // Both attribute sets are computed with the current level cap, so the gains shown come from the
  // quenching level alone. The raised cap gets a row of its own.
  const type = typeOf(tables(), artifact);
  const cap = levelMax(tables(), artifact);
  const next = artifact.quenchLv + 1;
  const now = quenchAttributes(tables(), type, artifact.quenchLv, cap);
  const gains = Object.entries(quenchAttributes(tables(), type, next, cap));
  // The next cap comes from a copy of the artifact with its quenching level raised by one, which
  // leaves the model's artifact untouched.
  const [capNow, capNext] = [cap, levelMax(tables(), { ...artifact, quenchLv: next })].map(String);
  // The cap row carries its values as strings under id 0. The other rows follow the next level's
  // attributes, so one that first appears there starts from 0.
  return [
    { id: 0, val: 0, name: say('等级上限'), strVal: capNow, strVal2: capNext },
    ...gains.map(([id, val2]) => ({ id: Number(id), val: now[id] ?? 0, val2 })),
  ];
}

export interface ArtifactQuenchPanel extends ArtifactQuenchPanelSkin {}
/** Quenches a completed artifact, which raises its maximum level. The first time, it also gets an element. */
export class ArtifactQuenchPanel extends BaseEuiView {
  static override openCheck = (showTip: unknown = true): boolean =>
    GameModules.UnlockSystem.isSystemUnlockTip(QUENCHING, showTip !== false);
  override mWindowHelpId = HELP;
  private uid = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.support.changed = (before) => {
      this.showElement();
      if (!before) void playOver(this.nextInfo, 'sp_ui_row_shine');
    };
    this._AddClick(this.quenchBtn, this.quench);
    this._AddClick(this.bookBtn, () => {
      const { artifact } = this;
      if (artifact) openWindow(ArtifactQuenchSkillPreviewPanel, typeOf(tables(), artifact));
    });
  }

  protected override OnOpen(uid: number): void {
    // Must be set before the artifact is read, because the getter looks it up by this uid.
    this.uid = uid;
    const { artifact } = this;
    // Closes at once if the uid finds no artifact or no further quenching exists. The non-null
    // assertions below and in showElement rely on this check.
    if (!artifact || !nextQuench(tables(), artifact)) {
      this.CloseSelf();
      return;
    }
    this.commonWin.Title = text(TITLE);
    this.purses.updateData([ESSENCE, SAND].map((itemId) => ({ itemId })));
    this.tile.show(lookOf(artifact));
    this.nameLab.text = `${nameOf(artifact)}  ${levelOf(artifact)}`;
    this.stepList.updateData(stepsOf(artifact));
    // The selector is offered only while the artifact has no element, which is stored as 0.
    Util.setIncludeInLayoutVisible(this.support, !artifact.element);
    // Clears a selection left from an earlier opening, so that showElement below starts without a
    // preview.
    this.support.choose(0);
    this.costList.updateData(pricesOf(nextQuench(tables(), artifact)!.consumes));
    this.showElement();
  }

  /**
   * Applies the current selection again instead of resetting it, so a choice already made survives
   * the update.
   */
  protected override playerChanged(): void {
    this.support.choose(this.support.element);
  }

  private get artifact(): Artifact | null {
    return GameModules.ArtifactModel.getArtifactDataByUId(this.uid);
  }

  /** Current and next effect of the element. Unknown before the first quenching, unless the player selects one. */
  private showElement(): void {
    const artifact = this.artifact!;
    const { element, eSkillGroup, quenchLv } = artifact;
    const { element: named } = this.support;
    // The artifact's own element wins over the selected one. With element 0 and 3 selected, the
    // preview uses 3; with element 2, the selection is ignored.
    const next = { element: element || named, eSkillGroup };
    const show = Util.setIncludeInLayoutVisible;
    for (const part of [this.nowGroup, this.nextArrow]) show(part, element > 0);
    // Skipped without an element; the current-effect group was hidden just above, so old contents
    // in it do not show.
    if (element) {
      this.nowImg.source = elementPicture(element);
      this.nowInfo.data = elementWords(element, eSkillGroup, quenchLv);
      this.nowAttr.data = matchLine(artifact, quenchLv);
    }
    this.nextImg.source = elementPicture(next.element);
    show(this.nextImg, next.element > 0);
    this.nextInfo.width = this.nextAttr.width = element ? SIDE : ALONE;
    this.nextInfo.data = elementWords(next.element, next.eSkillGroup, quenchLv + 1);
    // The server draws the skill of a selected element among those that match it.
    const match = matchLine(next, quenchLv + 1);
    // For an element that is merely selected, the lock flag is overridden on a copy of the match
    // line. An artifact with its own element keeps the computed flag.
    this.nextAttr.data = !element && named ? { ...match, lock: false } : match;
  }

  private quench(): void {
    const { artifact, support, uid } = this;
    const { ArtifactModel: model, ItemModel: items } = GameModules;
    if (!artifact || !canQuench(tables(), artifact)) return;
    const { costs, replaced } = model.getQuenchCostInfo(uid);
    if (!items.checkItemsEnough(costs)) return;
    // Runs directly or after the confirmation. The element is read at that point, while uid and
    // replaced were fixed when the button was clicked. The window stays open if the model reports
    // that nothing was sent.
    const send = (): void => {
      if (model.sendArtifactQuench(uid, support.element, replaced)) this.CloseSelf();
    };
    // Asks for consent only when substitutes would be spent; a price paid entirely in the regular
    // materials is sent straight away.
    if (replaced) askCostOnceADay('ArtifactQuenchCost', text(SURE), costs, send, text(NOT_AGAIN));
    else send();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 5052: this.bookBtn, 5053: this.support };
  }
}
