import { Filter, GlProgram, BlurFilter as PixelBlur, ColorMatrixFilter as PixelMatrix, UniformGroup } from 'pixi.js';

export type { Filter } from 'pixi.js';

/** Twenty numbers, four rows of five: red, green, blue, alpha and an offset on the scale 0 to 255. */
export type ColorMatrix = readonly number[];

/** Mixes the colour channels of each pixel. */
export class ColorMatrixFilter extends PixelMatrix {
  #values: ColorMatrix = [1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0];

  constructor(values?: ColorMatrix) {
    super();
    if (values) this.colorMatrix = values;
  }

  get colorMatrix(): ColorMatrix {
    return this.#values;
  }

  set colorMatrix(values: ColorMatrix) {
    this.#values = values;
    this.matrix = values.map((v, i) => (i % 5 === 4 ? v / 255 : v)) as unknown as PixelMatrix['matrix'];
  }
}

/** Softens by so many pixels. */
export class BlurFilter extends PixelBlur {
  constructor(strength = 8) {
    super({ strength });
  }
}

/** The vertex half that every filter of this kind shares; it hands on `vTextureCoord`. */
const VERTEX = `
in vec2 aPosition;
out vec2 vTextureCoord;
uniform vec4 uInputSize;
uniform vec4 uOutputFrame;
uniform vec4 uOutputTexture;
void main() {
  vec2 position = aPosition * uOutputFrame.zw + uOutputFrame.xy;
  position.x = position.x * (2.0 / uOutputTexture.x) - 1.0;
  position.y = position.y * (2.0 * uOutputTexture.z / uOutputTexture.y) - uOutputTexture.z;
  gl_Position = vec4(position, 0.0, 1.0);
  vTextureCoord = aPosition * (uOutputFrame.zw * uInputSize.zw);
}`;

export type Uniforms = Record<
  string,
  { value: number | Float32Array; type: 'f32' | 'vec2<f32>' | 'vec3<f32>' | 'vec4<f32>' }
>;

/** A fragment shader of one's own over `uTexture` and `vTextureCoord`, with named numbers that can change at any time. */
export class ShaderFilter extends Filter {
  readonly #group: UniformGroup;

  constructor(fragment: string, uniforms: Uniforms = {}) {
    const group = new UniformGroup(uniforms);
    super({
      glProgram: GlProgram.from({ vertex: VERTEX, fragment, name: 'shader-filter' }),
      resources: { filterUniforms: group },
    });
    this.#group = group;
  }

  get uniforms(): Record<string, number | Float32Array> {
    return this.#group.uniforms as Record<string, number | Float32Array>;
  }
}
