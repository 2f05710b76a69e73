import { borrowPaper, type Paper, type PaperSize, returnPaper, suits } from '../display/canvas';

/** A text as it was drawn. Labels that look the same show the same one. */
export interface Drawing {
  readonly paper: Paper;
  /** All that decides how it looks. */
  look: string;
  /** How many labels show it. */
  users: number;
}

type Draw = (context: CanvasRenderingContext2D) => void;

/** So many that nobody shows are kept: the same texts come again. */
const MOST_UNUSED = 300;

const known = new Map<string, Drawing>();
/** The last one was in use last. */
const unused = new Set<Drawing>();

/**
 * The drawing of a text, which is made when there is none. Whoever takes it gives back the one before. A label that changes
 * alone is drawn anew on the same paper: with another one PixiJS would work out the order of drawing again.
 */
export function takeDrawing(look: string, size: PaperSize, draw: Draw, before?: Drawing): Drawing {
  let drawing = known.get(look);
  if (!drawing && before?.users === 1 && suits(before.paper, size)) {
    known.delete(before.look);
    before.look = look;
    drawing = before;
    write(drawing, draw);
  } else if (!drawing) {
    drawing = { paper: borrowPaper(size), look, users: 0 };
    write(drawing, draw);
  }
  if (drawing === before) return drawing;
  drawing.users++;
  unused.delete(drawing);
  if (before) giveBackDrawing(before);
  return drawing;
}

function write(drawing: Drawing, draw: Draw): void {
  known.set(drawing.look, drawing);
  const { source } = drawing.paper;
  const context = (source.resource as HTMLCanvasElement).getContext('2d')!;
  context.resetTransform();
  context.clearRect(0, 0, source.pixelWidth, source.pixelHeight);
  draw(context);
  source.update();
}

export function giveBackDrawing(drawing: Drawing): void {
  if (--drawing.users) return;
  unused.add(drawing);
  if (unused.size <= MOST_UNUSED) return;
  const [oldest] = unused;
  unused.delete(oldest);
  known.delete(oldest.look);
  returnPaper(oldest.paper);
}
