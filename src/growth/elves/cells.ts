import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { nameOf, raceIcon } from './describe';
import { qualityOf, rowOf } from './rules';

/** How an elf shows in lists. */
export interface ElfLook {
  id: number;
  /** Below 0: it has none to show. */
  star?: number;
  isAwake?: boolean;
  /** It stands in the line-up. */
  isEquiped?: boolean;
  showRed?: boolean;
  /** In place of its name. */
  note?: string;
}

/** An elf of the player in a row of others. */
export class ElfHeroCell extends GrowthTile<ElfLook> {
  protected override look({ id, star = 0, isAwake, isEquiped, showRed, note }: ElfLook): TileLook {
    return {
      id,
      stars: Math.max(0, star),
      element: raceIcon(id),
      badge: isEquiped ? say('上阵') : '',
      count: note ?? (isAwake ? say('觉醒') : ''),
      red: showRed,
    };
  }
}

export interface ElfHeroIcon extends ElfHeroIconSkin {}
/** The card of an elf. */
export class ElfHeroIcon extends ItemRenderer<ElfLook> {
  protected override dataChanged(): void {
    const { id, star = -1, isAwake, note } = this.data;
    const quality = qualityOf(GameModules.Config, id);
    this.frame.source = QualityUtil.getItemQualityFrameBg(quality);
    this.picture.source = rowOf(GameModules.Config, id)?.icon ?? '';
    this.raceImg.source = raceIcon(id);
    this.starRow.star = Math.max(0, star);
    this.starRow.visible = star > 0;
    this.awakeGroup.visible = !!isAwake;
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
