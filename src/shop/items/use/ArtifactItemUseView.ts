/*
 * Lets the player choose one artifact from a box and uses the box with that choice. Opening resets
 * the choice and sets up the window for a normal or special box, or for a preview without any
 * action. Each tap stores an index and rebuilds the list data, from which the cells draw their
 * selection. The use button checks the conditions, then the choice, and for a special box asks
 * first; all paths end in the same request.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent, TileLayout } from '../../../engine';
import { evenColumns } from '../../../ui/columns';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Stack } from '../../../ui/rows';
import { UseKind, type UseRow } from '../rows';

const TITLE = 30020051; // 使用道具
const CHOOSE_ONE = 30020233; // 以下道具任选其一
const STARS = 30020283; // {0}至{1}星
const STARS_VARY = 30020281; // 获得时随机觉醒星级
const MAIN_IS_FIXED = 30020282; // 主属性固定，其余属性随机
const NOT_YET = 30031810; // 还未满足使用条件
const NOTHING_CHOSEN = 30031808; // 请先选择
const SURE = 30020295; // 确定选择主属性为 |C:0xa26f1d&T:{0}| 的 |C:0xa26f…
const MOST_IN_ROW = 3;

/** Pictures of attribute names. */
const ATTRIBUTE_PICTURES: Record<number, string> = {
  54: 'battle_txt_sudu',
  101: 'battle_txt_xixue',
  102: 'battle_txt_fanji',
  103: 'battle_txt_lianji',
  104: 'battle_txt_shanbi',
  105: 'battle_txt_baoji',
  106: 'battle_txt_jiyun',
  151: 'battle_txt_xixuekangxing',
  152: 'battle_txt_fanjikangxing',
  153: 'battle_txt_lianjikangxing',
  154: 'battle_txt_shanbikangxing',
  155: 'battle_txt_baojikangxing',
  156: 'battle_txt_jiyunkangxing',
  243: 'battle_txt_pvezengshang',
  244: 'battle_txt_pvejianshang',
  245: 'battle_txt_pvpzengshang',
  246: 'battle_txt_pvpjianshang',
};

declare module '../../../core/config/rows' {
  interface TableColumns {
    'shop/items/use/ArtifactItemUseView': {
      ArtifactConfig?: Record<number, { initAttrs?: { id: number }[] } | undefined>;
      SpecialArtifactConfig?: Record<number, { mainType: number; skillStar?: Record<string, unknown> } | undefined>;
    };
  }
}

interface StarRange {
  min: number;
  max: number;
}

interface ArtifactChoice {
  itemData: Stack;
  maxNum: number;
  isSpArt: boolean;
  isSelect: boolean;
  index: number;
}

/** Possible numbers of stars of a special artifact. */
function starsOf(id: number): StarRange {
  const stars = Object.keys(GameModules.Config.SpecialArtifactConfig?.[id]?.skillStar ?? {})
    .map(Number)
    .filter((star) => !Number.isNaN(star));
  // Keys 0, 1 and 3 give 0 to 3. Without any numeric key the bounds stay at 999 and -1, so a
  // minimum above the maximum means that no stars are known.
  return { min: Math.min(999, ...stars), max: Math.max(-1, ...stars) };
}

const starText = (id: number): string => {
  const { min, max } = starsOf(id);
  return text(STARS, min, max);
};

export interface ArtifactChooseItemIcon extends ArtifactChooseItemIconSkin {}
/** An artifact in a box, with its special property. */
export class ArtifactChooseItemIcon extends ItemRenderer<ArtifactChoice> {
  protected override dataChanged(): void {
    const { itemData, isSpArt, isSelect } = this.data;
    // Special artifacts name their main attribute directly, the others as the first of their
    // initial ones. If neither is found, 0 is looked up, which has no picture.
    const attribute = isSpArt
      ? GameModules.Config.SpecialArtifactConfig?.[itemData.id]?.mainType
      : GameModules.Config.ArtifactConfig?.[itemData.id]?.initAttrs?.[0]?.id;
    // The count comes after the copied stack, so for special artifacts 0 replaces the real number.
    this.itemIcon.data = { ...itemData, blockClick: true, ...(isSpArt && { count: 0 }) };
    this.nameLabel.text = ResDataPath.GetItemNameById(itemData.id);
    this.attributeImg.source = ATTRIBUTE_PICTURES[attribute ?? 0] ?? '';
    Util.setIncludeInLayoutVisible(this.starLabel, isSpArt);
    if (isSpArt) this.starLabel.text = starText(itemData.id);
    this.selectImg.visible = isSelect;
  }
}

