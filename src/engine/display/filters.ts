import { Filter, GlProgram, BlurFilter as PixelBlur, ColorMatrixFilter as PixelMatrix, UniformGroup } from 'pixi.js';
import { drawAgain } from './changes';

export type { Filter } from 'pixi.js';

/** As fine as the screen, so that what is filtered looks no softer than what lies beside it. */
const fine = { resolution: 'inherit', antialias: 'inherit' } as const;

/** Twenty numbers, four rows of five: red, green, blue, alpha and an offset on the scale 0 to 255. */
export type ColorMatrix = readonly number[];

/** Mixes the colour channels of each pixel. */
export class ColorMatrixFilter extends PixelMatrix {
  #values: ColorMatrix = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0];

  constructor(values?: ColorMatrix) {
    super(fine);
    if (values) this.colorMatrix = values;
  }

  get colorMatrix(): ColorMatrix {
    return this.#values;
  }

  set colorMatrix(values: ColorMatrix) {
    this.#values = values;
    this.matrix = values.map((v, i) => (i % 5 === 4 ? v / 255 : v)) as unknown as PixelMatrix['matrix'];
    drawAgain();
  }
}

/** Softens by so many pixels. */
export class BlurFilter extends PixelBlur {
  constructor(strength = 8) {
    super({ ...fine, strength });
  }

  override get strength(): number {
    return super.strength;
  }

  override set strength(value: number) {
    super.strength = value;
    drawAgain();
  }
}

/** The vertex half that every filter of this kind shares; it hands on `vTextureCoord` and `vPlace`. */
const VERTEX = `
in vec2 aPosition;
out vec2 vTextureCoord;
out vec2 vPlace;
uniform vec4 uInputSize;
uniform vec4 uOutputFrame;
uniform vec4 uOutputTexture;
void main() {
  vec2 position = aPosition * uOutputFrame.zw + uOutputFrame.xy;
  position.x = position.x * (2.0 / uOutputTexture.x) - 1.0;
  position.y = position.y * (2.0 * uOutputTexture.z / uOutputTexture.y) - uOutputTexture.z;
  gl_Position = vec4(position, 0.0, 1.0);
  vTextureCoord = aPosition * (uOutputFrame.zw * uInputSize.zw);
  vPlace = aPosition;
}`;

export type Uniforms = Record<
  string,
  { value: number | Float32Array; type: 'f32' | 'vec2<f32>' | 'vec3<f32>' | 'vec4<f32>' }
>;

/**
 * A fragment shader of one's own over `uTexture` and `vTextureCoord`, with named numbers that can change at any time.
 * `highp uInputSize` holds the size of `uTexture` in pixels, and behind it that of one pixel. `vPlace` goes from 0 to 1 over
 * what is drawn, which is the whole object where `clipToViewport` is off.
 */
export class ShaderFilter extends Filter {
  readonly #group: UniformGroup;

  constructor(fragment: string, uniforms: Uniforms = {}, padding = 0) {
    const group = new UniformGroup(uniforms);
    super({
      ...fine,
      padding,
      glProgram: GlProgram.from({ vertex: VERTEX, fragment, name: 'shader-filter' }),
      resources: { filterUniforms: group },
    });
    this.#group = group;
  }

  /** Who asks for them means to change them. */
  get uniforms(): Record<string, number | Float32Array> {
    drawAgain();
    return this.#group.uniforms as Record<string, number | Float32Array>;
  }
}

const OUTLINE = `
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;
uniform highp vec4 uInputSize;
uniform float uWidth;
uniform vec3 uColor;
void main() {
  vec4 own = texture(uTexture, vTextureCoord);
  float reach = 0.0;
  for (int i = 0; i < 16; i++) {
    float turn = float(i) * 0.3926991;
    reach = max(reach, texture(uTexture, vTextureCoord + vec2(cos(turn), sin(turn)) * uWidth * uInputSize.zw).a);
  }
  finalColor = own + vec4(uColor, 1.0) * reach * (1.0 - own.a);
}`;

/** Draws a line of one colour around what can be seen. */
export class OutlineFilter extends ShaderFilter {
  constructor(color: number, width = 2) {
    const rgb = [16, 8, 0].map((shift) => ((color >> shift) & 255) / 255);
    const uniforms: Uniforms = {
      uWidth: { value: width, type: 'f32' },
      uColor: { value: new Float32Array(rgb), type: 'vec3<f32>' },
    };
    super(OUTLINE, uniforms, width);
  }
}
