import { SaxesParser } from 'saxes';

/** An element of a skin file, with its line number for error messages. */
export interface Element {
  name: string;
  attributes: Record<string, string>;
  children: Element[];
  line: number;
}

/** Parses a skin file with one <Skin>, or several inside <Skins>. Invalid files are reported as errors. */
export function parseSkins(file: string, text: string, faults: string[]): Element[] {
  const parser = new SaxesParser({ position: true });
  const open: Element[] = [];
  let root: Element | undefined;
  let broken = false;
  const fault = (what: string) => {
    if (!broken) faults.push(`${file}:${parser.line}: ${what}`);
    broken = true;
  };
  parser.on('error', (error) => fault(error.message.replace(/^\d+:\d+: /, '')));
  // Store the first line of the tag for error messages.
  let line = 1;
  parser.on('opentagstart', () => {
    line = parser.line;
  });
  parser.on('opentag', ({ name, attributes }) => {
    const element: Element = { name, attributes: attributes as Record<string, string>, children: [], line };
    open.at(-1)?.children.push(element);
    root ??= element;
    open.push(element);
  });
  parser.on('closetag', () => {
    open.pop();
  });
  parser.on('text', (content) => {
    if (content.trim()) fault(`text outside an attribute: "${content.trim()}"`);
  });
  parser.write(text).close();
  if (broken || !root) return [];
  return root.name === 'Skins' ? root.children : [root];
}
