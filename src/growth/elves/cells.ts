import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { jobIcon, nameOf, raceIcon } from './describe';
import { qualityOf, rowOf } from './rules';

/** How the card of an elf looks. */
export interface ElfLook {
  id: number;
  /** Below 0, or absent: it has none to show. */
  star?: number;
  isAwake?: boolean;
  /** It stands in the line-up. */
  isEquiped?: boolean;
  showRed?: boolean;
  /** In place of its name. */
  note?: string;
  notShowLocation?: boolean;
  /** Its price in the fights of teams, in place of the stars. */
  isShowFee?: boolean;
}

/** Those who stand in the line-up already. */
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

/** A kind of elf, whoever has it. */
export class ElfKindTile extends GrowthTile<{ id: number }> {
  protected override look({ id }: { id: number }): TileLook {
    return { id, element: raceIcon(id) };
  }
}
