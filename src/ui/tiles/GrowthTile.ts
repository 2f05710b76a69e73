import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { TouchEvent } from '../../engine';
import { showStanding } from '../spine';
import { QualityUtil } from '../values/QualityUtil';

/** Display data of a tile. Each kind of record derives it from its own fields. */
export interface TileLook {
  /** Item that supplies the picture and quality if they are not set. Without any of them the slot is empty. */
  id?: number;
  picture?: string;
  /** Appearance id of an animated figure, shown instead of the picture. */
  figure?: number;
  quality?: number;
  /** Content of the corners: a small icon such as the element, the level, and the number. */
  element?: string;
  level?: string | number;
  count?: string | number;
  stars?: number;
  /** Text across the top. `worn` and `used` set standard texts. */
  badge?: string;
  /** Equipped by the player; part of one of his presets. */
  worn?: boolean;
  used?: boolean;
  /** `chosen`: picked in a multiple selection. `selected`: the current tile. */
  chosen?: boolean;
  selected?: boolean;
  locked?: boolean;
  isNew?: boolean;
  red?: boolean;
  /** Better than what the player has equipped. */
  better?: boolean;
  gray?: boolean;
  /** Empty slot that can be filled. */
  add?: boolean;
  /** Called by the info button in the corner. A tap on it does not count as a tap on the tile. */
  tell?: () => void;
}

export interface GrowthTile extends GrowthTileSkin {}
/** Tile of an individual possession such as a pet or an artifact. */
export class GrowthTile<Data = TileLook> extends ItemRenderer<Data> {
  private tell: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tellBtn.addClickEvent((event: TouchEvent) => {
      event.stopPropagation();
      this.tell?.();
    });
  }

  /** Override to derive the display data from the record. */
  protected look(data: Data): TileLook {
    return data as TileLook;
  }

  protected override dataChanged(): void {
    if (this.data !== undefined && this.data !== null) this.show(this.look(this.data));
  }

  show(look: TileLook): void {
    const { id = 0, picture = id > 0 ? ResDataPath.GetImgByID(id) : '', figure = 0 } = look;
    const { quality = id > 0 ? QualityUtil.getItemQualityById(id) : 0, level = '', count = '', stars = 0 } = look;
    const badge = look.badge ?? (look.worn ? say('已装备') : look.used ? say('方案中') : '');
    this.frame.source = quality ? QualityUtil.getItemQualityFrameBg(quality) : 'common_frame_0';
    this.icon.source = figure ? '' : picture;
    if (figure || this.figure.res) showStanding(this.figure, figure);
    this.elementImg.source = look.element ?? '';
    this.levelLab.text = String(level);
    this.countLab.text = String(count);
    this.starRow.star = stars;
    this.starRow.visible = stars > 0;
    this.levelLab.bottom = this.countLab.bottom = stars > 0 ? 15 : 7;
    this.badgeLab.text = badge;
    this.badgeGroup.visible = !!badge;
    // Move the element icon below the badge.
    this.elementImg.top = badge ? 22 : 6;
    this.shadeImg.visible = this.tickImg.visible = !!look.chosen;
    this.selectImg.visible = !!look.selected;
    this.lockImg.visible = !!look.locked;
    this.newImg.visible = !!look.isNew;
    this.redPoint.visible = !!look.red;
    this.betterImg.visible = !!look.better;
    this.addImg.visible = !!look.add;
    this.tell = look.tell;
    this.tellBtn.visible = !!look.tell;
    Util.setGray(this.content, !!look.gray);
  }
}

/** Like `TileLook`, with a name below in its quality colour. */
export interface NamedTileLook extends TileLook {
  name?: string;
}

export interface NamedTile extends NamedTileSkin {}
export class NamedTile<Data = NamedTileLook> extends ItemRenderer<Data> {
  protected look(data: Data): NamedTileLook {
    return data as NamedTileLook;
  }

  protected override dataChanged(): void {
    if (this.data !== undefined && this.data !== null) this.show(this.look(this.data));
  }

  show(look: NamedTileLook): void {
    const { id = 0, quality = QualityUtil.getItemQualityById(id) } = look;
    this.tile.show(look);
    this.nameLab.text = look.name ?? (id > 0 ? ResDataPath.GetItemNameById(id) : '');
    QualityUtil.setLabelQualityStyle(this.nameLab, look.gray ? 0 : quality);
  }
}
