import { HttpId, type HttpName, RequestId, type RequestName } from '../../src/net/protocol/messages';

/** No reply, an error, or a reply with this number as its `result`. */
type Fault = 'silent' | 'refused' | number;

/** Simulated failures by message name, for testing the client. `all` applies to messages without their own entry. */
export type Trouble = { [name in RequestName | HttpName | 'all']?: Fault };

export const isMessage = (name: string): name is keyof Trouble =>
  name === 'all' || Object.hasOwn(RequestId, name) || Object.hasOwn(HttpId, name);

/** The console always answers, because it is needed to end the simulated failures. */
export const faultOf = (trouble: Trouble, name: RequestName | HttpName | undefined): Fault | undefined =>
  name === 'gmLine' ? undefined : ((name && trouble[name]) ?? trouble.all);

/**
 * Delays callbacks and keeps their order. `delay` returns the minimum in ms; the maximum is twice as long. The variation is not random, so
 * that test runs are repeatable.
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
