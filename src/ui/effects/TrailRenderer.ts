import { Container, Image, Point, ShaderFilter, type Uniforms } from '../../engine';

const POINTS = 16;

/** Draws a glowing trail through the last positions of a flying object. It is brightest at the current position. */
const FRAGMENT = `
in vec2 vPlace;
uniform vec2 uFullSize;
uniform vec2 uViewSize;
uniform vec2 uPlace;
uniform vec3 uColor;
uniform float uStroke;
${Array.from({ length: POINTS }, (_, i) => `uniform vec2 val${i};`).join('\n')}
float toLine(vec2 p, vec2 a, vec2 b) {
  vec2 ab = b - a;
  float length2 = dot(ab, ab);
  float share = length2 == 0.0 ? 0.0 : clamp(dot(p - a, ab) / length2, 0.0, 1.0);
  return distance(p, a + share * ab);
}
void main() {
  vec2 p = (vPlace * uViewSize + uPlace - 0.5 * uViewSize) / uFullSize;
  p.y = 1.0 - p.y;
  float d = 1.0;
${Array.from({ length: POINTS - 1 }, (_, i) => `  d = min(d, toLine(p, val${i}, val${i + 1}));`).join('\n')}
  float whole = distance(val${POINTS - 1}, val0);
  float share = whole == 0.0 ? 1.0 : min(distance(p, val0) / whole, 1.0);
  float light = pow(uStroke * share / max(d, 0.0001), 2.0);
  gl_FragColor = vec4(uColor, 1.0) * light;
}`;

const pair = (): Uniforms[string] => ({ value: new Float32Array([-1, -1]), type: 'vec2<f32>' });

export class TrailRenderer extends Container {
  static readonly valCount = POINTS;
  /** Red, green and blue from 0 to 1. */
  color: readonly [number, number, number] = [1, 0.85, 0.5];
  stroke = 0.004;
  private readonly image = new Image('empty_image');
  private readonly points: (readonly [x: number, y: number])[] = [];
  private fullWidth = 1;
  private fullHeight = 1;
  private filter: ShaderFilter | undefined;

  /** Sets the area in which the object moves, and the size of the area drawn around its current position. */
  init(fullWidth: number, fullHeight: number, viewWidth = 1000, viewHeight = 1000): void {
    this.fullWidth = fullWidth;
    this.fullHeight = fullHeight;
    const { image } = this;
    image.width = viewWidth;
    image.height = viewHeight;
    image.anchorOffsetX = viewWidth / 2;
    image.anchorOffsetY = viewHeight / 2;
    this.filter = new ShaderFilter(FRAGMENT, {
      uFullSize: { value: new Float32Array([fullWidth, fullHeight]), type: 'vec2<f32>' },
      uViewSize: { value: new Float32Array([viewWidth, viewHeight]), type: 'vec2<f32>' },
      uPlace: pair(),
      uColor: { value: new Float32Array(3), type: 'vec3<f32>' },
      uStroke: { value: 0, type: 'f32' },
      ...Object.fromEntries(Array.from({ length: POINTS }, (_, i) => [`val${i}`, pair()])),
    });
    // The shader needs coordinates relative to the image's corner, even outside the screen.
    this.filter.clipToViewport = false;
    image.filters = [this.filter];
    this.addChild(image);
  }

  /** Adds the object's current position in stage coordinates. */
  addPos(stageX: number, stageY: number): void {
    const { x, y } = this.globalToLocal(stageX, stageY, new Point());
    if (this.points.length === POINTS) this.points.shift();
    this.points.push([x / this.fullWidth, 1 - y / this.fullHeight]);
    this.image.x = x;
    this.image.y = y;
  }

  onUpdate(): void {
    const values = this.filter?.uniforms as Record<string, Float32Array | number> | undefined;
    if (!values || !this.points.length) return;
    (values.uPlace as Float32Array).set([this.image.x, this.image.y]);
    (values.uColor as Float32Array).set(this.color);
    values.uStroke = this.stroke;
    // Fill missing positions with the newest one.
    for (let i = 0; i < POINTS; i++) (values[`val${i}`] as Float32Array).set(this.points[i] ?? this.points.at(-1)!);
  }
}
