import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { AttrItem, type AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { BuildingSubType, BuildingType } from '../HomelandConst';
import { buildingsOf } from './costs';

const LEVEL = 30107064; // 家园{0}级
const BUILDINGS = 30107061; // 新建筑
const MORE = 30107213; // 新玩法
const CLUES = 30107214; // 名园旧图

/** A level in the list of home levels. */
export interface RoadLevel {
  lv: number;
  attrs: AttrItemData[];
  /** Texts with the level's name and unlocked content. */
  desc: string[];
  isShowLeft: boolean;
  isUnlock: boolean;
  /** Shows the path to the level below. */
  isShowBar: boolean;
}

/** Attributes of a home level. */
export const levelAttributes = (level: number): AttrItemData[] =>
  Object.entries(GameModules.Config.HomelandLevelConfig?.[level]?.attrs ?? {}).map(([id, val]) => ({
    id: Number(id),
    val,
    isAdd: true,
  }));

/** All home levels in descending order. */
export function roadLevels(): RoadLevel[] {
  const { HomelandLevelConfig, HomelandBaseConfig } = GameModules.Config;
  const own = GameModules.HomelandModel.getHomelandLv();
  const fixed = buildingsOf(BuildingType.FUNCTION).filter(({ subType }) => subType !== BuildingSubType.BILLBOARD);
  return records(HomelandLevelConfig)
    .map(({ level: lv }, i): RoadLevel => {
      const names = fixed
        .filter(({ homelandLevel }) => homelandLevel === lv)
        .map(({ id }) => `- ${ResDataPath.GetItemNameById(id)}`);
      const desc = [text(LEVEL, lv)];
      if (names.length) desc.push(text(BUILDINGS), ...names);
      if (lv === HomelandBaseConfig?.beautyCondition) desc.push(text(MORE), `- ${text(CLUES)}`);
      return { lv, attrs: levelAttributes(lv), desc, isShowLeft: i % 2 === 0, isUnlock: own >= lv, isShowBar: i > 0 };
    })
    .reverse();
}

export interface HomelandLevelInfoDescItem extends HomelandLevelInfoDescItemSkin {}
/** A text in the description of a level. */
export class HomelandLevelInfoDescItem extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.descLab.textFlow = parseMarkup(this.data);
  }
}

export interface HomelandLevelInfo2Item extends HomelandLevelInfo2ItemSkin {}
/** The path between two levels. Its colour shows whether the upper one is reached. */
export class HomelandLevelInfo2Item extends ItemRenderer<RoadLevel> {
  protected override dataChanged(): void {
    const { isShowBar, isUnlock } = this.data;
    this.roadImg.visible = isShowBar;
    this.walkedImg.visible = isShowBar && isUnlock;
  }
}

/** An attribute in small letters. */
export class HomelandLevelAttr extends AttrItem {}

export interface HomelandLevelInfoItem extends HomelandLevelInfoItemSkin {}
/** A level with its attributes and unlocked content, on the left or right of the path. */
export class HomelandLevelInfoItem extends ItemRenderer<RoadLevel> {
  protected override dataChanged(): void {
    const { lv, attrs, desc, isShowLeft, isUnlock } = this.data;
    this.bar.data = this.data;
    this.currentState = isUnlock ? 'unlock' : 'lock';
    this.levelLab.text = String(lv);
    this.infoGr.left = isShowLeft ? 0 : Number.NaN;
    this.infoGr.right = isShowLeft ? Number.NaN : 0;
    this.attrList.updateData(attrs);
    this.descList.updateData(desc);
  }
}

/** Clouds beside the path. */
export interface HomelandLevelLoopCell extends HomelandLevelLoopCellSkin {}
export class HomelandLevelLoopCell extends ItemRenderer<unknown> {}

export interface LevelCap {
  desc: string;
  lastNum: number;
  curNum: number;
}

export interface HomelandLevelScuessCell extends HomelandLevelScuessCellSkin {}
/** The new maximum level of a production building. */
export class HomelandLevelScuessCell extends ItemRenderer<LevelCap> {
  protected override dataChanged(): void {
    const { desc, lastNum, curNum } = this.data;
    this.descLab.text = desc;
    this.lastLab.text = String(lastNum);
    this.curLab.text = String(curNum);
  }
}
