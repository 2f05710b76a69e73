/*
 * Draws one item from a small record and the row with the same id in AssetsConfig. Assigning
 * `data` leads to `dataChanged`, which finds the row and sets the parts again, so a reused cell
 * does not keep the marks of its last item. `setState` stores the state in the record and passes
 * it to `showState`, which switches the skin and the light. A tap passes `ignoresTaps` and ends in
 * `openItem`. Subclasses change single steps by overriding methods such as `setState` and
 * `refreshStage`.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type Container, type Label, resources, type Stage } from '../../engine';
import { keepReadable } from '../readable';
import type { AssetsRow } from '../rows';
import { SkeletonAnimation } from '../spine';
import { QualityUtil } from '../values/QualityUtil';
import { openItem } from './openItem';

declare module '../../core/config/rows' {
  interface TableColumns {
    'ui/items/ItemIcon': {
      /**
       * Looked up by the player's `kungfuId`, then by `subJob`. `isWoman` reads it.
       */
      RoleGenderConfig?: Record<number, Record<number, { gender: number }>>;
    };
  }
}

/** An item to show. Only `id` is required. */
export interface ItemIconData {
  id: number;
  count?: number;
  /** Formats the number. */
  labelShow?(count: number, label: Label): string;
  countAlwaysShow?: boolean;
  /** Above 0, the reward is claimable. */
  show?: number;
  /**
   * Used only if `show` is not above 0. `setState` overwrites it, so the caller's record changes
   * when the cell shows it.
   */
  state?: string;
  /** Shakes the icon while the reward is claimable. */
  isShake?: boolean;
  isDouble?: boolean;
  isSpec?: boolean;
  isEx?: boolean;
  isReturn?: boolean;
  give?: number;
  /**
   * Works in reverse: the mask is visible unless this is true.
   */
  closeMask?: boolean;
  /** A tap does not open the details, but counts for what contains the icon. */
  blockClick?: boolean;
  /**
   * For an item that is not owned, `windowFor` looks for a page in the collection books first. For
   * an own item it skips them and offers use or tips.
   */
  isOwner?: boolean;
  /**
   * For a gem, the id of its shape. Without it, or with 0, the gem appears as an ordinary picture.
   */
  param?: number;
  notShowGetWat?: boolean;
}

/**
 * The numbers are compared with `type` in the item's row, so they must agree with the table.
 */
export enum ItemType {
  Mount = 5,
  Pet = 6,
  Fashion = 10,
  Gem = 18,
  ValhallaHero = 21,
  Bloodline = 22,
  Curio = 24,
  TeamFightHero = 29,
  ArtifactOrb = 32,
  Building = 36,
  Timed = 37,
  ValhallaLink = 38,
  SpecialSword = 94,
  Appearance = 100,
}

/** Equipment types whose id contains a stage. */
const STAGED = [8, 9];
const HEAD_FRAME = 102;
const SMALL_FASHION = 103;
/**
 * Compared with `useType` of an appearance, whereas the two constants above are compared with
 * `subType` of a fashion.
 */
const WOMANS_PICTURE = 105;
const LIGHT = 'sp_ui_kelingqu';
const HERO_LIGHT = 'sp_ui_wuhun_txklg_normal';

/** Formats a validity period: "1天3时", "30分". */
export function validTime(seconds: number): string {
  // Each unit is rounded down and smaller ones are dropped. 90000 seconds are 25 hours, so "1天1时";
  // 5400 seconds give "1时", and less than a minute gives "0分".
  const hours = Math.floor(seconds / 3600);
  if (hours >= 24) return `${Math.floor(hours / 24)}${text(30020044)}${hours % 24}${text(30020045)}`; // 天 / 时
  return hours ? hours + text(30020045) : Math.floor(seconds / 60) + text(30020248); // 时 / 分
}

/**
 * Merges with the class below, so that parts of the skin such as `frame` and `countLab` are typed
 * members. It creates nothing at run time.
 */
