import { group } from '../art/draw';
import { knife } from '../knives/art';
import { effect, once, round, share } from '../rigs/effects/kit';
import type { Figure } from '../rigs/figure';

/** The distance in px from which it is thrown, and the time in seconds at which it hits. */
const [FROM, HITS] = [170, 0.2];

/** A knife that pins a wanted poster to the wall, with its tip at 0, 0. */
export const pinningKnife = (): Figure =>
  effect([{ name: 'knife', svg: group('rotate(215) scale(0.46)', ...knife), steady: true }], {
    a_1: once(0.7, (time) => {
      const away = 1 - share(time, 0, HITS);
      const rest = share(time, HITS, 0.7);
      return {
        knife: {
          x: FROM * 0.6 * away,
          y: -FROM * away,
          turn: away ? 0 : 14 * (1 - rest) * Math.sin(rest * 26),
          alpha: 1,
        },
      };
    }),
    a_2: round(2, () => ({ knife: { alpha: 1 } })),
  });
