import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, type Stage } from '../../../engine';
import { keepReadable } from '../../../ui/readable';
import type { Stack } from '../../../ui/rows';
import { GrowthTile, type TileLook } from '../../../ui/tiles';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { punished } from '../boards/links';

const LEVEL = 30020021; // {0}级
const [WHITE, PUNISHED] = [0xffffff, 0xff6b5c];

export interface ValhallaFormationConnect extends ValhallaFormationConnectSkin {}
/** Picture of a link, on a node or during a drag. */
export class ValhallaFormationConnect extends ItemRenderer<{ id: number }> {
  protected override dataChanged(): void {
    this.icon.source = ResDataPath.GetImgByID(Math.abs(this.data?.id ?? 0));
  }
}

export interface LinkData {
  /** Undefined for an empty place. */
  connectData?: { id: number };
  /** Placed on a board. */
  isPlaced?: boolean;
  /** Cannot be used here. */
  isBlocked?: boolean;
  count?: number;
  level?: number;
  /** Reduction of its level by the board; 0 or negative. */
  punishLevel?: number;
  selected?: boolean;
}

/** A link in a list. */
export class ValhallaFormationShowItem<Data extends LinkData = LinkData> extends GrowthTile<Data> {
  protected override look = ({
    connectData,
    isPlaced,
    isBlocked,
    count = 0,
    level = 0,
    punishLevel = 0,
    selected,
  }: Data): TileLook => ({
    id: connectData?.id,
    level: connectData && level > 0 ? text(LEVEL, punished(level, punishLevel)) : '',
    count: connectData && count > 0 ? count : '',
    badge: connectData && isPlaced ? say('已布阵') : '',
    gray: !!connectData && (isPlaced || isBlocked),
    selected,
  });

  protected override dataChanged(): void {
    super.dataChanged();
    this.levelLab.textColor = this.data?.punishLevel ? PUNISHED : WHITE;
  }
}

/** Link in the bag. Free ones can be dragged out. */
export class ValhallaFormationMovebleItem extends ValhallaFormationShowItem {}

/** Display data of a link. Negative ids stand for placed ones. */
export const linkData = ({ id, count }: Stack): LinkData => ({
  connectData: { id: Math.abs(id) },
  isPlaced: id < 0,
  count,
  level: GameModules.ValhallaFormationModel.getConnectItemLevelById(id),
});

export interface ValhallaFormationAssist extends ValhallaFormationAssistSkin {}
/** Optional item for the next washing; 0 for none. */
export class ValhallaFormationAssist extends Component {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.labCount);
  }

  setData(item: number): void {
    this.frame.source = item
      ? QualityUtil.getItemQualityFrameBg(QualityUtil.getItemQualityById(item))
      : 'common_frame_0';
    this.icon.source = item ? ResDataPath.GetImgByID(item) : '';
    this.labCount.text = item ? String(GameModules.ItemModel.GetItemCount(item)) : '';
    this.addImg.visible = !item;
  }
}
