/*
 * Builds the figure of one item from its table row: the type selects a picture, an animation or
 * both, and the row's width and height stretch them. `setData` sets only the starting state; the
 * game screen later moves, turns and hides the item.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Component, Label } from '../../engine';
import { levelRow, mineOf } from './rules';
import { GoldenMinerMineItemType as Type } from './tables';

/** Appearance of an item: a picture or an animation, and the size for which it was drawn. */
interface Look {
  picture?: string;
  animation?: string;
  sparkles?: boolean;
  size?: [width: number, height: number];
}
const GEM = 'hdmz_treasure_gem';
/**
 * The `Record` type demands an entry for each item type, so a new type cannot be forgotten here.
 */
const looks: Record<Type, Look> = {
  [Type.stone]: { picture: 'hdmz_treasure_stone', size: [74, 72] },
  [Type.golden]: { animation: 'sp_ui_shuimu', size: [100, 100] },
  [Type.diamond]: { picture: GEM, sparkles: true, size: [42, 42] },
  [Type.bone]: { picture: 'hdmz_treasure_rubbish', size: [70, 34] },
  [Type.bomb]: { animation: 'sp_ui_haidanzhadan', size: [70, 70] },
  [Type.mouse]: { animation: 'sp_ui_kedou', size: [70, 20] },
  [Type.mouseDiam]: { animation: 'sp_ui_kedou', picture: GEM, sparkles: true },
  [Type.pack]: { picture: 'hdmz_treasure_bag', size: [70, 70] },
};

export interface GoldenMinerMineItem extends GoldenMinerMineItemSkin {}
/** An item in the sea. Its origin is its centre. */
export class GoldenMinerMineItem extends Component {
  override touchEnabled = false;
  override touchChildren = false;

  setData(level: number, index: number): void {
    const row = mineOf(GameModules.Config, level, index);
    // An unknown type shows neither picture nor animation.
    const { picture, animation, sparkles, size } = looks[row.type] ?? {};
    const { img, spItem, spEff } = this;
    this.setPosition(levelRow(GameModules.Config, level).mines[index]);
    img.source = picture ?? null;
    img.visible = !!picture;
    spItem.visible = !!animation;
    spItem.res = animation ?? '';
    if (animation) spItem.loopAnim = 'a_1';
    spEff.visible = !!sparkles;
    if (sparkles) spEff.loopAnim = 'a_1';
    // This type shows an animation together with a gem, so the two are moved apart and the gem is
    // reduced to three quarters.
    const isCarrier = row.type === Type.mouseDiam;
    spItem.x = isCarrier ? -6 : 0;
    for (const part of [img, spEff]) {
      part.x = isCarrier ? 30 : 0;
      part.scaleX = part.scaleY = isCarrier ? 0.75 : 1;
    }
    // Fits the drawing to the area that the model tests for a hit. A stone drawn 74 px wide with a
    // row width of 148 gets scale 2; without a drawn size the scale stays 1.
    this.scaleX = size ? row.width / size[0] : 1;
    this.scaleY = size ? row.height / size[1] : 1;
    if (GameModules.GoldenMinerModel.testMode) this.describe(level, index);
  }

  /** Shows the id and position of the item for testers. */
  private describe(level: number, index: number): void {
    const { id, x, y } = levelRow(GameModules.Config, level).mines[index];
    const note = Object.assign(new Label(), { size: 22, textColor: 0x0000ff, text: `${index}-${id}\n${x}-${y}` });
    this.addChild(note);
  }
}
