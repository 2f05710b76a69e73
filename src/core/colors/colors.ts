/*
 * Provides colour constants, ready-made filters and colour arithmetic. The filters are created
 * once and shared by their users. `ColorRGB` unpacks a number or hexadecimal text into channels
 * from 0 to 1, changes them in place and packs them again; its methods return the object itself,
 * so calls can be chained.
 */
import { ColorMatrixFilter as MatrixFilter } from '../../engine';

/** A colour matrix filter that several objects can share. */
export class ColorMatrixFilter extends MatrixFilter {}

/**
 * One matrix row: the weights of red, green, blue and alpha, then an amount to add. The weights
 * add up to 1, so white stays white; using the row for all three channels makes them equal.
 */
const gray = [0.3086, 0.6094, 0.082, 0, 0];
/**
 * Half the sum of the channels plus 50: a grey of 100 becomes 150 + 50 = 200.
 */
const white = [0.5, 0.5, 0.5, 0, 50];
const alpha = [0, 0, 0, 1, 0];

/**
 * NaN and null count as 0.
 */
const digits = (color: number): string => (color || 0).toString(16);

/** Named colours, and the filters that turn objects grey or make them flash. */
export const Color = {
  Red: 0xff0000,
  Green: 0x00ff00,
  Blue: 0x0000ff,
  White: 0xffffff,
  Black: 0x000000,
  Yellow: 0xffeb04,
  Cyan: 0x00ffff,
  Magenta: 0xff00ff,
  Gray: 0x808080,
  GrayAttr: 0x7c7c7c,
  GrayLabel: 0x505050,
  l_green_1: 0x019704,
  l_green_2: 0x2dff42,
  l_brown_2: 0x682f00,
  l_gray: 0x94999b,
  GREEN_LIGHT: 0x32ff00,
  l_normal: 0x6e330b,
  NameBlue: 0x00a5ff,
  TitleYellow: 0xf5d061,
  WhiteColor: 0xe6f1f4,
  White1Color: 0xcdc7b1,
  YellowWishColor: 0xeae0b8,
  YellowColor: 0xffcc7c,
  OrangeColor: 0xff5a00,
  RedColor: 0xcd1515,
  GreenColor: 0x04ff10,
  BludColor: 0x00b1f1,

  grayFilters: [new ColorMatrixFilter([...gray, ...gray, ...gray, ...alpha])],
  redFilters: [new ColorMatrixFilter([2, 0, 0, 0, 150, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, ...alpha])],
  greenFilters: [new ColorMatrixFilter([0, 0, 0, 0, 0, 0, 0.75, 0, 0, 100, 0, 0, 0.4, 0, 20, ...alpha])],
  wihteFilters: [new ColorMatrixFilter([...white, ...white, ...white, ...alpha])],

  GetStr: (color = 0): string => `0x${digits(color)}`,
  // Returns the shared array, so a change to it affects every user.
  GetFilter: (): ColorMatrixFilter[] => Color.grayFilters,
  getFlowStr: (text: string, color = 0): string => `<font color=#${digits(color)}>${text}</font>`,
};

interface RGB {
  r: number;
  g: number;
  b: number;
}

/**
 * Must be defined before the class, whose static colours call it while the class is being set up.
 */
const limit = (v: number): number => Math.max(0, Math.min(1, v));

/** A colour with red, green and blue from 0 to 1. */
export class ColorRGB implements RGB {
  /**
   * These instances are shared and can be changed: `add` on one of them would alter it everywhere.
   */
  static readonly WHITE = new ColorRGB(1, 1, 1);
  static readonly RED = new ColorRGB(1, 0, 0);
  static readonly GREEN = new ColorRGB(0, 1, 0);
  static readonly BLUE = new ColorRGB(0, 0, 1);
  static readonly MAGENTA = new ColorRGB(1, 0, 1);

  r = 0;
  g = 0;
  b = 0;

  constructor(r = 0, g = 0, b = 0) {
    this.set(r, g, b);
  }

  set(r: number, g: number, b: number): this {
    this.r = r;
    this.g = g;
    this.b = b;
    return this.clamp();
  }

  /**
   * Copies the values as they are; unlike `set`, it does not limit them.
   */
  setFromColor({ r, g, b }: RGB): this {
    Object.assign(this, { r, g, b });
    return this;
  }

  setFromNumber(color: number): this {
    ColorRGB.numberToRgb(color, this);
    return this;
  }

  setFromString(text: string): this {
    ColorRGB.stringToRgb(text, this);
    return this;
  }

  toNumber(): number {
    return ColorRGB.rgbToNumber(this.r, this.g, this.b);
  }

  add(dr: number, dg: number, db: number): this {
    return this.set(this.r + dr, this.g + dg, this.b + db);
  }

  clamp(): this {
    this.r = limit(this.r);
    this.g = limit(this.g);
    this.b = limit(this.b);
    return this;
  }

  /**
   * Needs values from 0 to 1. A green of 2 would give 510, which spills into the bits of red.
   */
  static rgbToNumber(r: number, g: number, b: number): number {
    return (Math.trunc(255 * r) << 16) | (Math.trunc(255 * g) << 8) | Math.trunc(255 * b);
  }

  /**
   * Fills `out` if given, so an existing object can be reused. Bits above the lowest 24 are
   * ignored.
   */
  static numberToRgb(color: number, out: RGB = { r: 0, g: 0, b: 0 }): RGB {
    out.r = ((color >> 16) & 255) / 255;
    out.g = ((color >> 8) & 255) / 255;
    out.b = (color & 255) / 255;
    return out;
  }

  static stringToRgb(text: string, out?: RGB): RGB {
    // Digits after the sixth are dropped. Text without a hexadecimal number gives NaN, which the
    // shifts turn into black.
    return ColorRGB.numberToRgb(Number.parseInt(text.replace(/^#/, '').slice(0, 6), 16), out);
  }
}
