/*
 * Draws one building with its lower edge centred on its tile, plus optional camp details. `init`
 * fixes identity and position once and then runs `updateUI`; later, `onInfoUpdate` refreshes just
 * the camp details, and only if the camp has changed. A tap leaves through two messages instead of
 * direct calls to the maps.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Component } from '../../../engine';
import { BuildingAreaType, BuildingType } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { BuildingRecord } from '../messages';
import type { IslandBuildingRow } from '../tables';
import { cellId } from '../territory';
import type { IslandSmallMapTileCell } from './IslandSmallMapTileCell';

const [ENEMY, OTHERS] = [0xff4d4d, 0x5aff49];
const states: Partial<Record<BuildingType, string>> = { [BuildingType.Camp]: 'camp', [BuildingType.Mine]: 'mine' };
/** Size of the circle below a mine. */
const sizes: Partial<Record<BuildingAreaType, number>> = {
  [BuildingAreaType.FourGird]: 1.2,
  [BuildingAreaType.SevenGrid]: 1.5,
};

/**
 * Merges with the class below, which gives it the types of the skin's parts without declaring
 * fields for them.
 */
export interface IslandSmallMapBuildingCell extends IslandSmallMapBuildingCellSkin {}
/** A building on the small map. A tap moves the large map there. */
export class IslandSmallMapBuildingCell extends Component {
  uid = 0;
  data!: IslandBuildingRow;
  coordinate: XY = { x: 0, y: 0 };
  bottomPoint: XY = { x: 0, y: 0 };
  isShowUIGroup = true;

  init(row: IslandBuildingRow, tile: IslandSmallMapTileCell, isShowUIGroup: boolean): void {
    const { col, row: line } = tile.coordinate;
    // The scene stores the cell under this key and finds it again by the `id` of a building
    // record. The model queries in `updateUIGroup` use it too.
    this.uid = cellId(col, line);
    this.data = row;
    this.coordinate = { x: col, y: line };
    this.bottomPoint = tile.getCenterPos();
    this.isShowUIGroup = isShowUIGroup;
    this.makeParts();
    this.addClickEvent(this.onClick, this);
    this.updateUI();
  }

  updateUI(): void {
    const { type, selectFrame, icon } = this.data;
    this.currentState = states[type] ?? 'common';
    // Only a mine's circle grows, for example to 1.5 for SevenGrid; an area type missing from
    // `sizes` keeps 1.
    this.buildBg.scaleX = this.buildBg.scaleY = type === BuildingType.Mine ? (sizes[selectFrame] ?? 1) : 1;
    this.buildingImg.source = icon;
    // Applies the state just set, so that the group size read next doesn't come from the former
    // layout.
    this.validateNow();
    const { width, height } = this.buildingGroup;
    // With the bottom point at (100, 80) and a group of 40 by 30, the cell goes to (80, 50).
    this.setPosition({ x: this.bottomPoint.x - width / 2, y: this.bottomPoint.y - height });
    this.uiGroup.visible = this.isShowUIGroup;
    if (this.isShowUIGroup) this.updateUIGroup();
  }

  updateUIGroup(): void {
    const scene = GameModules.IslandSceneModel;
    const isEnemy = scene.isEnemyBuilding(this.uid);
    this.campImg.source = isEnemy ? 'wdbh_dt_icon_difang_png' : '';
    this.infoLabel.textColor = isEnemy ? ENEMY : OTHERS;
    this.infoLabel.text = scene.getBuildingInfoText(
      scene.getBuildingCamp(this.uid),
      scene.getBuildingUniqNameId(this.uid),
    );
  }

  onInfoUpdate(old: BuildingRecord | undefined, info: BuildingRecord): void {
    // Without an old record, a camp in the new one counts as a change.
    if (this.isShowUIGroup && old?.camp !== info.camp) this.updateUIGroup();
  }

  onClick(): void {
    dispatch(IslandMessageDef.JUMP_BUILDING_VIEWPORT, this.uid);
    dispatch(IslandMessageDef.CLOSE_SMALL_MAP_PANEL);
  }

  destory(): void {
    this.removeFromParent();
  }
}
