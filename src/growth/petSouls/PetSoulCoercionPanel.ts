/*
 * Lists the stages of coercion in ascending order, each with its needed points, its attributes and
 * its share of a connecting line. The panel works out what an item needs, including the points of
 * the neighbouring stages, because an item sees only its own data. The values are read once, on
 * opening.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { frame, parseMarkup } from '../../engine';
import { GameUtil } from '../../ui/values/GameUtil';
import type { CoercionRow } from './rules';

const STAGE = 30020166; // 第{0}阶
const REACHES = 30108036; // 威压达到{0}
const LIMIT = 30108037; // 灵宠等级上限+{0}
const SHORT = '#d64e4e';
const HALF = 54;
const DIM = 0.6;

interface Stage {
  cfg: CoercionRow;
  point: number;
  /** Points of the neighbouring stages; −1 for none. */
  preVal: number;
  nextVal: number;
  isCurrent: boolean;
}

export interface PetSoulCoercionItem extends PetSoulCoercionItemSkin {}
export class PetSoulCoercionItem extends ItemRenderer<Stage> {
  protected override dataChanged(): void {
    const { cfg, point, preVal, nextVal, isCurrent } = this.data;
    const { coercion, stage, attrs = {}, limitLevelUp } = cfg;
    const isReached = point >= coercion;
    // Each neighbour draws half of the connecting line.
    const share = (from: number, to: number): number => Math.min(1, Math.max(0, (point - from) / (to - from || 1)));
    // The line is split at the midpoint between two stages. With stages at 100, 200 and 400 and
    // 170 points, the middle one fills its upper half from 150 to 200, so 0.4 of 54, which is
    // 21.6. Its lower half starts at 200 and stays 0. An end of the list has no line on its outer
    // side.
    this.upProgBar.height = preVal < 0 ? 0 : HALF * share((preVal + coercion) / 2, coercion);
    this.downProgBar.height = nextVal < 0 ? 0 : HALF * share(coercion, (coercion + nextVal) / 2);
    this.stageLab.text = text(STAGE, stage);
    this.nameLab.text = text(REACHES, coercion);
    this.valLab.textFlow = parseMarkup(
      isReached ? `(${point}/${coercion})` : `(<font color=${SHORT}>${point}</font>/${coercion})`,
    );
    this.attrLab.text = Object.entries(attrs)
      .map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)}`)
      .join('  ');
    this.limitLvLab.text = limitLevelUp > 0 ? text(LIMIT, limitLevelUp) : '';
    this.activeImg.visible = isCurrent;
    Util.setGray(this.stageGr, !isReached);
    this.showGr.alpha = isReached ? 1 : DIM;
  }
}

export interface PetSoulCoercionPanel extends PetSoulCoercionPanelSkin {}
/** The stages that are reached with the points of all souls. */
export class PetSoulCoercionPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('威压');
    const { PetSoulModel: model, Config } = GameModules;
    // The neighbours are taken by position, so the order must be set first.
    const rows = records(Config.CoercionConfig).sort((a, b) => a.stage - b.stage);
    // −1 when no row has the stage, which marks no item and skips the scrolling.
    const current = rows.findIndex(({ stage }) => stage === model.getCoercionStage());
    const point = model.getCoercionValue();
    const stages = rows.map(
      (cfg, i): Stage => ({
        cfg,
        point,
        preVal: rows[i - 1]?.coercion ?? -1,
        nextVal: rows[i + 1]?.coercion ?? -1,
        isCurrent: i === current,
      }),
    );
    this.list.updateData(stages);
    // Waits for rendering so that the list has its height. Aims one stage earlier to keep the
    // previous one in view; the first needs no scrolling.
    if (current > 0) frame.afterRender(() => UIUtils.ScrollToIndex(this.list, current - 1, this.list.height), this);
  }
}
