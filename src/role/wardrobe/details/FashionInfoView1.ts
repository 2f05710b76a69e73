/*
 * Shows the name, description, picture, attributes and duration of an item that isn't worn on the
 * body. `OnOpen()` does all the work in one pass, with the type from the item's row choosing both
 * the window title and the one picture that `showLook()` makes visible. An item without a row gets
 * type 0, which has no title and no picture.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup, type TileLayout } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { wearRow } from '../../looks/tables';
import { bubblePicture } from '../cells';
import { attributeEntries } from '../entries';

const [TITLE, HEAD, FRAME, BUBBLE, BACKGROUND] = [101, 102, 103, 104, 200];
const TITLES: Record<number, number> = {
  [TITLE]: 30033321, // 称号
  [HEAD]: 30060802, // 头像
  [FRAME]: 30033320, // 头像框
  [BUBBLE]: 30033319, // 聊天气泡
  [BACKGROUND]: 30033322, // 名片背景
};
const LIMIT = 30033333; // 有效期 {0} 天
const DAY = 86_400;

export interface FashionInfoView1 extends FashionInfoView1Skin {}
/** Details of a title, avatar, frame, chat bubble or card background. */
export class FashionInfoView1 extends BaseEuiView {
  protected override OnOpen(id: number): void {
    const item = GameModules.Config.AssetsConfig?.[id];
    const row = wearRow(id);
    const type = row?.type ?? 0;
    this.commonWin.Title = text(TITLES[type] ?? 0);
    this.nameLab.text = text(item?.name ?? 0);
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    this.descLab.textFlow = parseMarkup(row?.desc ? text(row.desc) : '');
    this.showLook(id, type);
    const attributes = attributeEntries(row?.attrs);
    this.currentState = attributes.length ? 'hasAttr' : 'normal';
    (this.attrList.layout as TileLayout).requestedColumnCount = Math.min(2, attributes.length);
    this.attrList.updateData(attributes);
    // The duration is in seconds and is shown in rounded days: 604800 gives 7, and 129600 (1.5
    // days) gives 2. Without one the label is empty.
    const seconds = row?.condition?.[10] ?? 0;
    this.limitLab.text = seconds ? text(LIMIT, Math.round(seconds / DAY)) : '';
  }

  private showLook(id: number, type: number): void {
    const { headIcon, titleItem, bgItem, bubbleImg } = this;
    headIcon.visible = type === HEAD || type === FRAME;
    titleItem.visible = type === TITLE;
    bgItem.visible = type === BACKGROUND;
    bubbleImg.visible = type === BUBBLE;
    const ownHead = GameModules.FashionModel.GetCurFashionSkin(HEAD);
    // A frame is previewed around the player's current avatar, an avatar without a frame. Each
    // component gets data only if visible, since the id would not suit the other types.
    if (headIcon.visible) headIcon.data = type === HEAD ? { avatar: id } : { avatar: ownHead, frame: id };
    if (titleItem.visible) titleItem.data = id;
    if (bgItem.visible) bgItem.data = id;
    if (bubbleImg.visible) bubbleImg.source = bubblePicture(id);
  }
}
