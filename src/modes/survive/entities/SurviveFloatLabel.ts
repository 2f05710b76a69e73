/*
 * Shows either text in a bitmap font or, for a type without a font, a fixed picture. `init` sets
 * both children, so neither text nor picture of an earlier use remains.
 */
import { BitmapLabel, Container, Image } from '../../../engine';

export enum FloatType {
  Normal = 1,
  Critical = 2,
  Heal = 3,
  Dodge = 4,
}

const FONTS: Partial<Record<FloatType, string>> = {
  [FloatType.Normal]: 'font_battle_pugong_fnt',
  [FloatType.Critical]: 'font_battle_baoji_fnt',
  [FloatType.Heal]: 'font_battle_huifu_fnt',
};

/** A number or word that rises from a unit. */
export class SurviveFloatLabel extends Container {
  type = FloatType.Normal;
  private readonly word = this.addChild(new Image());
  private readonly number = this.addChild(new BitmapLabel());

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.number.letterSpacing = -2;
  }

  init(text: string, type: FloatType, x: number, y: number): this {
    const { number, word } = this;
    const font = FONTS[type];
    if (font) number.font = font;
    // Dodge has no font, so its text is ignored and only the picture shows.
    number.text = font ? text : '';
    word.source = font ? null : 'battle_txt_shanbi';
    // Centring needs the width of the new content, so it comes after text and source.
    number.x = -number.width / 2;
    word.x = -word.width / 2;
    return Object.assign(this, { type, x, y, scaleX: 1, scaleY: 1 });
  }

  clear(): void {
    this.number.text = '';
  }
}
