import { Component, type Group } from '../../engine';
import {
  appearanceOf,
  isCompleteSuit,
  isMale,
  ShowPartType as Part,
  type Piece,
  pieces,
  type ShowData,
  ShowDataKey,
} from './avatarParts';
import { type AvatarFigures, offerFigures, places } from './avatarPlaces';
import { FINEST } from './poses';
import type { SkeletonAnimation } from './SkeletonAnimation';
import { SpineHelper } from './SpineHelper';

export interface DressedFigure extends RoleShowSpineSkin, AvatarFigures {}

/** Combines clothes, weapons and a mount, each a separate skeleton, into one figure. */
export abstract class DressedFigure extends Component {
  showData: ShowData = {};
  showPartMap: Partial<Record<Part, SkeletonAnimation>> = {};
  wuqiBone = 'wuqi_1';
  /** Front layer of the mount, to which the rider is attached. */
  swordSeat: SkeletonAnimation | null = null;
  protected speed = 1;
  /** Poses per second of each skeleton. Applies to parts added later. */
  posesPerSecond = FINEST;
  /** Parts of the previous look. They stay visible until the new look is loaded. */
  private worn: SkeletonAnimation[] = [];
  private person: unknown;

  get isCompleteSuit(): boolean {
    return isCompleteSuit(this.showData);
  }

  get isMale(): boolean {
    return isMale(this.showData);
  }

  /** The skeleton whose bones carry the other parts. */
  getActionSpine(): SkeletonAnimation | undefined {
    return this.isCompleteSuit ? this.tuiModel : this.boneAction;
  }

  protected get figures(): [Part, SkeletonAnimation][] {
    return Object.entries(this.showPartMap).map(([type, figure]) => [Number(type), figure!]);
  }

  /**
   * Loads the parts that differ from the previous look and shows all of them at the same time. `person` is an id: if it changes, the figure of
   * the previous one disappears at once.
   */
  protected async dress(look: ShowData, person = this.person): Promise<void> {
    const before = this.showData;
    this.showData = look;
    const changed = pieces.filter(
      ({ keys }) => !keys.length || keys.some((key) => (before[key] ?? 0) !== (look[key] ?? 0)),
    );
    for (const piece of changed) this.load(piece);
    if (person !== this.person)
      for (const figure of [...this.worn, ...Object.values(this.showPartMap)]) figure.alpha = 0;
    this.person = person;
    await Promise.allSettled(this.figures.map(([, figure]) => figure.loadEnsure()));
    // Skip if another look was chosen during loading.
    if (this.showData === look) this.appear();
  }

  private appear(): void {
    for (const figure of this.worn.splice(0)) figure.removeFromParent();
    for (const [, figure] of this.figures) figure.alpha = 1;
  }

  private load({ parts, files }: Piece): void {
    for (const type of parts) {
      const figure = this.showPartMap[type];
      if (figure) this.worn.push(figure);
      delete this.showPartMap[type];
    }
    if (parts.includes(Part.sword)) this.swordSeat = null;
    for (const [type, file] of files(this.showData)) {
      const figure = SpineHelper.createAsyncSpine(file);
      if (!figure) continue;
      figure.setTimeScale(this.speed);
      figure.posesPerSecond = this.posesPerSecond;
      figure.alpha = 0;
      this.showPartMap[type] = figure;
      (this[places[type][1]] as Group).addChild(figure);
      if (parts.includes(Part.sword)) this.swordSeat = figure;
      if (type === Part.shovel) figure.visible = false;
      if (type === Part.wuqi) this.holdWeapon();
    }
  }

  /** Puts weapons that are held behind the body into the back layer. */
  private holdWeapon(): void {
    const { wuqi, extraRes = 0 } = appearanceOf(this.showData[ShowDataKey.wuqi]);
    this.wuqiBone = wuqi || 'wuqi_1';
    (extraRes & 1 ? this.followUpdateGroup3 : this.followUpdateGroup2).addChildAt(this.wuqiModelGroup, 0);
  }

  get Speed(): number {
    return this.speed;
  }

  set Speed(factor: number) {
    this.setTimeScale(factor);
  }

  setTimeScale(factor: number): void {
    this.speed = factor;
    for (const [, figure] of this.figures) figure.setTimeScale(factor);
  }
}
offerFigures(DressedFigure);
