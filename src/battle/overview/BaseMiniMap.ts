/*
 * Draws characters, a walking path and fixed labels on a scaled map picture. initMap empties the
 * map and sets the scale; after that, update takes the full list of characters and adds, moves or
 * removes dots to match it. Dots and path marks share one pool of images, which go back to it when
 * they leave the map. The same update also removes path marks as the walking character reaches
 * them.
 */
import { Component, Image, Label, TouchEvent } from '../../engine';
import { EntityType } from '../entity/BattleEntityData';

interface Place {
  x: number;
  y: number;
}

/** A character on the mini map, in map px. */
export interface MapPoint {
  uid: number;
  team: Team;
  type: EntityType;
  pos: Place;
  /** Picture, instead of the normal dot. */
  showIcon?: string;
}

export enum Team {
  Own = 1,
  Other = 2,
  Enemy = 4,
}

/** Distance at which a path mark counts as reached, in the widget's units. */
const REACHED = 8;
const PLAYERS = new Set([
  EntityType.Actor,
  EntityType.DungeonActor,
  EntityType.DungeonRobot,
  EntityType.IdleActor,
  EntityType.TempleActor,
]);

/**
 * The order of the checks matters: showIcon wins over the team, and the entity type counts only
 * for Team.Other. A monster in Team.Other still gets the enemy mark.
 */
function iconOf({ team, type, showIcon }: MapPoint): string {
  if (showIcon) return showIcon;
  if (team === Team.Own) return 'map_point_own';
  if (team !== Team.Other) return 'map_point_enemy';
  if (type === EntityType.TempleNpc) return 'map_point_npc';
  return PLAYERS.has(type) ? 'map_point_player' : 'map_point_enemy';
}

const square = (a: Place, b: Place): number => (a.x - b.x) ** 2 + (a.y - b.y) ** 2;

export interface BaseMiniMap extends BaseMiniMapSkin {}
/** Mini map with a dot for each character. The scene updates it. */
export class BaseMiniMap extends Component {
  private _ratio = 1;
  private readonly points = new Map<number, Image>();
  private readonly spare: Image[] = [];
  private own: Image | undefined;
  private walker = 0;
  private way: Image[] = [];
  private onTouch: ((event: TouchEvent) => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handler is looked up at each touch, so initMap can replace it without adding a second
    // listener.
    this.contentGroup.addEventListener(TouchEvent.BEGIN, (event: TouchEvent) => this.onTouch?.(event), this);
  }

  /** Scale from map px to the widget's units. */
  get ratio(): number {
    return this._ratio;
  }

  initMap(picture: string, width: number, height: number, ratio: number, onTouch?: (event: TouchEvent) => void): void {
    this.clear();
    this._ratio = ratio;
    this.contentGroup.width = width * ratio;
    this.contentGroup.height = height * ratio;
    this.bgImage.source = picture;
    this.contentGroup.touchEnabled = !!onTouch;
    this.onTouch = onTouch;
  }

  setName(text: string): void {
    this.nameLabel.text = text;
  }

  update(entries: readonly MapPoint[]): void {
    // Starts with all current dots; those not struck off by the loop have left, so an empty list
    // removes every dot.
    const gone = new Set(this.points.keys());
    for (const entry of entries) {
      gone.delete(entry.uid);
      const point = this.points.get(entry.uid) ?? this.addPoint(entry);
      const icon = iconOf(entry);
      if (point.source !== icon) point.source = icon;
      // Comes after the icon, since centring uses the image size, and before passMarks, which
      // needs the dot's new position.
      this.place(point, entry.pos);
      if (entry.uid === this.walker) this.passMarks(point);
    }
    for (const uid of gone) {
      this.giveBack(this.points.get(uid)!);
      this.points.delete(uid);
    }
  }

  /** The user's dot is on top. */
  private addPoint({ uid, team }: MapPoint): Image {
    const point = this.take();
    this.points.set(uid, point);
    // Adding the user's dot again moves it to the end of the children, above the new one.
    if (team === Team.Own) this.own = point;
    else if (this.own?.parent) this.contentGroup.addChild(this.own);
    return point;
  }

  private take(): Image {
    const image = this.spare.pop() ?? new Image();
    image.touchEnabled = false;
    this.contentGroup.addChild(image);
    return image;
  }

  /**
   * The caller must also drop its own reference, or take could hand out an image that is still in
   * use.
   */
  private giveBack(image: Image): void {
    image.removeFromParent();
    this.spare.push(image);
  }

  private place(image: Image, { x, y }: Place): void {
    image.anchorOffsetX = image.width / 2;
    image.anchorOffsetY = image.height / 2;
    image.x = x * this._ratio;
    image.y = y * this._ratio;
  }

  // ---- paths

  /** Marks a path, given in walking order. */
  setFindingPath(uid: number, start: Place, path: readonly Place[]): void {
    this.clearFindingPath();
    this.walker = uid;
    // The start itself gets no mark.
    this.way = [start, ...path].slice(1).map((place) => {
      const mark = this.take();
      mark.source = 'map_point_way';
      this.place(mark, place);
      return mark;
    });
  }

  /**
   * Tests only the next mark due, so at most one goes per update. At ratio 0.1, a mark at x 200
   * sits at 20 and goes once a dot on the same height reaches 12, which is x 120 on the map.
   */
  private passMarks(point: Image): void {
    if (this.way.length && square(this.way[0], point) <= REACHED ** 2) this.giveBack(this.way.shift()!);
  }

  clearFindingPath(): void {
    for (const mark of this.way) this.giveBack(mark);
    this.way = [];
  }

  // ---- static labels and icons

  putLabelOnMap(text: string, { x, y }: Place): void {
    const label = new Label(text);
    Object.assign(label, { size: 20, textColor: 0xffffff, stroke: 2, strokeColor: 0x2f2a24, wordWrap: false });
    // Measures the text now, because the next line needs its width for centring.
    label.validateNow();
    label.x = x * this._ratio - label.width / 2;
    label.y = y * this._ratio;
    this.mapTagGroup.addChild(label);
  }

  putMonsterHeadIconOnMap(picture: string, { x, y }: Place): void {
    // The frame comes first, so the head is drawn over it. Both are centred 30 units above the
    // place, so the lower edge of the 60 unit frame touches it.
    for (const source of ['common_bm_headframe', picture]) {
      const image = new Image(source);
      const size = source === picture ? 48 : 60;
      Object.assign(image, {
        width: size,
        height: size,
        x: x * this._ratio - size / 2,
        y: y * this._ratio - 30 - size / 2,
      });
      this.mapTagGroup.addChild(image);
    }
  }

  clear(): void {
    this.clearFindingPath();
    for (const point of this.points.values()) this.giveBack(point);
    this.points.clear();
    this.mapTagGroup.removeChildren();
  }
}
