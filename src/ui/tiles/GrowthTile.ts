import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { TouchEvent } from '../../engine';
import { showStanding } from '../spine';
import { QualityUtil } from '../values/QualityUtil';

/** How a tile looks. Each kind of record answers this from its own fields. */
export interface TileLook {
  /** The item that gives picture and quality where the two are not named; without any of them the place is empty. */
  id?: number;
  picture?: string;
  /** An entry of the appearances that stands there in place of the picture. */
  figure?: number;
  quality?: number;
  /** The corners: a small picture such as the element, the level, the count. */
  element?: string;
  level?: string | number;
  count?: string | number;
  stars?: number;
  /** A word across the top. Those of "worn" and "used" are the usual ones. */
  badge?: string;
  /** The player wears it, or one of his plans needs it. */
  worn?: boolean;
  used?: boolean;
  /** It is among those that he picks just now; or the one that he looks at. */
  chosen?: boolean;
  selected?: boolean;
  locked?: boolean;
  isNew?: boolean;
  red?: boolean;
  /** It would be better than what he has. */
  better?: boolean;
  gray?: boolean;
  /** An empty place that waits for something. */
  add?: boolean;
  /** A sign in the corner tells more. It does not count as a tap on the tile. */
  tell?: () => void;
}

export interface GrowthTile extends GrowthTileSkin {}
/** Something that the player owns one by one, such as a pet or an artifact, with its marks. */
export class GrowthTile<Data = TileLook> extends ItemRenderer<Data> {
  private tell: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tellBtn.addEventListener(TouchEvent.TAP, (event: TouchEvent) => {
      event.stopPropagation();
      this.tell?.();
    });
  }

  /** Kinds of records answer with their fields. */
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
    // The badge leaves the element its place.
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

/** The same with a name below, in the colour of its quality. */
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
