/*
 * Displays one tile of the board and reacts to taps on it. `show` stores the row and derives skin
 * state, images and reward from it; a tap then explains the house or the reward that was stored.
 * The landing bounce and the target marker are tweens on different parts, so they do not disturb
 * each other.
 */
import { chain, type Movement } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { POINTS, type TileRow, TileType } from './rows';
import { rewardOf } from './rules';

const STATES: Record<TileType, string> = {
  [TileType.Start]: 'start',
  [TileType.Normal]: 'normal',
  [TileType.Point]: 'point',
  [TileType.Building]: 'building',
};

const y = (value: number) => ({ y: value });
/**
 * Each step gives frames, target and easing. The tile sinks by 12, overshoots to -7 and settles at
 * 0, in 4 + 3 + 4 = 11 frames.
 */
const dip: Movement[] = [
  [0, y(0)],
  [4, y(12), Ease.cubicOut],
  [3, y(-7), Ease.cubicOut],
  [4, y(0), Ease.cubicOut],
];
/**
 * Ends at -52, where it began, so that the loop in `highlight` has no jump.
 */
const pointing: Movement[] = [
  [0, y(-52)],
  [9, y(-62), Ease.sineInOut],
  [9, y(-52), Ease.sineInOut],
];

export interface MonopolyBlockItem extends MonopolyBlockItemSkin {}
/** A tile of the board with its type, reward and level. */
export class MonopolyBlockItem extends Component {
  Data: TileRow | undefined;
  private reward: Stack | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconGr.addClickEvent(() => this.explain());
    this.highlight(false);
  }

  show(row: TileRow, theme: string): void {
    const { Config: tables } = GameModules;
    this.Data = row;
    // A point tile has its score as the reward: a score of 50 becomes 50 of the item `POINTS`.
    this.reward = row.type === TileType.Point ? { id: POINTS, count: row.score } : rewardOf(tables, row);
    this.currentState = STATES[row.type];
    // Floor images are numbered one above the type, so type 0 uses number 1.
    this.floorImg.source = `xgtb_bm_floor_${row.type + 1}${theme}`;
    this.lightImg.source = `xgtb_bm_markPoint${theme}`;
    this.markImg.source = `main_bm_mark${theme}`;
    this.levelImg.source = `board_level_${row.level}`;
    // A building shows its house instead of an item, so icon and count are not set.
    if (row.type === TileType.Building) {
      this.houseImg.source = tables.Activity21BaseConfig?.buildText?.[row.subType]?.icon ?? '';
      return;
    }
    this.iconImg.source = this.reward ? ResDataPath.GetImgByID(this.reward.id) : '';
    this.countLab.text = this.reward ? `x${CommonUtils.overLength(this.reward.count)}` : '';
  }

  private explain(): void {
    if (this.Data?.type === TileType.Building) this.tellOfHouse();
    else if (this.reward) openWindow('ItemTipsView', this.reward, this.iconGr);
  }

  tellOfHouse(): void {
    openWindow('MonopolyTipsView', this.Data?.subType, this.houseImg);
  }

  /** Animation when the figure lands on the tile. */
  bounce(): void {
    chain(this.floatGr, dip);
  }

  /** Marks the target tile. */
  highlight(isOn: boolean): void {
    this.lightImg.visible = this.markImg.visible = isOn;
    // The pointing animation repeats endlessly, so it must be removed when the mark is hidden.
    if (isOn) chain(this.markImg, pointing, true);
    else Tween.removeTweens(this.markImg);
  }
}
