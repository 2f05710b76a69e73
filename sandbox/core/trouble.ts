import { HttpId, type HttpName, RequestId, type RequestName } from '../../src/net/protocol/messages';

/** No answer ever comes; an error comes; or an ordinary reply with this number as its `result`. */
type Fault = 'silent' | 'refused' | number;

/** How messages fail, by name, for whoever wants to see what the client makes of it. `all` holds for those without a line of their own. */
export type Trouble = { [name in RequestName | HttpName | 'all']?: Fault };

export const isMessage = (name: string): name is keyof Trouble =>
  name === 'all' || Object.hasOwn(RequestId, name) || Object.hasOwn(HttpId, name);

/** The console always answers, since it ends the trouble. */
export const faultOf = (trouble: Trouble, name: RequestName | HttpName | undefined): Fault | undefined =>
  name === 'gmLine' ? undefined : ((name && trouble[name]) ?? trouble.all);

/**
 * A line on which everything comes later, in its order. `delay` is asked each time: something takes at least so many ms, and at
 * most twice as long. The times differ without chance, so that a run can be repeated.
 */
export function lateLine(delay: () => number): (run: () => void) => void {
  const waiting: (() => void)[] = [];
  let count = 0;
  return (run) => {
    const least = delay();
    if (!least && !waiting.length) return run();
    waiting.push(run);
    setTimeout(() => waiting.shift()!(), least * (1 + ((++count * 0.618) % 1)));
  };
}
