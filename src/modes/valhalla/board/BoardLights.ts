/*
 * Draws the connections of a board and the glow of its active nodes in three stacked layers: plain
 * threads, bright beams together with halos, and outlines of a previewed change. `build` creates
 * the pictures for one board, and `draw` then only switches their visibility, source and alpha.
 * The visibility of a beam doubles as the memory of the last drawn state, so `draw` can tell which
 * connections have just become active and animate those alone. `build` therefore has to run before
 * `draw` for each new board.
 */
import { Container, Ease, Image, Tween } from '../../../engine';
import {
  opposite,
  placeOfCell,
  STEPS,
  VALHALLA_FORMATION_INIT_NODE_HEIGHT,
  VALHALLA_FORMATION_INIT_NODE_WIDTH,
} from '../boards/cells';
import { awakeNodes, type Board, linesOf, nodesOf } from '../boards/graph';
import { type BoardTables, Node, type NodeRow, valuesOf } from '../boards/rules';

/** Active nodes and their connections, nearest to the start first. */
export interface Awake {
  /**
   * The order sets the rhythm of the light: the index of a node decides how long its connection
   * waits in `light`.
   */
  nodes: number[];
  /**
   * Node → the sides on which it is connected. `draw` looks from both ends, so an entry at one end
   * is enough.
   */
  lines: ReadonlyMap<number, ReadonlySet<number>>;
}

export const awakeOn = (tables: BoardTables, board: Board): Awake => ({
  nodes: awakeNodes(tables, board),
  lines: linesOf(tables, board),
});

export const middleOf = (row: Pick<NodeRow, 'x' | 'y'>): { x: number; y: number } => {
  const { x, y } = placeOfCell(row);
  return { x: x + VALHALLA_FORMATION_INIT_NODE_WIDTH / 2, y: y + VALHALLA_FORMATION_INIT_NODE_HEIGHT / 2 };
};

interface Line {
  from: number;
  to: number;
  /** Direction of the connection. */
  side: number;
  thread: Image;
  beam: Image;
  promise: Image;
}

/** Times in ms: light from node to node, maximum total, and period of the pulse. */
const [RUNS, MOST, BREATH] = [70, 900, 1600];
const [DIM, FAINT] = [0.72, 0.25];
/** Sizes of the line and halo pictures in px. */
const [LONG, HALO] = [94, 128];

const pictureOf = (source: string, middle: number): Image =>
  Object.assign(new Image(source), { anchorOffsetY: middle, touchEnabled: false });

