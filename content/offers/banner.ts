/*
 * Defines two moving figures for the offer windows: a curio that bobs among sparks, and a large
 * swaying fan. Each is a function that builds its figure on demand, exported under the name of the
 * figure. A clip maps its progress through the loop to a pose for each part, so the names in the
 * clip must match those of the parts.
 */
import { group } from '../art/draw';
import { curioDrawings } from '../curios/drawings';
import { eachOf, effect, round as loop, many, sized } from '../rigs/effects/kit';
import { halo, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { weapon } from '../rigs/gear/weapon';
import { outfits } from '../rigs/looks';
import { pulse, wave } from '../rigs/moments';

/**
 * Must be a key of curioDrawings, because the drawing is looked up as soon as the module loads.
 */
const CUP = 130_609;
/** Width of the drawings of items. */
const THING = 88;

/**
 * The shift applies before the scale: it centres the 88 wide drawing on the origin, which then
 * grows to about 290.
 */
const cup = group(`scale(3.3) translate(${-THING / 2} ${-THING / 2})`, ...curioDrawings[CUP]);

/** The curio of the first offer for collectors, floating in the light. */
const banner = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#fff3c4', 190), steady: true },
      { name: 'cup', svg: cup, steady: true },
      ...many(5, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#ffffff' : '#ffe28a', 16) })),
    ],
    {
      a_1: loop(3, (turn) => ({
        light: sized(1 + 0.06 * wave(turn)),
        cup: { y: 8 * wave(turn) },
        ...eachOf('spark', 5, (i) => {
          // Each spark runs a fifth of the loop ahead of the one before. The remainder wraps it
          // round: at turn 0.9 spark 3 is at 0.5. The end of the loop thus meets its start. One
          // value drives both size and alpha.
          const shown = pulse((turn + i / 5) % 1, 0, 0.6);
          return sized(0.4 + shown, {
            x: [-120, 110, -60, 140, 20][i],
            y: [-70, -110, -140, 10, -150][i],
            alpha: shown,
          });
        }),
      })),
    },
    { paper: [-260, -200, 520, 400] },
  );

/** The fan of the first offer, upright and large. */
const fan = (): Figure => ({
  ...weapon(outfits.scholar1.weapon),
  size: 2.4,
  clips: { a_1: loop(2, (turn) => ({ all: { turn: 5 * wave(turn) - 90, y: 48 + 4 * wave(turn, 0.2) } })) },
});

export const offerFigures = { sp_ui_banner_hjmj: banner, sp_equip_29001_show: fan };
