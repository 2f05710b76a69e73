/*
 * Shows one gem with its base and additional attributes, the levels that will unlock more, and a
 * button to place it or take it off. The gem is passed in on opening and kept for the buttons.
 * Both buttons send a request through the gem model and close the window without waiting for the
 * answer.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { attrLines } from '../../ui/details';
import { gemRow, levelOf, SPECIAL, SPECIAL_FROM } from './rules';

const TAKE_OFF = 30035609; // 取下
const PUT_ON = 30035610; // 嵌入
const OPENS_AT = 30035611; // {0}级解锁新属性
const NO_PLACE = 30035612; // 宝石盘上没有合适的位置

/** The levels at which a gem gets additional attributes, as far as the player may know them. */
export function furtherLevels(id: number): number[] {
  const { GemBaseConfig: base } = GameModules.Config;
  const { extraAttrs = {} } = gemRow(GameModules.Config, id) ?? {};
  // One level before the special range is enough to see all further levels, provided the system is
  // unlocked. Otherwise the list ends at the maximum quick level.
  const knowsAll =
    GameModules.UnlockSystem.isSystemUnlock(SPECIAL) && levelOf(GameModules.Config, id) >= SPECIAL_FROM - 1;
  const most = knowsAll ? Number.POSITIVE_INFINITY : (base?.maxQuickLevel ?? 0);
  // Each additional attribute the gem already has uses up one entry from the front. With levels 5,
  // 10 and 15, one attribute and a limit of 12, only 10 remains.
  return (base?.extraAttrLevel ?? []).slice(Object.keys(extraAttrs).length).filter((level) => level <= most);
}

export interface FateGemInfoPanel extends FateGemInfoPanelSkin {}
/** A gem of the player with its attributes. It can also be placed on the board from here. */
export class FateGemInfoPanel extends BaseEuiView {
  private gem = { id: 0, shapeId: 0, uid: 0 };

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.takeOffBtn, this.takeOff);
    this._AddClick(this.putOnBtn, this.putOn);
  }

  protected override OnOpen(id = 0, shapeId = 0, uid = 0): void {
    // Without an id or a shape there is nothing to show. The uid may be 0.
    if (!id || !shapeId) {
      this.CloseSelf();
      return;
    }
    this.gem = { id, shapeId, uid };
    const row = gemRow(GameModules.Config, id);
    this.commonWin.Title = text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
    this.cell.data = { gem: { id, shapeId } };
    this.attrList.updateData([
      ...attrLines(row?.baseAttrs).map((line) => ({ ...line, isAdd: true, size: 22 })),
      ...attrLines(row?.extraAttrs).map((line) => ({ ...line, isAdd: true, size: 22 })),
    ]);
    const further = furtherLevels(id);
    Util.setIncludeInLayoutVisible(this.furtherLab, further.length > 0);
    this.furtherLab.text = further.map((level) => text(OPENS_AT, level)).join('\n');
    const isPlaced = GameModules.GemModel.checkGemIsPlaced(uid);
    // At most one of the two buttons is shown. A gem with uid 0 gets neither, since the requests
    // need a uid.
    Util.setIncludeInLayoutVisible(this.takeOffBtn, uid > 0 && isPlaced);
    Util.setIncludeInLayoutVisible(this.putOnBtn, uid > 0 && !isPlaced);
    this.takeOffBtn.label = text(TAKE_OFF);
    this.putOnBtn.label = text(PUT_ON);
  }

  private takeOff(): void {
    GameModules.GemModel.sendSetGem(this.gem.uid, 0, 0, false);
    this.CloseSelf();
  }

  private putOn(): void {
    const { uid, shapeId } = this.gem;
    const place = GameModules.GemModel.getPlacePos(shapeId);
    // Without a fitting place the window stays open and only a tip appears.
    if (!place) {
      tip(NO_PLACE);
      return;
    }
    GameModules.GemModel.sendSetGem(uid, place.row, place.col, true);
    this.CloseSelf();
  }
}