/** Connections between nodes, and the glow of active ones. Drawn below the nodes. */
export class BoardLights extends Container {
  /**
   * One entry per pair of neighbours, filled by `build`.
   */
  private lines: Line[] = [];
  private readonly halos = new Map<number, Image>();
  private readonly threads = this.addChild(new Container());
  private readonly beams = this.addChild(new Container());
  private readonly promises = this.addChild(new Container());
  /**
   * Kept after `build` because `light` needs the position of either end.
   */
  private rows: Record<number | string, NodeRow | undefined> = {};

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.beams.blendMode = 'add';
  }

  /** Creates the connections of another board, all inactive. */
  build(tables: BoardTables, formation: number): void {
    // Tweens are removed first, or they would go on animating pictures that are no longer on the
    // board.
    for (const layer of [this.threads, this.beams, this.promises]) {
      for (const child of layer.children) Tween.removeTweens(child);
      layer.removeChildren();
    }
    this.halos.clear();
    this.lines = [];
    this.rows = nodesOf(tables, formation);
    for (const row of valuesOf(this.rows))
      for (const [side] of STEPS.entries()) {
        // A neighbour counts only if it is a node of this board. With `side < 3`, half of the six
        // directions are used, so two nodes that name each other get one line, not two.
        const to = row.shapeC[side]?.[0];
        if (to !== undefined && this.rows[to] && side < 3) this.lines.push(this.line(row, to, side));
      }
    for (const row of valuesOf(this.rows)) if (row.type !== Node.Path) this.halos.set(row.id, this.halo(row));
    this.breathe();
  }

  /**
   * A line starts as a bare thread. Beam and halo pictures have no source yet because it depends
   * on the element given to `draw`.
   */
  private line(row: NodeRow, to: number, side: number): Line {
    const line = {
      from: row.id,
      to,
      side,
      thread: this.threads.addChild(pictureOf('board_thread_png', 4)),
      beam: this.beams.addChild(pictureOf('', 14)),
      promise: this.promises.addChild(pictureOf('board_promise_png', 6)),
    };
    for (const part of [line.thread, line.beam, line.promise]) this.lay(part, row, side);
    line.beam.visible = line.promise.visible = false;
    return line;
  }

  /**
   * The picture starts at the middle of the node and turns around that point, 60 degrees per side:
   * side 0 gives -90 (up), side 1 gives -30, side 2 gives 30.
   */
  private lay(part: Image, from: NodeRow, side: number): void {
    Object.assign(part, middleOf(from), { rotation: 60 * side - 90 });
  }

  private halo(row: NodeRow): Image {
    const halo = this.beams.addChild(pictureOf('', HALO / 2));
    return Object.assign(halo, middleOf(row), { anchorOffsetX: HALO / 2, visible: false });
  }

  private breathe(): void {
    // The pulse runs on the whole layer, so it multiplies with the alpha that `draw` sets on
    // single beams and halos instead of overwriting it.
    Tween.get(this.beams, { loop: true, override: true })
      .to({ alpha: DIM }, BREATH, Ease.sineInOut)
      .to({ alpha: 1 }, BREATH, Ease.sineInOut);
  }

  /** Draws the current state. `next` is a preview of a change: new connections are outlined, lost ones faded. */
  draw(now: Awake, element: number, next?: Awake, isStill = false): void {
    const isJoined = ({ lines }: Awake, { from, to, side }: Line): boolean =>
      !!lines.get(from)?.has(side) || !!lines.get(to)?.has(opposite(side));
    const turn = new Map(now.nodes.map((node, i) => [node, i]));
    for (const line of this.lines) {
      const [is, will] = [isJoined(now, line), next ? isJoined(next, line) : undefined];
      line.promise.visible = !is && !!will;
      line.thread.visible = !is && !will;
      line.beam.alpha = will === false ? FAINT : 1;
      if (is) line.beam.source = `board_beam_${element}_png`;
      // Must come before `visible` is updated, since a beam that is still hidden marks a new
      // connection.
      if (is && !line.beam.visible && !isStill) this.light(line, turn);
      line.beam.visible = is;
    }
    const stays = next && new Set(next.nodes);
    for (const [node, halo] of this.halos) {
      // Nodes that the preview would activate glow too, and those that it would lose stay visible
      // but faint.
      halo.visible = turn.has(node) || !!stays?.has(node);
      if (halo.visible) halo.source = `board_halo_${element}_png`;
      halo.alpha = stays && !stays.has(node) ? FAINT : 1;
    }
  }

  /** Animates a new connection, starting from the active side. */
  private light({ beam, from, to, side }: Line, turn: ReadonlyMap<number, number>): void {
    const [a, b] = [turn.get(from) ?? 0, turn.get(to) ?? 0];
    const isBack = b < a;
    this.lay(beam, this.rows[isBack ? to : from]!, isBack ? opposite(side) : side);
    // The beam grows from the end nearer to the start. With indexes 2 and 5 it waits 2 * 70 = 140
    // ms and grows for another 140 ms; from index 13 on the wait stays at 900 ms.
    Tween.get(beam, { override: true })
      .set({ scaleX: 0 })
      .wait(Math.min(MOST, RUNS * Math.min(a, b)))
      .to({ scaleX: 1 }, 2 * RUNS, Ease.sineOut);
  }
}

/** Area covered by a board, with a margin. */
export function areaOf(tables: BoardTables, formation: number, air = 14) {
  const places = valuesOf(nodesOf(tables, formation)).map(middleOf);
  const [left, right] = [Math.min, Math.max].map((most) => most(...places.map(({ x }) => x)));
  const [top, bottom] = [Math.min, Math.max].map((most) => most(...places.map(({ y }) => y)));
  // Half a line plus the margin, by default 47 + 14 = 61 px around the outermost node middles. The
  // board needs at least one node, as the minimum of nothing is infinite.
  const edge = LONG / 2 + air;
  return { x: left - edge, y: top - edge, width: right - left + 2 * edge, height: bottom - top + 2 * edge };
}
