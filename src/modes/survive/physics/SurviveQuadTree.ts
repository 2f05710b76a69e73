export interface Bounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Finds objects near a place. A leaf with too many objects splits into quarters; an object on a border lies in several of them. */
export class SurviveQuadTree<Item extends Bounds = Bounds> {
  objects: Item[] = [];
  nodes: SurviveQuadTree<Item>[] = [];

  constructor(
    readonly bounds: Bounds,
    readonly maxObjects = 10,
    readonly maxLevels = 4,
    readonly level = 0,
  ) {}

  /** Creates the quarters: upper right, upper left, lower left, lower right. */
  split(): void {
    const { x, y } = this.bounds;
    const [width, height] = [this.bounds.width / 2, this.bounds.height / 2];
    const corners = [
      [x + width, y],
      [x, y],
      [x, y + height],
      [x + width, y + height],
    ];
    this.nodes = corners.map(
      ([left, top]) =>
        new SurviveQuadTree({ x: left, y: top, width, height }, this.maxObjects, this.maxLevels, this.level + 1),
    );
  }

  /** Numbers of the quarters that an object touches. */
  getIndex({ x, y, width, height }: Bounds): number[] {
    const [midX, midY] = [this.bounds.x + this.bounds.width / 2, this.bounds.y + this.bounds.height / 2];
    const [left, right, top, bottom] = [x < midX, x + width > midX, y < midY, y + height > midY];
    return [right && top, left && top, left && bottom, right && bottom].flatMap((touches, i) => (touches ? [i] : []));
  }

  insert(object: Item): void {
    if (this.nodes.length) {
      this.pass(object);
      return;
    }
    this.objects.push(object);
    if (this.objects.length <= this.maxObjects || this.level >= this.maxLevels) return;
    this.split();
    for (const held of this.objects.splice(0)) this.pass(held);
  }

  private pass(object: Item): void {
    for (const index of this.getIndex(object)) this.nodes[index].insert(object);
  }

  /** Objects that may touch the given area. */
  retrieve(area: Bounds, found = new Set<Item>()): Set<Item> {
    for (const object of this.objects) found.add(object);
    if (this.nodes.length) for (const index of this.getIndex(area)) this.nodes[index].retrieve(area, found);
    return found;
  }
}
