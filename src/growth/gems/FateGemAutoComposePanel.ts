/*
 * Lets the player pick a gem level and merge the free gems of that level with one button. The
 * chosen level is kept as an index in the gem model, and the displayed level is derived from it
 * each time. Every change, from the drop-down or from a gem event, therefore ends in the same
 * redraw.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../ui/popups/lists/PopupList';
import { openWindow } from '../../ui/windows';
import { FateGemShopPanel } from './FateGemShopPanel';

const LEVEL = 30020021; // {0}级

export interface FateGemAutoComposePanel extends FateGemAutoComposePanelSkin {}
/** Merges all free gems of a level. */
export class FateGemAutoComposePanel extends BaseEuiView {
  private get levels(): readonly number[] {
    return GameModules.Config.GemBaseConfig?.comFilterLevel ?? [];
  }

  private get level(): number {
    // The model stores an index into the list, not a level. An index outside the list falls back
    // to the first level, and an empty list gives 0.
    return this.levels[GameModules.GemModel.getAutoComposeIdx()] ?? this.levels[0] ?? 0;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.check, () =>
      openDropDown(this.check, {
        list: new PopupScrollList(),
        host: this,
        entries: this.levels.map((level) => ({ str: text(LEVEL, level) })),
        selected: this.levels.indexOf(this.level),
        choose: (index) => {
          // The index must be stored before the redraw, which reads the level back through the
          // model.
          GameModules.GemModel.setAutoComposeIdx(index);
          this.show();
        },
      }),
    );
    this._AddClick(this.shopBtn, () => openWindow(FateGemShopPanel));
    this._AddClick(this.oneKeyBtn, () => {
      GameModules.GemModel.sendAutoCompose(this.level);
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    for (const event of [MessageDef.Gem_Compose_Update, MessageDef.Gem_Add_Gem_Update, MessageDef.Gem_Info_Update])
      this.observe(event, this.show);
    // May change the stored index, so it runs before the first display.
    this.chooseLevel();
    this.show();
  }

  /** Keeps the level chosen last, unless only others can be merged. */
  private chooseLevel(): void {
    const { GemModel: model } = GameModules;
    if (model.getMergeCount(this.level)) return;
    const index = this.levels.findIndex((level) => model.getMergeCount(level) > 0);
    // If no level can be merged, the index stays and the panel shows the way to the shop instead.
    if (index >= 0) model.setAutoComposeIdx(index);
  }

  private show(): void {
    const { level } = this;
    const count = GameModules.GemModel.getMergeCount(level);
    this.check.label = text(LEVEL, level);
    // The result is one level higher: a count of 2 at level 4 announces 2 gems of level 5.
    this.resultLab.text = count ? say('可合成{0}枚{1}级宝石', count, level + 1) : say('材料不足，每3枚可合成1枚');
    this.hintLab.text = count ? say('只使用宝石袋中未嵌入的宝石') : say('打开宝石锦囊，或去宝石铺，都能得到宝石');
    this.oneKeyBtn.enabled = count > 0;
    Util.setIncludeInLayoutVisible(this.oneKeyBtn, count > 0);
    Util.setIncludeInLayoutVisible(this.shopBtn, !count);
  }
}
