import { borrowPaper, type Paper, type PaperSize, returnPaper, suits } from '../display/canvas';

/** A drawn text. Labels that look the same share it. */
export interface Drawing {
  readonly paper: Paper;
  /** Key of the text with all its styles. */
  look: string;
  /** The number of labels that show it. */
  users: number;
}

type Draw = (context: CanvasRenderingContext2D) => void;

/** The number of unused drawings that are kept, because the same texts often appear again. */
const MOST_UNUSED = 300;

const known = new Map<string, Drawing>();
/** Drawings without users, the most recently used one last. */
const unused = new Set<Drawing>();

/**
 * Returns the drawing of a text and creates it if necessary. `before` is the caller's previous drawing, which is released. If no other
 * label uses it, its canvas is used again, because a new one would force PixiJS to rebuild its batches.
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
