import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject, Stage, TouchEvent } from '../../engine';
import { keepReadable } from '../readable';
import { showStanding } from '../spine';
import { QualityUtil } from '../values/QualityUtil';

/** Display data of a tile. Each kind of record derives it from its own fields. */
export interface TileLook {
  /** Item that supplies the picture and quality if they are not set. Without any of them the slot is empty. */
  id?: number;
  picture?: string;
  /** Appearance id of an animated figure, shown instead of the picture. */
  figure?: number;
  /** Appearance id of a person, whose animated upper half is shown instead of the picture. */
  bust?: number;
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

/** Shift of the badge if the right upper corner contains a mark that would cover its last letter. */
const BESIDE_CORNER = -14;

export interface GrowthTile extends GrowthTileSkin {}
/** Tile of an individual possession such as a pet or an artifact. */
export class GrowthTile<Data = TileLook> extends ItemRenderer<Data> {
  private tell: (() => void) | undefined;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.levelLab, this.countLab);
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (name === 'tellBtn')
      part.addClickEvent((event: TouchEvent) => {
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
    const { id = 0, picture = id > 0 ? ResDataPath.GetImgByID(id) : '', figure = 0, bust = 0 } = look;
    const { quality = id > 0 ? QualityUtil.getItemQualityById(id) : 0, level = '', count = '', stars = 0 } = look;
    const badge = look.badge ?? (look.worn ? say('已装备') : look.used ? say('方案中') : '');
    this.frame.source = quality ? QualityUtil.getItemQualityFrameBg(quality) : 'common_frame_0';
    this.icon.source = figure || bust ? '' : picture;
    if (figure || (this.hasPart('figure') && this.figure.res)) showStanding(this.figure, figure);
    if (bust || (this.hasPart('bust') && this.bust.res)) showStanding(this.bust, bust);
    this.showPart('elementImg', !!look.element);
    if (look.element) this.elementImg.source = look.element;
    this.levelLab.text = String(level);
    this.countLab.text = String(count);
    this.showPart('starRow', stars > 0);
    if (stars > 0) this.starRow.star = stars;
    this.levelLab.bottom = this.countLab.bottom = stars > 0 ? 15 : 7;
    this.showPart('badgeGroup', !!badge);
    if (badge) {
      this.badgeLab.text = badge;
      this.badgeGroup.horizontalCenter = look.locked || look.isNew || look.tell ? BESIDE_CORNER : 0;
    }
    // Move the element icon below the badge.
    if (look.element) this.elementImg.top = badge ? 22 : 6;
    this.showPart('shadeImg', !!look.chosen);
    this.showPart('tickImg', !!look.chosen);
    this.showPart('selectImg', !!look.selected);
    this.showPart('lockImg', !!look.locked);
    this.showPart('newImg', !!look.isNew);
    this.showPart('redPoint', !!look.red);
    this.showPart('betterImg', !!look.better);
    this.showPart('addImg', !!look.add);
    this.tell = look.tell;
    this.showPart('tellBtn', !!look.tell);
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
