/*
 * Composes one scene with three spirits and cuts it into nine puzzle pieces, then adds the
 * outline, the frame and the boxes. The outer svg tags of the scene are stripped so that it can
 * sit in a group with the spirits, which are drawn over it.
 */
import { spiritDrawing } from '../art/companions';
import { box, group, type Picture, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { scenes } from '../art/scenes';

/**
 * The frame's inner field of 444 and the outline's edge at 147 are written out below and depend on
 * this size and the count of 3.
 */
const PIECE = 148;
const COUNT = 3;

/** Friends on the terrace above the clouds. */
const view = [
  scenes.find(({ name }) => name === 'scene_hall')!.svg.replace(/^<svg[^>]*>|<\/svg>$/g, ''),
  group('translate(300 860) scale(1.7)', spiritDrawing(24_004)),
  group('translate(430 820) scale(1.9)', spiritDrawing(24_006)),
  group('translate(580 870) scale(1.6)', spiritDrawing(24_002)),
].join('');
/** The visible section of the landscape: upper left corner and scale. */
const [LEFT, TOP, SIZE] = [60, 380, 840];

const pieces = Array.from({ length: COUNT * COUNT }, (_, i) => {
  const [x, y] = [(i % COUNT) * PIECE, Math.floor(i / COUNT) * PIECE];
  const scale = (COUNT * PIECE) / SIZE;
  // The landscape moves first, then shrinks, then shifts by whole pieces, so x and y are in
  // finished pixels. Each piece shows 280 units of the landscape: piece 6 has x 296 and y 148 and
  // starts at 620, 660.
  return picture(
    `puzzle_${i + 1}`,
    PIECE,
    PIECE,
    group(`translate(${-x} ${-y}) scale(${scale}) translate(${-LEFT} ${-TOP})`, view),
  );
});

/**
 * Box 5 looks the same as box 4; the position gives the number in the name.
 */
const boxes = ['chest_wood', 'chest_silver', 'chest_jade', 'chest_gold', 'chest_gold'];

export const puzzleArt: Picture[] = [
  ...pieces,
  /** The outline of a missing piece. */
  picture('puzzle_piece', PIECE, PIECE, [
    box(0, 0, PIECE, PIECE, 0, { fill: '#2a1c3a', opacity: 0.28 }),
    stroke('M1 1 H147 V147 H1 Z', '#fffaf0', 2, { opacity: 0.9 }),
  ]),
  picture('puzzle_frame', 464, 464, [
    box(0, 0, 464, 464, 16, { fill: '#a9713f', stroke: '#4a2f1c', strokeWidth: 3 }),
    box(5, 5, 454, 454, 10, { fill: 'none', stroke: '#e9c25c', strokeWidth: 3 }),
    box(10, 10, 444, 444, 0, { fill: '#e8dcc0' }),
  ]),
  ...boxes.map((kind, i) =>
    picture(`ui_apchy_bm_box${i + 1}`, 104, 104, group('translate(4 4) scale(1.09)', itemDrawing(kind))),
  ),
];
