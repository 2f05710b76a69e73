import { chain, FRAME, type Movement } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { type Container, Ease, Tween } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { BuildingType } from '../constants';
import { IslandUtil } from '../IslandUtil';
import { IslandBuildingCell } from '../map/IslandBuildingCell';
import type { IslandTileHandler } from '../map/IslandTileHandler';
import type { BuildingRecord } from '../messages';
import type { IslandBuildingRow } from '../tables';
import { cellOf } from '../territory';

/** Shaking animation of a building before it collapses: position, and duration in frames. */
const shaking: readonly [x: number, y: number, frames: number][] = [
  [2.97, -5.67, 2],
  [-4.07, 1.36, 2],
  [-4.07, -4.05, 2],
  [-0.82, -2.97, 2],
  [-0.82, -6.75, 2],
  [-3.53, -0.36, 1],
  [0, 1.33, 2],
  [0, 2.22, 2],
  [2.97, -2.57, 2],
  [-4.07, 4.91, 1],
  [-4.07, -0.05, 1],
  [0.82, 1.47, 1],
  [0.82, -1.87, 1],
  [-3.53, 4.52, 1],
  [0, 5.77, 1],
  [-4.07, 2.166, 1],
  [-4.07, 8.02, 1],
  [0, 7.1, 1],
];
const falls: Movement[] = [
  ...shaking.map(([x, y, frames]): Movement => [frames, { x, y }]),
  [7, { x: 0, y: -10.21 }, Ease.sineInOut],
  [16, { y: 17.31, alpha: 0 }, Ease.sineInOut],
];
/** Number of frames until the smoke, and until the building of the new owner is complete. */
const [SMOKE, RISES] = [5, 19];

export interface IslandGuideBuildingCell extends IslandGuideBuildingCellSkin {}
/** A building in the tutorial. It stores its camp itself, because it does not exist on the server. */
export class IslandGuideBuildingCell extends IslandBuildingCell {
  private camp = 0;

  constructor(row: IslandBuildingRow) {
    super(row);
    this.skinName = 'IslandGuideBuildingCellSkin';
  }

  static override create(
    row: IslandBuildingRow,
    parent: Container | null,
    uiParent: Container | null,
    anchor: IslandTileHandler,
    tiles: readonly IslandTileHandler[],
  ): IslandGuideBuildingCell {
    const cell = new (row.type === BuildingType.GuideCamp ? IslandGuideCampCell : IslandGuideBuildingCell)(row);
    parent?.addChild(cell);
    cell.init(anchor, tiles);
    cell.currentState = row.type === BuildingType.GuideCamp ? 'camp' : 'building';
    cell.updateFlag();
    cell.tryCreateTopLayerUI(uiParent);
    return cell;
  }

  override readonly snatchScale = 1.5;

  override get nameId(): number {
    const { col, row } = cellOf(this.uid);
    return GameModules.Config.IslandTutorialMapConfig?.[col]?.[row]?.name ?? 0;
  }

  override getInfo = (): BuildingRecord | undefined => undefined;
  override getCamp = (): number => this.camp;

  setCamp(camp: number): void {
    this.camp = camp;
  }

  /** Does nothing, because the map handles the taps. */
  protected override onClick(): void {}

  /** The camps of the tutorial use the first two flags. */
  updateFlag(): void {
    const { flagImg0, flagImg1, camp } = this;
    flagImg0.visible = camp > 0;
    flagImg1.visible = camp > 0 && this.type === BuildingType.GuideCamp;
    if (camp) flagImg0.source = flagImg1.source = `qi_${camp}_png`;
  }

  /** Shows how the building of the old owner collapses and the new one rises. */
  playChangeCampAnim({ camp, monsterHp }: Pick<BuildingRecord, 'camp' | 'monsterHp'>): void {
    this.setCamp(camp);
    const { buildingGroup, smokeSp } = this;
    buildingGroup.setPosition({ x: 0, y: 0 });
    chain(buildingGroup, falls)
      .call(() => {
        this.updateFlag();
        this.updateBuildingShow();
        this.topLayerUI?.updateCampUI(camp, this.nameId);
        this.topLayerUI?.setHp(monsterHp, this.getAllMonsterMaxHp());
      })
      .to({ x: 0, y: 0, alpha: 1 }, RISES * FRAME);
    TimerManager.ins().doTimer(SMOKE * FRAME, 1, () => void playOnce(smokeSp), this);
  }

  override destory(): void {
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this.buildingGroup);
    super.destory();
  }
}

/** A fort in the tutorial. */
export class IslandGuideCampCell extends IslandGuideBuildingCell {
  protected override lookLevel = (): number =>
    IslandUtil.getShipShowLv(GameModules.IslandSceneModel.getCampBuildingLv(this.uid));
}
