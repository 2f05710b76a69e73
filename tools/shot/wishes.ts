import { resolve } from 'node:path';
import { parseArgs } from 'node:util';

/** What pictures are asked for. */
export function readWishes(args: string[]) {
  const { positionals: windows, values } = parseArgs({
    args,
    allowPositionals: true,
    options: {
      /** A new player enters the game first. */
      in: { type: 'boolean', default: false },
      /** Lines of the GM console that are sent before, such as "give 1 5000". They bring --in along. */
      gm: { type: 'string', multiple: true, default: [] },
      /** Raises the new player to this level. */
      level: { type: 'string' },
      /** JavaScript that runs in the page before the taps. */
      run: { type: 'string', multiple: true, default: [] },
      /** Parts of windows that are tapped one after the other, such as "MainPanel.emojiBtn". */
      do: { type: 'string', multiple: true, default: [] },
      tap: { type: 'string', multiple: true, default: [] },
      /** Lets the guides of a new player begin; they keep taps on other things away. */
      guide: { type: 'boolean', default: false },
      tall: { type: 'boolean', default: false },
      /** What follows the address, such as "host=douyin". */
      query: { type: 'string', default: '' },
      wait: { type: 'string', default: '800' },
      out: { type: 'string', default: '/tmp/shot.png' },
      /** The release build, as players have it. */
      packed: { type: 'boolean', default: false },
      log: { type: 'boolean', default: false },
      /** Keeps browser and player for whoever asks next, and draws again after each save. */
      stay: { type: 'boolean', default: false },
    },
  });
  const gm = [...(values.level ? [`level ${values.level}`] : []), ...values.gm];
  return { windows, ...values, gm, in: values.in || gm.length > 0, out: resolve(values.out) };
}

export type Wishes = ReturnType<typeof readWishes>;
