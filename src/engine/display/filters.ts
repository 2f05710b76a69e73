import { Filter, GlProgram, BlurFilter as PixelBlur, ColorMatrixFilter as PixelMatrix, UniformGroup } from 'pixi.js';
import { drawAgain } from './changes';

export type { Filter } from 'pixi.js';

/** Filters use the resolution of the screen, so that filtered objects look as sharp as others. */
const fine = { resolution: 'inherit', antialias: 'inherit' } as const;

/** Twenty numbers in four rows of five, for red, green, blue and alpha. The fifth number of each row is an offset from 0 to 255. */
export type ColorMatrix = readonly number[];

/** Changes the colours of each pixel with a matrix. */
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

/** Blurs by `strength` pixels. */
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

/** The vertex shader of all shader filters. It passes `vTextureCoord` and `vPlace` to the fragment shader. */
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
 * A filter with a custom fragment shader, which reads `uTexture` at `vTextureCoord`, and with uniforms that can change at any time. `highp
 * uInputSize` contains the size of `uTexture` in pixels, followed by the size of one pixel. `vPlace` goes from 0 to 1 across the drawn
 * area; this is the whole object if `clipToViewport` is off.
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

  /** The caller may change the returned values, so the next frame must be drawn. */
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

/** Draws an outline in one colour around the visible pixels. */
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
