import type { Pipe, Prop } from '../tables';

const written = (fields: object): string =>
  `{${Object.entries(fields)
    .map(([name, value]) => `${name}=${value}`)
    .join(',')}}`;

/** Writes pipes in the format of the designers' tables: `{{type=0,dis=450,x=0,y=640},{…}}`. */
export const pipesToText = (pipes: readonly Pipe[]): string =>
  `{${pipes.map(({ type, dis, x, y }) => written({ type, dis, x, y })).join(',')}}`;
export const propsToText = (props: readonly Prop[]): string =>
  `{${props.map(({ type, x, y }) => written({ type, x, y })).join(',')}}`;

/** Reads a text in this format. Returns null if it is invalid. */
export function fromText(text: string): Record<string, number>[] | null {
  if (text.replace(/\s/g, '') === '{}') return [];
  const json = text
    .replace('{{', '[{')
    .replace('}}', '}]')
    .replace(/(\w+)\s*=/g, '"$1":');
  try {
    const list: unknown = JSON.parse(json);
    const isList = Array.isArray(list) && list.every((entry) => Object.values(entry).every(Number.isFinite));
    return isList ? list : null;
  } catch {
    return null;
  }
}
