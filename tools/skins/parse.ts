import { SaxesParser } from 'saxes';

/** An element of a skin file, with the line that a fault is reported at. */
export interface Element {
  name: string;
  attributes: Record<string, string>;
  children: Element[];
  line: number;
}

/** A fault in a skin file that its author can find. */
export class SkinError extends Error {
  constructor(file: string, line: number, what: string) {
    super(`${file}:${line}: ${what}`);
  }
}

/** Reads markup into a tree. */
export function parseSkin(file: string, text: string): Element {
  const parser = new SaxesParser({ position: true });
  const open: Element[] = [];
  let root: Element | undefined;
  parser.on('error', (error) => {
    throw new SkinError(file, parser.line, error.message.replace(/^\d+:\d+: /, ''));
  });
  parser.on('opentag', ({ name, attributes }) => {
    const element: Element = {
      name,
      attributes: attributes as Record<string, string>,
      children: [],
      line: parser.line,
    };
    const parent = open[open.length - 1];
    if (parent) parent.children.push(element);
    else root = element;
    open.push(element);
  });
  parser.on('closetag', () => {
    open.pop();
  });
  parser.on('text', (content) => {
    if (content.trim()) throw new SkinError(file, parser.line, `text outside an attribute: "${content.trim()}"`);
  });
  parser.write(text).close();
  if (!root) throw new SkinError(file, 1, 'the file is empty');
  return root;
}
