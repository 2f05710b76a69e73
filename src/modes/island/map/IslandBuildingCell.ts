import { dispatch } from '../../../core/bus/MessageCenter';
import { chain, FRAME, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { Component, type Container, Ease, Event, Tween } from '../../../engine';
import { playIn, playOnce, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { AltarEffectType, type BuildingAreaType, BuildingType, Stage } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { BuildingRecord } from '../messages';
import type { IslandBuildingRow } from '../tables';
import { cellId } from '../territory';
import { IslandBuildingUI } from './IslandBuildingUI';
import type { IslandTileHandler } from './IslandTileHandler';

/** Animations for a fight, and for many fights. */
const [FIGHT, FIRE] = ['sp_ui_jingjuegucheng_pkz', 'sp_ui_wendingbahuang_yw_normal'];
/** Height in px of a building for which the animations have scale 1. */
const FIGHT_HEIGHT = 209;
/** Number of fights from which the building burns. */
const MANY = 3;
const [STANDS, EXPLODES, APPEARS] = ['a_1', 'a_2', 'a_3'];
/** Duration in frames in which the light fades in or out. */
const BREATH = 45;

export interface IslandBuildingCell extends IslandBuildingCellSkin {}
/** A building on the island. Its position is the centre of its lower edge. */
export class IslandBuildingCell extends Component {
  uid = 0;
  topLayerUI: IslandBuildingUI | null = null;
  /** Scale of the countdown until the building can be attacked. */
  readonly snatchScale: number = 1;
  readonly tileHandlers: IslandTileHandler[] = [];
  private picture = '';
  private _fightVFX: SkeletonAnimation | null = null;
  private _fightVFX2: SkeletonAnimation | null = null;

  constructor(readonly row: IslandBuildingRow) {
    super();
    this.skinName = 'IslandBuildingCellSkin';
  }

  static create(
    row: IslandBuildingRow,
    parent: Container | null,
    uiParent: Container | null,
    anchor: IslandTileHandler,
    tiles: readonly IslandTileHandler[],
  ): IslandBuildingCell {
    const cell = new (kinds[row.type] ?? IslandBuildingCell)(row);
    parent?.addChild(cell);
    cell.init(anchor, tiles);
    cell.tryCreateTopLayerUI(uiParent);
    return cell;
  }

  tryCreateTopLayerUI(layer: Container | null): void {
    if (!layer || this.type === BuildingType.Obstacle) return;
    this.topLayerUI = layer.addChild(new IslandBuildingUI(this));
    this.topLayerUI.setPosition(this);
    this.updateTopLayerUI();
  }

  get id(): number {
    return this.row.id;
  }
  get type(): BuildingType {
    return this.row.type;
  }
  get score(): number {
    return this.row.score;
  }
  get areaType(): BuildingAreaType {
    return this.row.selectFrame;
  }
  /** Buildings from the map editor use the name of their type. */
  get nameId(): number {
    const scene = GameModules.IslandSceneModel;
    const isKnown = scene.getBuildingConfigDataByUid(this.uid)?.id === this.id;
    return isKnown ? scene.getBuildingUniqNameId(this.uid) : this.row.name;
  }

  getInfo = (): BuildingRecord | undefined => GameModules.IslandSceneModel.getBuildingInfo(this.uid);
  getCamp = (): number => this.getInfo()?.camp ?? 0;
  /** Size of the picture in px. Also works while it is loading. */
  getWidth = (): number => this.size?.width ?? this.buildingImg.width;
  getHeight = (): number => this.size?.height ?? this.buildingImg.height;
  private get size() {
    return IslandConst.BuildingImgInfos[this.picture];
  }

  protected init({ tile }: IslandTileHandler, tiles: readonly IslandTileHandler[]): void {
    this.makeParts();
    this.uid = cellId(tile.oddqCoordinate.col, tile.oddqCoordinate.row);
    this.tileHandlers.push(...tiles);
    for (const handler of tiles) handler.setBuilding(this);
    this.setPosition(tile.bottomCenterPoint);
    dispatch(IslandMessageDef.UPDATE_BUILDING_RENDER_LAYER);
    this.touchEnabled = false;
    this.buildingImg.addEventListener(Event.COMPLETE, () => this.topLayerUI?.fitBuilding(), this);
    this.updateBuildingShow();
    const isOpen = this.type !== BuildingType.Obstacle;
    this.buildingImg.touchEnabled = isOpen;
    if (isOpen) this.buildingImg.addClickEvent(this.onClick, this);
    this.updateFightVFX();
  }

  protected onClick(): void {
    dispatch(IslandMessageDef.BUILDING_CLICKED, this);
  }

  // ---- appearance

  /** Suffix of the picture's and the animation's name. */
  protected lookLevel = (): number | '' => '';
  private ofRound(names: readonly string[] | undefined): string {
    const name = GameModules.IslandModel.getRoundResData(names);
    return name ? `${name}${this.lookLevel()}` : '';
  }
  protected getBuildingImgRes = (): string => this.ofRound(this.row.imgRes);
  protected getBuildingSpineRes = (): string => this.ofRound(this.row.spineRes);

  /** If the building has an animation, its picture is transparent and only receives the taps. */
  updateBuildingShow(): void {
    const figure = this.getBuildingSpineRes();
    this.picture = this.getBuildingImgRes();
    this.buildingImg.source = this.picture;
    this.buildingImg.alpha = figure ? 0 : 1;
    this.buildingSp.visible = !!figure;
    if (!figure) return;
    this.buildingSp.res = figure;
    this.buildingSp.loopAnim = STANDS;
  }

  updateFightVFX(): void {
    const fights = GameModules.IslandModel.stage === Stage.Fight ? (this.getInfo()?.battlePairs ?? 0) : 0;
    this._fightVFX = this.burn(this._fightVFX, FIRE, fights >= MANY);
    this._fightVFX2 = this.burn(this._fightVFX2, FIGHT, fights > 0);
    Object.assign(this.fightGroup, scale(this.getHeight() / FIGHT_HEIGHT), { y: -this.getHeight() / 2 });
  }

  /** Creates an animation on first use, and pauses it while it is hidden. */
  private burn(known: SkeletonAnimation | null, file: string, isShown: boolean): SkeletonAnimation | null {
    if ((known?.visible ?? false) === isShown) return known;
    const effect = known ?? SpineHelper.createAsyncSpine(file);
    if (!effect) return null;
    if (!known) this.fightGroup.addChild(effect);
    effect.visible = isShown;
    if (isShown) effect.setAnimation(0, STANDS, true);
    else effect.stop();
    return effect;
  }

  // ---- data

  getAllMonsterMaxHp(record = this.getInfo()): number {
    const scene = GameModules.IslandSceneModel;
    const percent = record ? scene.getAltarEffectValueByCamp(AltarEffectType.AddMonsterMaxTroops, record.camp) : 0;
    return Math.floor(((this.row.monsterHp * (100 + percent)) / 100) * this.row.monsterCount);
  }

  updateTopLayerUI(): void {
    const info = this.getInfo();
    const ui = this.topLayerUI;
    if (!ui) return;
    ui.updateSnatchTime(info?.atkTime ?? 0);
    ui.updateCampUI(info?.camp ?? 0, this.nameId);
    ui.updateInteractionUI();
    this.tryUpdateMonsterHp();
    this.onCampTargetUpdate();
  }

  tryUpdateMonsterHp(): void {
    this.topLayerUI?.setHp(this.getInfo()?.monsterHp ?? 0, this.getAllMonsterMaxHp());
  }

  onCampTargetUpdate(): void {
    this.topLayerUI?.showTargetVFX1(GameModules.IslandModel.checkSupportTargetByUid(this.uid));
  }

  onInfoUpdate(old: BuildingRecord | undefined, info: BuildingRecord): void {
    if (old?.camp !== info.camp) this.topLayerUI?.changeCamp(info.camp, this.nameId);
    if (old?.monsterHp !== info.monsterHp || old.camp !== info.camp) this.tryUpdateMonsterHp();
    if (old?.battlePairs !== info.battlePairs) this.updateFightVFX();
    if (old?.atkTime !== info.atkTime) this.topLayerUI?.updateSnatchTime(info.atkTime);
  }

  showSelectAnim(): void {
    this.topLayerUI?.showSelectAnim();
  }

  closeSelectAnim(): void {
    this.topLayerUI?.closeSelectAnim();
  }

  override setTouchEnabled(isOn: boolean): void {
    this.touchChildren = isOn;
  }

  destory(): void {
    for (const handler of this.tileHandlers) if (handler.building === this) handler.setBuilding(null);
    this.topLayerUI?.destory();
    this.topLayerUI = null;
    this.removeFromParent();
  }
}

export interface IslandCampCell extends IslandCampCellSkin {}
/** A fort. Its appearance depends on the level of the camp's ship. */
export class IslandCampCell extends IslandBuildingCell {
  private _showLv = 0;

  constructor(row: IslandBuildingRow) {
    super(row);
    this.skinName = 'IslandCampCellSkin';
  }

  protected override lookLevel = (): number => this._showLv;

  override updateBuildingShow(): void {
    this._showLv = IslandUtil.getShipShowLv(GameModules.IslandSceneModel.getCampBuildingLv(this.uid));
    super.updateBuildingShow();
  }

  override onInfoUpdate(old: BuildingRecord | undefined, info: BuildingRecord): void {
    if (old?.camp !== info.camp) {
      this.changeOwner(info.camp);
      return;
    }
    super.onInfoUpdate(old, info);
    if (IslandUtil.getShipShowLv(info.shipLv) !== this._showLv) this.updateBuildingShow();
  }

  /** Shows how the old fort collapses and the new one rises. */
  private changeOwner(camp: number): void {
    const { buildingGroup, buildingSp, smokeSp } = this;
    const rise = (): void => {
      this.updateBuildingShow();
      this.updateFightVFX();
      this.updateTopLayerUI();
    };
    this.topLayerUI?.changeCamp(camp, this.nameId);
    void playOnce(smokeSp);
    if (buildingSp.visible)
      void buildingSp
        .play(EXPLODES, 1)
        .waitTrackDispose()
        .then((isPlayed) => {
          if (!this.parent) return;
          rise();
          // False if a later change of the fort has replaced the animation.
          if (isPlayed) playIn(buildingSp, APPEARS, STANDS);
        });
    else
      chain(buildingGroup, [[10, { scaleY: 0.2, alpha: 0 }, Ease.sineIn]])
        .call(rise)
        .to({ scaleY: 1, alpha: 1 }, 10 * FRAME, Ease.backOut);
  }

  override destory(): void {
    Tween.removeTweens(this.buildingGroup);
    super.destory();
  }
}

export class IslandMineCell extends IslandBuildingCell {
  override readonly snatchScale = 1.5;
}

/** A building with a pulsing light. */
abstract class LightCell extends IslandBuildingCell {
  protected abstract readonly light: { picture: string; bottom: number };
  protected abstract isLit(): boolean;

  override updateBuildingShow(): void {
    super.updateBuildingShow();
    this.showLight();
  }

  override onInfoUpdate(old: BuildingRecord | undefined, info: BuildingRecord): void {
    super.onInfoUpdate(old, info);
    this.showLight();
  }

  private showLight(): void {
    const isLit = this.isLit();
    if (isLit === (this.hasPart('lightImg') && this.lightImg.visible)) return;
    this.showPart('lightImg', isLit);
    const { lightImg, light } = this;
    Tween.removeTweens(lightImg);
    if (!isLit) return;
    Object.assign(lightImg, { source: light.picture, bottom: light.bottom, alpha: 1 });
    chain(
      lightImg,
      [
        [BREATH, { alpha: 0.3 }, Ease.sineInOut],
        [BREATH, { alpha: 1 }, Ease.sineInOut],
      ],
      true,
    );
  }

  override destory(): void {
    if (this.hasPart('lightImg')) Tween.removeTweens(this.lightImg);
    super.destory();
  }
}

/** An altar. It shines while a camp uses its effect. */
export class IslandAltarCell extends LightCell {
  protected override readonly light = { picture: 'island_light_altar_png', bottom: 14 };
  protected override isLit = (): boolean => this.getCamp() > 0;
}
export class IslandAbyssCell extends LightCell {
  protected override readonly light = { picture: 'island_light_abyss_png', bottom: -20 };
  protected override isLit = (): boolean => true;
}

const kinds: Partial<Record<BuildingType, new (row: IslandBuildingRow) => IslandBuildingCell>> = {
  [BuildingType.Camp]: IslandCampCell,
  [BuildingType.GuideCamp]: IslandCampCell,
  [BuildingType.Mine]: IslandMineCell,
  [BuildingType.Altar]: IslandAltarCell,
  [BuildingType.Abyss]: IslandAbyssCell,
};
