/*
 * Draws one round seal for each Chinese numeral from one to nine.
 */
import { brushed, circle, type Picture, picture } from '../art/draw';

const SIZE = 44;
/**
 * The position sets the number in the picture's name, so keep the order.
 */
const numerals = ['一', '二', '三', '四', '五', '六', '七', '八', '九'];

/** The numbered seals of packs. */
export const packArt: Picture[] = numerals.map((numeral, i) =>
  picture(`dzlb_txt_num_${i + 1}`, SIZE, SIZE, [
    circle(22, 22, 20, { fill: '#cf5b46', stroke: '#fff1c9', strokeWidth: 3 }),
    brushed(numeral, 22, 31, 27, { fill: '#fffaf0' }),
  ]),
);
