import type { EffectRow } from '../../../src/modes/teamfight/fight/tables';

type Look = Omit<EffectRow, 'id' | 'resType' | 'res'>;

const [FOOT, MIDDLE] = [1, 2];
const [ABOVE, BELOW] = [1, 2];
const [ONE, EACH] = [1, 2];
const [STAYS, FLIES, LOBBED] = [0, 1, 2];

/** The appearance of skills, by movement. */
const looks = {
  /** Flies from the fighter to each target. */
  fly: {
    pos: MIDDLE,
    targetPos: MIDDLE,
    layer: ABOVE,
    count: EACH,
    speed: 900,
    delayTime: 60,
    move: FLIES,
    scale: 0.4,
  },
  /** Flies to the target in an arc. */
  lob: {
    pos: MIDDLE,
    targetPos: MIDDLE,
    layer: ABOVE,
    count: EACH,
    speed: 700,
    delayTime: 80,
    move: LOBBED,
    scale: 0.4,
  },
  /** Bursts at each target. */
  hit: { pos: 0, targetPos: MIDDLE, layer: ABOVE, count: EACH, time: 120, move: STAYS, scale: 0.42 },
  /** A small effect for ordinary attacks. */
  tap: { pos: 0, targetPos: MIDDLE, layer: ABOVE, count: EACH, move: STAYS, scale: 0.26 },
  /** The fighter gathers strength, with the symbol of his race. */
  call: { pos: MIDDLE, targetPos: 0, layer: ABOVE, count: ONE, time: 350, move: STAYS, scale: 0.52 },
  /** A circle opens on the ground around a tile. */
  field: { pos: 0, targetPos: FOOT, layer: BELOW, count: ONE, time: 300, move: STAYS, scale: 0.95 },
  /** Falls onto a tile and those around it. */
  fall: { pos: 0, targetPos: FOOT, layer: ABOVE, count: ONE, time: 500, move: STAYS, scale: 0.8 },
  /** A wave from the fighter to a tile, through everyone in between. */
  surge: { pos: MIDDLE, targetPos: 0, layer: ABOVE, count: ONE, speed: 1000, move: FLIES, scale: 0.75 },
  /** Light rises around each target that receives help. */
  gift: { pos: 0, targetPos: FOOT, layer: ABOVE, count: EACH, time: 200, move: STAYS, scale: 0.5 },
} satisfies Record<string, Look>;

export type Movement = keyof typeof looks;

const FIGURES: Partial<Record<Movement, Movement>> = { lob: 'fly', tap: 'hit' };
const movements = Object.keys(looks) as Movement[];
const RACES = [1, 2, 3, 4, 5];

/** The row of `TeamFightEffectConfig` for a race, with its colour and shape, and this movement. */
export const effectOf = (race: number, movement: Movement): number => 100 * race + 1 + movements.indexOf(movement);

export const effectRows: EffectRow[] = RACES.flatMap((race) =>
  movements.map((movement) => ({
    id: effectOf(race, movement),
    resType: 2,
    res: `sp_skill_chess_${FIGURES[movement] ?? movement}_${race}`,
    ...looks[movement],
  })),
);
