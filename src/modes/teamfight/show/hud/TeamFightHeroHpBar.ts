import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { Component, Shape } from '../../../../engine';
import { TeamFightGmManager } from '../TeamFightGmManager';

export interface HpBarData {
  maxHp: number;
  hp: number;
  shield: number;
  /** Health between two marks. */
  cellVal: number;
  style: 'g' | 'r';
}

const EDGE = 2;
const NARROWEST = 3;

/** Positions of all parts of a health bar with this inner width. */
export function barParts({ maxHp, hp, shield, cellVal }: HpBarData, width: number) {
  const total = Math.max(maxHp, hp + shield, 1);
  const cells = Math.floor(total / Math.max(1, cellVal));
  const limit = Math.floor(width / NARROWEST);
  return {
    hp: (hp / total) * width,
    shield: (shield / total) * width,
    cell: Math.max(NARROWEST, (cellVal / total) * width),
    count: Math.min(cells, limit),
    isCut: cells > limit,
  };
}

/** The marks of a health bar. They are drawn as one picture, because there are many on the board. */
export class TeamFightHpBarLine extends Component {
  private readonly marks = new Shape();
  private drawn = '';

  constructor() {
    super();
    this.addChild(this.marks);
  }

  show(count: number, cell: number, height: number): void {
    const key = `${count},${cell.toFixed(1)}`;
    if (key === this.drawn) return;
    this.drawn = key;
    const pen = this.marks.graphics.clear().lineStyle(1, 0x1f2a33, 0.55);
    for (let i = 1; i <= count; i++) pen.moveTo(i * cell, 0).lineTo(i * cell, height);
  }
}

export interface TeamFightHeroHpBar extends TeamFightHeroHpBarSkin {}
/** Health bar with the shield. */
export class TeamFightHeroHpBar extends ItemRenderer<HpBarData> {
  protected override dataChanged(): void {
    const { data, hpBar, shieldBar } = this;
    const inside = this.width - 2 * EDGE;
    const { hp, shield, cell, count, isCut } = barParts(data, inside);
    if (isCut && TeamFightGmManager.ins().isTest())
      console.warn(`血条数量-${Math.floor(data.maxHp / data.cellVal)}，超过正常显示上限-${count}`);
    hpBar.source = `autochess_bm_progressbar_${data.style}`;
    hpBar.width = hp;
    shieldBar.x = EDGE + hp;
    shieldBar.width = shield;
    shieldBar.visible = shield > 0;
    this.lineList.show(count, cell, hpBar.height);
  }
}

export interface TeamFightHeroShowBuffIcon extends TeamFightHeroShowBuffIconSkin {}
/** Icon of a buff. */
export class TeamFightHeroShowBuffIcon extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.icon.source = this.data;
  }
}

export interface TeamFightHeroRaceCell extends TeamFightHeroRaceCellSkin {}
/** Icon of a race or job. */
export class TeamFightHeroRaceCell extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.icon.source = this.data;
  }
}
