/*
 * Draws the pictures of the invitations: a poster with brushed words, two states of a red packet
 * and two titles. Both packets share size and outline, and one flag chooses their colours and
 * seal.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { itemDrawing } from '../art/items';
import { poster } from '../offers/art';
import { title } from '../offers/titles';

const paper = fade('#e2604a', '#b93a2e');
const gold = '#f3cf7a';

/** A red packet: with jade in it, or still waiting for some. */
function packet(name: string, isFull: boolean): Picture {
  const light = glow('#fff3c4', '#ffe08a');
  const edge = { fill: 'none', stroke: gold, strokeWidth: 3, opacity: 0.8 };
  const ground = isFull ? paper.paint : '#e6d9bd';
  const flap = path('M6 20 Q6 6 20 6 H216 Q230 6 230 20 V42 Q118 108 6 42 Z', {
    fill: isFull ? '#cf4a39' : '#dccdab',
    stroke: isFull ? gold : '#c9b88f',
    strokeWidth: 3,
  });
  // The full seal is a glow, a gold disc and the jade, in this order, as each covers the one
  // before.
  const seal = isFull
    ? circle(118, 80, 62, { fill: light.paint }) +
      circle(118, 78, 30, { fill: gold, stroke: '#a9741f', strokeWidth: 3 }) +
      group('translate(92 52) scale(0.6)', itemDrawing('diamond'))
    : circle(118, 78, 26, { fill: '#cdbd97' }) + brushed('待', 118, 89, 32, { fill: '#f4ead2' });
  return picture(name, 236, 176, [
    paper.def,
    light.def,
    box(6, 6, 224, 164, 14, { fill: ground }),
    flap,
    isFull ? box(6, 6, 224, 164, 14, edge) : box(6, 6, 224, 164, 14, { ...edge, stroke: '#c9b88f' }),
    seal,
  ]);
}

/** The friends that the player can invite, and the rewards. */
function friends(): Picture {
  const land = poster('fxyl_banner_friends', 'scene_hall', 640, ['envelope', 'gift', 'diamond'], [568, 176]);
  const rim = { fill: '#6d4a1e', stroke: '#6d4a1e', strokeWidth: 12, strokeLinejoin: 'round' };
  // The same words twice: first with a thick brown outline, then the light filling over it.
  const words = brushed('携友同游', 276, 712, 56, rim) + brushed('携友同游', 276, 712, 56, { fill: '#fff4d6' });
  // The words go in before the closing tag and so lie on top. Only the first match is replaced, so
  // the poster must hold a single closing tag.
  return { ...land, svg: land.svg.replace('</svg>', `${words}</svg>`) };
}

export const inviteArt: Picture[] = [
  friends(),
  packet('fxyl_packet_full', true),
  packet('fxyl_packet_empty', false),
  title('fxyl_txt_yq_1', '好友之礼', 32),
  title('fxyl_txt_fl_1', '返利红包', 32),
];
