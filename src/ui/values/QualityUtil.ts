import { GameConst } from '../../core/constants/GameConst';
import { Util } from '../../core/util/Util';
import type { Image, Label } from '../../engine';

/** How qualities look and what they are called. */
export class QualityUtil {
  static getItemQualityFrameBg = (quality: number): string => `quality_${quality}`;
  static getValhallaItemQualityFrameBg = QualityUtil.getItemQualityFrameBg;
  static getSkillQualityFrameBg = QualityUtil.getItemQualityFrameBg;

  static getQualityName = (quality: number): string =>
    GameConst.QUAILTY_NAME[quality] ? Util.ConvertLanguageToText(GameConst.QUAILTY_NAME[quality]) : '';

  /** Writes in the colour of a quality. */
  static setLabelQualityStyle(label: Label, quality: number): void {
    label.textColor = GameConst.QUAILTY_COLOR[quality] ?? 0xffffff;
    label.strokeColor = GameConst.QUAILTY_STROKE_COLOR[quality] ?? 0x2f2a24;
    label.stroke = 2;
  }

  /** Colours the ground of a row. */
  static SetQualityShowBG(image: Image, quality: number): void {
    image.source = 'panel_white_png';
    image.tint = GameConst.QUALITY_SHOW_BG_COLOR[quality] ?? 0xffffff;
  }
}
