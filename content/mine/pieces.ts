import type { EventCount, MinePieceRow } from '../../src/modes/mine/tables';

export const [CLOUD, STONE, GOLD, ROCK, BANK] = [1, 2, 3, 4, 5];

/**
 * Sections of the shaft, top row first. "c": small cloud, "s": stone, "g": stone with ore, "S": rock of 2 × 2 cells,
 * "L": long cloud, "+" and "=": further cells of these, digit: cloud with an event of this type, ".": empty.
 */
const drawn = [
  `cs.c.++s
   1csscS+c
   sc.3sc.s
   c5sc.sc1
   .sc.cs.c
   sc.sc2sc`,
  `L=sc.cL=
   s.c7cs.s
   ++s.cL=1
   S+c3s.cs
   c.sc.s4.
   scL=scsc`,
  `c.sg..sc
   sc1..s2s
   .L=scc.s
   s3.c++sc
   cs.cS+.s
   .scscc1s`,
  `sc.++c.s
   c5sS+1sc
   s.c.sc.s
   cL=3s.cs
   .s.gc2s.
   scsccscs`,
  `cs.c..sc
   s6cs.L=s
   ++.1sc.c
   S+sc.s3s
   sc.s7c.s
   c.sc1s.c`,
  `s.L=c.sc
   c1s..sg.
   .sc++cs2
   s.5S+.cs
   cs.c3sc.
   s.csL=.s`,
  `sscL=css
   c7s..s5c
   s.cg4c.s
   L=s3.cL=
   s.c.s1.s
   cs.cs.sc`,
];

const blocks: Record<string, number> = { c: CLOUD, s: STONE, g: GOLD, S: ROCK, L: BANK };

/** Number of events by type. */
export const counted = (kinds: readonly number[]): EventCount[] =>
  [...new Set(kinds)]
    .sort((a, b) => a - b)
    .map((event) => ({ event, count: kinds.filter((one) => one === event).length }));

export const pieces = drawn.map((text, i): MinePieceRow => {
  const rows = text
    .split('\n')
    .map((row) => [...row.trim()])
    .reverse();
  const events = rows.map((row) => row.map((sign) => Number(sign) || 0));
  return {
    id: i + 1,
    blocks: rows.map((row) => row.map((sign) => (Number(sign) ? CLOUD : (blocks[sign] ?? 0)))),
    events,
    eventInfo: counted(events.flat().filter((kind) => kind > 0)),
  };
});