export interface ArtifactItemUseView extends ArtifactItemUseViewSkin {}
/** A box from which the player chooses one artifact. */
export class ArtifactItemUseView extends BaseEuiView {
  static GetSpArtifactStarRange = starsOf;
  private item!: Stack;
  private chosen = -1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.useBtn, this.use);
  }

  protected override OnOpen(item: Stack, isPreview = false): void {
    this.commonWin.Title = text(TITLE);
    this.item = item;
    // An index left from an earlier box would point to something else in this one.
    this.chosen = -1;
    const { useRow } = this;
    // Has to come before the rest, which reads the first reward and the number of rewards.
    if (!useRow?.rewards?.length) {
      this.CloseSelf();
      return;
    }
    this.itemIcon.data = { id: item.id, blockClick: true };
    this.currentState = this.isSpecial ? 'special' : 'normal';
    if (this.isSpecial) {
      this.starLabel.text = starText(useRow.rewards[0].id);
      this.varyLabel.text = text(STARS_VARY);
      this.fixedLabel.text = text(MAIN_IS_FIXED);
    }
    this.useDescLabel.text = text(CHOOSE_ONE);
    // Special boxes do without this line when they are used, but show it in a preview.
    Util.setIncludeInLayoutVisible(this.useDescLabel, isPreview || !this.isSpecial);
    Util.setIncludeInLayoutVisible(this.useBtn, !isPreview);
    (this.list.layout as TileLayout).requestedColumnCount = evenColumns(useRow.rewards.length, MOST_IN_ROW);
    // Without this handler nothing can be selected in a preview, so `chosen` stays at -1.
    if (!isPreview) this.AddItemClick(this.list, this.choose);
    this.showArtifacts();
  }

  private get useRow(): UseRow | undefined {
    return GameModules.Config.AssetsUseConfig?.[this.item.id];
  }

  private get isSpecial(): boolean {
    return this.useRow?.type === UseKind.SpecialArtifactBox;
  }

  private showArtifacts(): void {
    const maxNum = GameModules.ItemModel.GetItemCount(this.item.id);
    // Builds new choices each time, since a cell knows of its selection only through its data:
    // with 1 chosen out of three, only the second has `isSelect`.
    const choices = (this.useRow?.rewards ?? []).map(
      (itemData, index): ArtifactChoice => ({
        itemData,
        maxNum,
        isSpArt: this.isSpecial,
        isSelect: index === this.chosen,
        index,
      }),
    );
    this.list.updateData(choices);
  }

  private choose({ itemIndex }: ItemTapEvent): void {
    // The list keeps the order of the rewards, so the position in the list is also the index in
    // the box that `send` needs. Sorting the list would break this.
    this.chosen = itemIndex;
    this.showArtifacts();
  }

  private use(): void {
    const { conditions = [], rewards = [] } = this.useRow ?? {};
    // Conditions come first, so a player who does not meet them is told so even if nothing is
    // chosen yet.
    if (!GameModules.UnlockSystem.checkConditions(conditions)) tip(NOT_YET);
    else if (this.chosen < 0) tip(NOTHING_CHOSEN);
    else if (!this.isSpecial) this.send();
    else {
      const { id } = rewards[this.chosen];
      const attribute = Util.parseAttrName(GameModules.Config.SpecialArtifactConfig?.[id]?.mainType ?? 0);
      const question = text(SURE, attribute, ResDataPath.GetItemNameById(id));
      // The request is left to the callback, and `send` reads `chosen` only when it runs.
      UserWarn.ins().showWarnLabel(question, { func: () => this.send(), thisObj: this }, null, 'sure');
    }
  }

  private send(): void {
    // Uses one box and takes one piece of the chosen entry: index 2 is sent as 1 under the key 2.
    // The window closes without waiting for the answer.
    GameModules.ItemModel.sendUseItem(this.item.id, 1, { [this.chosen]: 1 });
    this.CloseSelf();
  }
}
