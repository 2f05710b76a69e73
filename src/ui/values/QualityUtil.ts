import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { type Button, type Image, type Label, parseMarkup } from '../../engine';

const textOf = (names: Record<number, number>, quality: number): string => (names[quality] ? text(names[quality]) : '');
const hex = (color: number): string => `#${color.toString(16).padStart(6, '0')}`;
/** Perceived brightness of a colour, from 0 to 1. */
export const brightness = (color: number): number =>
  ((color >> 16) * 0.3 + ((color >> 8) & 255) * 0.59 + (color & 255) * 0.11) / 255;
const INK = 0x2f2a24;
const frameOf = (quality: number): string => `quality_${quality}`;

/** Colours, frames and names of qualities. */
export class QualityUtil {
  static getItemQualityFrameBg = frameOf;
  static getValhallaItemQualityFrameBg = frameOf;
  static getSkillQualityFrameBg = frameOf;
  static getPetQualityFrameBg = frameOf;
  static getHeroQualityFrameBg = frameOf;
  static GetArtifactSkillQualityFrameBg = frameOf;
  static GetArtifactSkillQualityFrameBgNew = frameOf;
  /** Quenched artifacts use the frame of the highest quality. */
  static GetArtifactQualityFrameBg = (quality: number, quenched = 0): string => frameOf(quenched > 0 ? 9 : quality);

  static getItemQualityById = (item: number): number => GameModules.Config.AssetsConfig?.[item]?.quality ?? 0;

  /** Equipment has more qualities than there are frames, so several share one. */
  static getQualityBg = (quality: number): number => GameModules.Config.QualityConfig?.[quality]?.qualityBg ?? quality;

  static getQualityName = (quality: number): string => textOf(GameConst.QUAILTY_NAME, quality);
  static getEquipQualityName = (quality: number): string => textOf(GameConst.EQUIP_QUALITY_NAME, quality);
  static getQualityColor = (quality: number): number => GameConst.QUAILTY_COLOR[quality] ?? 0xffffff;

  static getQualityStrokeColor = (quality: number): number => GameConst.QUAILTY_STROKE_COLOR[quality] ?? INK;

  /** Adds markup for a quality colour: dark on paper, otherwise light with a dark outline. */
  static getQualityFlowStr(text: string, quality: number, onPaper = false): string {
    const edge = QualityUtil.getQualityStrokeColor(quality);
    if (onPaper) return `<font color=${hex(edge)}>${text}</font>`;
    return `<font color=${hex(QualityUtil.getQualityColor(quality))} stroke=2 strokecolor=${hex(edge)}>${text}</font>`;
  }

  /** Name of the quality at which automatic washing stops. */
  static getAutoWashQualityNameTextFlow = (quality: number): string =>
    QualityUtil.getQualityFlowStr(QualityUtil.getQualityName(quality), quality, true);

  /** Labels a button with the name of a quality, in its colour. */
  static showOnButton(button: Button, name: string, quality: number): void {
    button.labelDisplay!.textFlow = parseMarkup(QualityUtil.getQualityFlowStr(name, quality, true));
  }

  /** Sets a label to a quality colour: dark on paper, light with a dark outline on pictures. */
  static setLabelQualityStyle(label: Label, quality: number): void {
    const color = QualityUtil.getQualityColor(quality);
    const edge = QualityUtil.getQualityStrokeColor(quality);
    const onPaper = !label.stroke && brightness(label.textColor) < 0.5;
    label.textColor = onPaper && brightness(edge) < brightness(color) ? edge : color;
    if (onPaper) return;
    label.strokeColor = edge;
    label.stroke = 2;
  }

  /** Sets the background of a row to a quality colour. */
  static SetQualityShowBG(image: Image, quality: number): void {
    image.source = 'panel_white_png';
    image.tint = GameConst.QUALITY_SHOW_BG_COLOR[quality] ?? 0xffffff;
  }
}
