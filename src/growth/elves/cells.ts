import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { jobIcon, nameOf, raceIcon } from './describe';
import { qualityOf, rowOf } from './rules';

/** Display data of an elf's card. */
export interface ElfLook {
  id: number;
  /** Negative or undefined hides the stars. */
  star?: number;
  isAwake?: boolean;
  /** In the line-up. */
  isEquiped?: boolean;
  showRed?: boolean;
  /** Shown instead of the name. */
  note?: string;
  notShowLocation?: boolean;
  /** Shows the price in team fights instead of the stars. */
  isShowFee?: boolean;
}

const LEVEL = 30020021; // {0}级
/** Tints of available elves, and of those in the line-up. */
const [PLAIN, AWAY] = [0xffffff, 0x9a9a9a];

export interface ElfHeroIcon extends ElfHeroIconSkin {}
/** The card of an elf. */
export class ElfHeroIcon extends ItemRenderer<ElfLook> {
  protected override dataChanged(): void {
    const { id, star = -1, isAwake, isEquiped, showRed, note, notShowLocation, isShowFee } = this.data;
    const { ElfModel: model, Config: tables } = GameModules;
    const [row, quality] = [rowOf(tables, id), qualityOf(tables, id)];
    this.frame.source = QualityUtil.getItemQualityFrameBg(quality);
    this.picture.source = row?.icon ?? '';
    this.picture.tint = isEquiped ? AWAY : PLAIN;
    this.raceImg.source = raceIcon(id);
    this.jobList.updateData(notShowLocation ? [] : (row?.jobs ?? []).map(jobIcon));
    this.starRow.star = Math.max(0, star);
    this.starRow.visible = star > 0 && !isShowFee;
    this.levelLab.text = star >= 0 ? text(LEVEL, star) : '';
    const cost = isShowFee ? (tables.TeamFightHeroConfig?.[id]?.[1]?.cost ?? 0) : 0;
    this.feeList.updateData(model.CreateElfFeeDataList(cost).map(({ res }) => res));
    this.awakeGroup.visible = !!isAwake;
    this.equipedGroup.visible = !!isEquiped;
    this.redPoint.visible = !!showRed;
    this.nameLab.text = note ?? nameOf(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
  }

  setGray(isGray: boolean): void {
    Util.setGray(this.content, isGray);
  }
}

/** Tile of an elf kind. */
export class ElfKindTile extends GrowthTile<{ id: number }> {
  protected override look({ id }: { id: number }): TileLook {
    return { id, element: raceIcon(id) };
  }
}
