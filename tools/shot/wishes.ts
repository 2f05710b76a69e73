import { resolve } from 'node:path';
import { type ParseArgsConfig, parseArgs } from 'node:util';
import { fail } from '../fail';

const OPTIONS = {
  /** Enters the game with a new player first. */
  in: { type: 'boolean', default: false },
  /** GM commands to run first, such as "give 1 5000". They imply --in. */
  gm: { type: 'string', multiple: true, default: [] },
  /** Raises the new player to this level. */
  level: { type: 'string' },
  /** JavaScript that runs in the page before the taps. */
  run: { type: 'string', multiple: true, default: [] },
  /** Parts of windows to tap one after another, such as "MainPanel.emojiBtn". */
  do: { type: 'string', multiple: true, default: [] },
  /** Places to tap, such as "360,640". */
  tap: { type: 'string', multiple: true, default: [] },
  /** Allows the guides for new players, which block taps on other objects. */
  guide: { type: 'boolean', default: false },
  /** The screen of a long phone, or of a tablet. */
  tall: { type: 'boolean', default: false },
  wide: { type: 'boolean', default: false },
  /** Query parameters of the page, such as "host=douyin". */
  query: { type: 'string', default: '' },
  wait: { type: 'string', default: '800' },
  out: { type: 'string', default: '/tmp/shot.png' },
  /** Uses the release build. */
  packed: { type: 'boolean', default: false },
  log: { type: 'boolean', default: false },
  /** Keeps the browser and the player open for further calls, and draws again after each save. */
  stay: { type: 'boolean', default: false },
} satisfies ParseArgsConfig['options'];

const parse = (args: string[]) => parseArgs({ args, allowPositionals: true, options: OPTIONS });

function parsed(args: string[]): ReturnType<typeof parse> {
  try {
    return parse(args);
  } catch {
    fail(
      `Usage: npm run shot -- WINDOW… [--${Object.keys(OPTIONS).join('] [--')}]\ntools/shot/wishes.ts explains the options.`,
    );
  }
}

/** Reads the command line options. */
export function readWishes(args: string[]) {
  const { positionals: windows, values } = parsed(args);
  const gm = [...(values.level ? [`level ${values.level}`] : []), ...values.gm];
  return { windows, ...values, gm, in: values.in || gm.length > 0, out: resolve(values.out) };
}

export type Wishes = ReturnType<typeof readWishes>;