export interface ItemIcon extends ItemIconSkin {}
/** Standard icon of an item: quality, picture, number and marks. A tap opens the details. */
export class ItemIcon extends ItemRenderer<ItemIconData> {
  private _isShowInfo = true;
  /**
   * Whether `group` has been handed to the shaking list. It lets `hideAnim` ask for the removal
   * only once.
   */
  private _isInAnimList = false;
  /** Effect around a claimable reward. Created on first use, since most icons never need it. */
  private receiveSpineTop: SkeletonAnimation | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.onClickItem, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const item = GameModules.Config.AssetsConfig?.[data.id];
    // Returns before any part is touched, so the cell keeps its former look.
    if (!item) {
      console.error(`id为${data.id}的道具不存在！`);
      return;
    }
    this.showPicture(item);
    this.showKind(item);
    this.showCount(data);
    // A claimable reward wins over the stored state. If both are missing, the default of
    // `setState` gives "normal".
    this.setState((data.show ?? 0) > 0 ? 'receive' : data.state);
    this.refreshStage(item);
    this.tryCreateGem(item);
    this.showMarks(data, item);
  }

  private showPicture({ id, type, subType, useType, quality }: AssetsRow): void {
    const hero = type === ItemType.ValhallaHero;
    this.frame.source = hero
      ? QualityUtil.getValhallaItemQualityFrameBg(quality)
      : QualityUtil.getItemQualityFrameBg(quality);
    const picture = ResDataPath.GetImgByID(id);
    const womans = type === ItemType.Appearance && useType === WOMANS_PICTURE && isWoman();
    // The woman's picture is used only if it is loaded. Its resource key ends in "_nv_png", but
    // the source is given without "_png".
    this.icon.source = womans && resources.has(`${picture}_nv_png`) ? `${picture}_nv` : picture;
    this.icon.scaleX = this.icon.scaleY = type === ItemType.Fashion && subType === SMALL_FASHION ? 0.8 : 1;
    this.imgHeadFrame.visible = type === ItemType.Fashion && subType === HEAD_FRAME;
  }

  private showKind({ id, type, param = 0 }: AssetsRow): void {
    const orb = type === ItemType.ArtifactOrb ? GameModules.Config.OrbConfig?.[id] : undefined;
    this.artifactOrbGr.visible = !!orb;
    const { ArtifactModel } = GameModules;
    if (orb) this.typeArtifactOrbLab.text = ArtifactModel?.orbs?.getTypeNameByPosType(orb.posType) ?? '';
    this.timeResGr.visible = type === ItemType.Timed;
    if (type === ItemType.Timed) this.timeResLab.text = validTime(param);
  }

  private showCount(data: ItemIconData): void {
    const { count = 0 } = data;
    // A formatter shows the label even for a count of 0, because the text need not be a number.
    this.countLab.visible = count > 0 || !!data.labelShow || !!data.countAlwaysShow;
    if (this.countLab.visible) this.countLab.text = this.labelShow(count);
  }

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.countLab, this.stageLab, this.typeArtifactOrbLab, this.timeResLab);
  }

  labelShow(count: number): string {
    // The formatter also receives the label. Only null or undefined falls back to the shortened
    // number; an empty string is kept.
    return this.data.labelShow?.(count, this.countLab) ?? CommonUtils.overLength(count);
  }

  private showMarks(data: ItemIconData, { type }: AssetsRow): void {
    this.imgDouble.visible = !!data.isDouble;
    this.imgSpec.visible = !!data.isSpec;
    this.chipImg.visible = !!GameConst.PieceType[type];
    this.exImg.visible = !!data.isEx;
    this.giveImg.visible = data.give === 1;
    this.returnImg.visible = !!data.isReturn;
    this.itemMask.visible = !data.closeMask;
  }

  /** "normal", "receive" if the reward is claimable, "get" if it was claimed. */
  setState(state = 'normal'): void {
    if (this.data) this.data.state = state;
    this.showState(state);
    if (state !== 'receive') this.hideAnim();
    else if (this.data?.isShake) this.showAnim();
  }

  protected showState(state: string): void {
    this.currentState = state;
    const waits = state === 'receive';
    if (this.receiveSpineTop) this.receiveSpineTop.visible = waits;
    // Leaves before the light is created, so an icon that is never claimable does not pay for one.
    if (!waits) return;
    this.receiveSpineTop ??= this.createLight();
    const hero = GameModules.Config.AssetsConfig?.[this.data?.id]?.type === ItemType.ValhallaHero;
    // Set each time, since a reused cell can change between a hero and another item.
    this.receiveSpineTop.res = hero ? HERO_LIGHT : LIGHT;
  }

  private createLight(): SkeletonAnimation {
    const light = new SkeletonAnimation();
    light.loopAnim = 'a_1';
    light.x = this.group.width / 2;
    light.y = this.group.height / 2;
    return this.group.addChild(light);
  }

  setShowInfo(on: boolean): void {
    this._isShowInfo = on;
  }

  protected refreshStage({ id, type, subType }: AssetsRow): void {
    if (type === ItemType.ValhallaLink) {
      const link = GameModules.Config.ValhallaFormationConnectItemConfig?.[id];
      this.stageLab.visible = !!link;
      if (link) this.stageLab.text = text(30036178, link.level); // {0}级
      return;
    }
    // Two rules give the stage. Ids from 2001 to 2299 use their last two digits: 2105 gives 5.
    // Staged equipment uses the two digits before the last two: 123456 gives 1234, then 34. A
    // result of 0, as for 2200, hides the label.
    const early = id > 2000 && id < 2300;
    const staged = STAGED.includes(type) && subType !== 99;
    const stage = early ? id % 100 : staged ? Math.floor(id / 100) % 100 : 0;
    this.stageLab.visible = stage > 0;
    if (stage > 0) this.stageLab.text = text(30010200 + stage);
  }

  /** Gems are drawn in their shape on the gem board. */
  protected tryCreateGem({ id, type }: AssetsRow): void {
    const { GemModel: gems } = GameModules;
    // Hands back the blocks of the previous gem before a new one is fetched. The loop runs over a
    // reversed copy, so it stays correct if blocks leave `gemGr` on the way.
    for (const block of [...this.gemGr.children].reverse()) gems?.putGemBlock(block as Container);
    const shapeId = type === ItemType.Gem ? this.data.param : undefined;
    this.icon.visible = !gems || !shapeId;
    if (!gems || !shapeId) return;
    const block = gems.getGemBlock({ id, shapeId });
    const scale = gems.getGemScale?.(GameModules.Config.GemShapeConfig?.[shapeId]?.count ?? 0) ?? 0.3;
    this.gemGr.scaleX = this.gemGr.scaleY = scale;
    block.horizontalCenter = block.verticalCenter = 0;
    this.gemGr.addChild(block);
  }

  protected override get ignoresTaps(): boolean {
    return !this._isShowInfo || !!this.data?.blockClick;
  }

  protected onClickItem(): void {
    const item = GameModules.Config.AssetsConfig?.[this.data?.id];
    if (item && !this.ignoresTaps) openItem(this.data, item, this);
  }

  showAnim(): void {
    this._isInAnimList = true;
    GameModules.UIAnimModel?.addToRotList(this.group);
  }

  hideAnim(): void {
    if (!this._isInAnimList) return;
    this._isInAnimList = false;
    GameModules.UIAnimModel?.addToRemoveList(this.group);
  }

  protected override detached(): void {
    super.detached();
    // Otherwise the shaking list would keep the group of an icon that has left the stage.
    this.hideAnim();
  }
}

function isWoman(): boolean {
  const { RoleModel } = GameModules;
  const genders = GameModules.Config.RoleGenderConfig;
  return !!RoleModel && genders?.[RoleModel.kungfuId]?.[RoleModel.subJob]?.gender === 1;
}
