import { CoordinateUtil } from '../../../../battle/map/tiles/CoordinateUtil';
import { GameModules } from '../../../../core/modules/GameModules';
import { MathUtils } from '../../../../core/random/MathUtils';
import { text } from '../../../../core/text/words';
import { Component, type DisplayObject, Ease, Tween } from '../../../../engine';
import { COLUMNS, ROWS } from '../../fight/board';
import type { TeamFightShowHero } from '../figures/TeamFightShowHero';
import { soon } from '../pace';
import { TeamFightHexTileCell, TeamFightHexTileCellMgr } from './TeamFightHexTileCell';

/** Drifting background object: speed, width, and position where it reappears. */
interface Drift {
  pixels: number;
  width: number;
  /** The maximum distance behind the right edge. */
  behind: number;
  y: number;
  up: number;
  down: number;
}

const COSTS_ENERGY = 1;
/** By race. */
const COLORS: Record<number, number> = { 1: 0xffc4d6, 2: 0xffc27a, 3: 0xbfe8ff, 4: 0xe0d2ff, 5: 0xf6dca4 };

const { OUTER_RADIUS, INNER_RADIUS } = TeamFightHexTileCell;

export interface TeamFightMapScene extends TeamFightMapSceneSkin {}
/** The board with its background and tiles, and with layers for effects, heroes and numbers. */
export class TeamFightMapScene extends Component {
  readonly mgr = new TeamFightHexTileCellMgr();
  private drifting: [DisplayObject, Drift][] = [];

  init(): void {
    if (!this.mgr.tiles.size) this.mgr.createBoard(this.tileGroup, COLUMNS, ROWS);
    this.drifting = [
      [this.cloud1, { pixels: 0.7, width: 670, behind: 400, y: 822, up: 200, down: 100 }],
      [this.cloud2, { pixels: 0.5, width: 700, behind: 300, y: 320, up: 100, down: 200 }],
      [this.ship1, { pixels: 1, width: 384, behind: 200, y: 1015, up: 150, down: 50 }],
      [this.ship2, { pixels: 0.8, width: 384, behind: 150, y: 370, up: 50, down: 150 }],
    ];
  }

  /** Returns the tile at a position of the stage. */
  tileAt(stageX: number, stageY: number): TeamFightHexTileCell | undefined {
    const { x, y } = this.tileGroup.globalToLocal(stageX, stageY);
    const { col, row } = CoordinateUtil.pointToOddq(x, y, OUTER_RADIUS, INNER_RADIUS);
    return this.mgr.getTile(col, row);
  }

  /** Shows the name of a used skill in the colour of the hero's race. */
  callSkill({ x, y, id, race }: Pick<TeamFightShowHero, 'x' | 'y' | 'id' | 'race'>): void {
    const { TeamFightDataShowConfig: rows, TeamFightHeroConfig: heroes } = GameModules.Config;
    // Only the first level has the texts.
    const skills = heroes?.[id]?.[1]?.skill ?? [];
    const row = skills.map((skill) => rows?.[skill]).find((skill) => skill?.skillType === COSTS_ENERGY);
    if (!row) return;
    const { skillGr, skillLab } = this;
    skillLab.text = text(row.name);
    skillLab.textColor = COLORS[race[0]] ?? 0xffffff;
    const half = skillGr.width / 2;
    skillGr.x = Math.max(half, Math.min(this.labGroup.width - half, x));
    skillGr.y = Math.max(40, y - 120);
    Tween.get(skillGr, { override: true })
      .set({ visible: true, alpha: 0, scaleX: 1.5, scaleY: 1.5 })
      .to({ alpha: 1, scaleX: 1, scaleY: 1 }, soon(120), Ease.cubicOut)
      .wait(soon(700))
      .to({ alpha: 0 }, soon(200))
      .set({ visible: false });
  }

  /** Runs once per frame, independent of the fight speed. */
  onUpdate(): void {
    for (const [piece, { pixels, width, behind, y, up, down }] of this.drifting) {
      piece.x -= pixels;
      if (piece.x >= -width * piece.scaleX) continue;
      piece.x = this.bgGroup.width + MathUtils.limitInteger(0, behind);
      piece.y = y + MathUtils.limitInteger(-up, down);
    }
  }
}
