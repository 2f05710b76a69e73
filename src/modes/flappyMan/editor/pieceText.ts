import type { Pipe, Prop } from '../tables';

const written = (fields: object): string =>
  `{${Object.entries(fields)
    .map(([name, value]) => `${name}=${value}`)
    .join(',')}}`;

/** The form in which designers' tables contain lists: `{{type=0,dis=450,x=0,y=640},{…}}`. */
export const pipesToText = (pipes: readonly Pipe[]): string =>
  `{${pipes.map(({ type, dis, x, y }) => written({ type, dis, x, y })).join(',')}}`;
export const propsToText = (props: readonly Prop[]): string =>
  `{${props.map(({ type, x, y }) => written({ type, x, y })).join(',')}}`;

/** Reads such a text. Null if it is not one. */
export function fromText(text: string): Record<string, number>[] | null {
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
