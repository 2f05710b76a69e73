/*
 * Builds the configuration of the flying game, mostly by formula from the level number. Each level
 * gets a course of pipes and props from a seeded random sequence, and a row of scores, speed and
 * style. Both are made from the same list of levels, in the same order. Mounts, prop effects and
 * help pages are written by hand and joined to these tables at the end.
 */
import type { FlappyManMountRow, Pipe, Prop } from '../../src/modes/flappyMan/tables';
import { byId, helpPages, joined, numbered, words } from '../kit';

/**
 * The limits in pieceFor fit ten levels: at level 10 the gap and the step reach their minimums of
 * 300 and 400, and a pipe moves with a chance of 0.8.
 */
const LEVELS = 10;
const [TOP, BOTTOM] = [330, 900];

/** Random numbers from a fixed seed, so that a level is always the same. */
function seeded(seed: number): () => number {
  // The start value must not be a multiple of the modulus, or the state would stay at zero. Seeds
  // 1 to 10 give 7936 to 79207.
  let state = seed * 7919 + 17;
  return () => {
    // The product stays far below the largest exact integer of a number, so no digits are lost.
    // Results lie strictly between 0 and 1.
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

/** Kinds of props. */
const [FEATHER, HEART, SHIELD, PEACH, MIST] = [0, 1, 2, 3, 4];

/**
 * Level 1 has 14 pipes with a gap of 434, level 10 has 23 with a gap of 300. All choices draw from
 * one sequence, so an added, removed or moved random() call changes the rest of the course.
 */
function pieceFor(level: number): { piece: Pipe[]; prop: Prop[] } {
  const random = seeded(level);
  const piece: Pipe[] = [];
  const prop: Prop[] = [];
  const gap = Math.max(300, 450 - 16 * level);
  const step = Math.max(400, 520 - 12 * level);
  let y = 600;
  for (let i = 0; i < 13 + level; i++) {
    const reach = 120 + 22 * level;
    // Each height starts from the previous one, which limits the climb between two pipes. On level
    // 1 the reach is 142, so the first pipe lies between 458 and 742.
    y = Math.round(Math.max(TOP, Math.min(BOTTOM, y + (random() * 2 - 1) * reach)));
    // Below level 3 the second condition isn't evaluated and uses up no random number.
    const moves = level >= 3 && random() < 0.08 * level;
    piece.push({ type: moves ? 1 : 0, x: i * step, y, dis: moves ? gap + 60 : gap });
    const next = i * step + step / 2;
    // Pipes 4, 10, 16 and so on are followed by one of four special props with equal chance; after
    // the others, a feather appears in 65% of cases, up to 70 above or below the pipe's y.
    if (i % 6 === 4) prop.push({ type: [SHIELD, HEART, PEACH, MIST][Math.floor(random() * 4)], x: next, y });
    else if (random() < 0.65) prop.push({ type: FEATHER, x: next, y: Math.round(y + (random() * 2 - 1) * 70) });
  }
  return { piece, prop };
}

const levels = Array.from({ length: LEVELS }, (_, i) => i + 1);

/**
 * Help page 121 explains the same three controls in words, so the two must be changed together.
 */
const mounts: FlappyManMountRow[] = [
  {
    id: 1,
    name: words('青竹剑'),
    controlDec: words('点一下，跳一下'),
    control: 1,
    speedMultiple: 1,
    attrs: [640, 1750],
    collider: [
      [40, 76],
      [110, 18],
    ],
    appearance: 22232,
    unlock: 0,
  },
  {
    id: 2,
    name: words('棉花云'),
    controlDec: words('按住上升，松手下沉'),
    control: 2,
    speedMultiple: 1.1,
    attrs: [2300, 1150],
    collider: [
      [40, 76],
      [110, 22],
    ],
    appearance: 22233,
    unlock: 60,
  },
  {
    id: 3,
    name: words('一叶青舟'),
    controlDec: words('手指往下拖，人往上飞'),
    control: 3,
    speedMultiple: 1.25,
    attrs: [0, 0],
    collider: [
      [40, 76],
      [110, 20],
    ],
    appearance: 22231,
    unlock: 200,
  },
];

/**
 * Two levels share a style before the next begins: levels 1 and 2 have style 1, 3 and 4 style 2, 5
 * and 6 style 3, then 7 starts again at 1. The keys 0 and 1 of pipeScore are the pipe types set in
 * pieceFor.
 */
export const tables = joined(
  {
    FlappyManBaseConfig: {
      baseSpeed: 260,
      initialHealth: 3,
      maxHealth: 5,
      hurtNBDis: 320,
      respawnNBDis: 420,
      flashDis: 220,
      endDis: 260,
      adsTime: 1,
      countDown: 3,
      forwardLevel: 3,
    },
    FlappyManLevelConfig: numbered(
      levels.map((level) => ({
        specialPiece: [level],
        pipeScore: { 0: level < 4 ? 2 : 3, 1: 5 },
        propScore: { [FEATHER]: 1, [HEART]: 2, [SHIELD]: 2, [PEACH]: 2, [MIST]: 2 },
        pipeSpeed: 90 + 12 * level,
        styleID: 1 + (Math.floor((level - 1) / 2) % 3),
      })),
    ),
    FlappyManPieceConfig: numbered(levels.map(pieceFor)),
    FlappyManPropConfig: {
      [FEATHER]: { res: 'yjcf_prop_feather_png', effect: {} },
      [HEART]: { res: 'yjcf_prop_heart_png', effect: { 1: [1] } },
      [SHIELD]: { res: 'yjcf_prop_shield_png', effect: { 2: [1400] } },
      [PEACH]: { res: 'yjcf_prop_peach_png', effect: { 2: [900], 4: [900, 1.6] } },
      [MIST]: { res: 'yjcf_prop_mist_png', effect: { 5: [900], 2: [900] } },
    },
    FlappyManMountConfig: byId(mounts),
    AdvertisementConfig: { 1201: { count: 20 } },
  },
  helpPages({
    120: [
      '御剑乘风',
      '驾着飞剑穿过一道道石柱。穿过石柱和吃到道具都会得分；撞上石柱会失去一颗红心，红心用完，这次飞行就结束了。每飞完一段可以歇一会儿，下次接着飞。',
    ],
    121: [
      '操作说明',
      '青竹剑：点一下屏幕，向上跳一下。棉花云：按住屏幕上升，松手下沉。一叶青舟：手指往下拖，人往上飞。',
    ],
  }),
);
