/*
 * Builds the numbers and words that pop out of heroes, then lets them rise and fade. init picks
 * font, picture and scale from the type and hands them to show, which fills a row of a picture
 * followed by text. Play then takes the position and scale left by init as its starting point, so
 * init has to come first, also when a label is used again.
 */
import { StageUtils } from '../../../../core/stage/StageUtils';
import { BitmapLabel, type DisplayObject, Ease, Group, HorizontalLayout, Image, Tween } from '../../../../engine';
import { DamageKind } from '../../fight/steps';
import { soon } from '../pace';

export enum FloatLabelType {
  Damage = 0,
  Heal = 1,
  Dodge = 2,
  Immune = 3,
  Kill = 4,
}

const HEAL = 'font_battle_huifu_fnt';
const [LARGE, WORD, SMALL] = [1, 0.8, 0.7];
const WORDS: Partial<Record<FloatLabelType, [image: string, scale: number]>> = {
  [FloatLabelType.Dodge]: ['autochess_txt_shanbi', LARGE],
  [FloatLabelType.Immune]: ['autochess_txt_mianyi', WORD],
  [FloatLabelType.Kill]: ['autochess_txt_zhansha', WORD],
};
/** Minimum distance in px of numbers from the edges of the screen. */
const MARGIN = 50;

/** A number or word that pops out of a hero. */
export class TeamFightFloatLabel extends Group {
  /** By damage type: font, and prefix of critical hits. */
  static readonly damageFontMap: Record<number, string> = {
    [DamageKind.None]: 'font_battle_buffDamage_fnt',
    [DamageKind.Blow]: 'font_battle_pugong_fnt',
    [DamageKind.Magic]: 'font_autochess_magic_fnt',
    [DamageKind.Pure]: 'font_battle_buffDamage_fnt',
  };
  static readonly damageCriMap: Record<number, string> = {
    [DamageKind.None]: 'autochess_txt_baoji_0',
    [DamageKind.Blow]: 'autochess_txt_baoji_1',
    [DamageKind.Magic]: 'autochess_txt_baoji_2',
    [DamageKind.Pure]: 'autochess_txt_baoji_3',
  };

  type = FloatLabelType.Damage;
  params: number[] = [];
  private readonly row = new Group();
  private readonly _prefixImg = new Image();
  private readonly _suffixlab = new BitmapLabel();

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    // The label has no size of its own and the row is centred in it, so x and y mark the middle of
    // the number and scaling keeps it there.
    this.width = this.height = 0;
    const layout = new HorizontalLayout();
    layout.gap = 0;
    layout.verticalAlign = 'middle';
    this.row.layout = layout;
    this.row.horizontalCenter = this.row.verticalCenter = 0;
    this._suffixlab.letterSpacing = -2;
    this.row.addChild(this._prefixImg);
    this.row.addChild(this._suffixlab);
    this.addChild(this.row);
  }

  init(text: string, type: FloatLabelType, params: number[], x: number, y: number): this {
    // Play ends at alpha 0, so a label used again would stay invisible without this reset.
    Object.assign(this, { type, params, alpha: 1 });
    // params holds the damage kind and then a non-zero number for a critical hit; missing entries
    // count as 0.
    const [kind = 0, critical = 0] = params;
    if (type === FloatLabelType.Damage)
      this.show(
        text,
        TeamFightFloatLabel.damageFontMap[kind],
        critical ? TeamFightFloatLabel.damageCriMap[kind] : '',
        critical ? LARGE : SMALL,
      );
    else if (type === FloatLabelType.Heal) this.show(text, HEAL, '', LARGE);
    else this.show('', '', ...(WORDS[type] ?? ['', LARGE]));
    this.FixPosX(x);
    this.y = y;
    return this;
  }

  private show(text: string, font: string, image: string, scale: number): void {
    if (font) this._suffixlab.font = font;
    this._suffixlab.text = text;
    // A hidden part also leaves the layout; otherwise its room would push the visible part off
    // centre.
    this._suffixlab.visible = this._suffixlab.includeInLayout = !!text;
    this._prefixImg.source = image;
    this._prefixImg.visible = this._prefixImg.includeInLayout = !!image;
    this.scaleX = this.scaleY = scale;
  }

  /** Moves the number so that it is completely visible. */
  FixPosX(x: number): void {
    // On a screen 750 px wide, x stays between 50 and 700.
    this.x = Math.max(MARGIN, Math.min(StageUtils.WIDTH - MARGIN, x));
  }
}

/** Animates numbers: they jump up and disappear. */
export class TeamFightFloatLabelAnimator {
  static Play(label: DisplayObject, size: number, done: () => void): void {
    const { y, scaleX } = label;
    // Shares are relative to the scale from init: a normal hit at 0.7 with size 1 starts at 0.35,
    // swells to 0.875 and settles at 0.7.
    const scale = (share: number) => ({ scaleX: scaleX * share, scaleY: scaleX * share });
    Tween.get(label, { override: true })
      .set(scale(0.5 * size))
      .to({ ...scale(1.25 * size), y: y - 26 }, soon(110), Ease.cubicOut)
      .to({ ...scale(size), y: y - 34 }, soon(90))
      .to({ y: y - 46 }, soon(320))
      .to({ y: y - 70, alpha: 0 }, soon(240), Ease.cubicIn)
      .call(done);
  }
}
