/*
 * Draws the chat's bubbles, result signs, the head for system messages and the banners as a list
 * of named pictures. Small helpers fix the geometry and take the name, word and colours, so
 * variants differ by their arguments alone. Layers are painted in list order, later ones on top.
 */
import { brushed, circle, fade, group, type Picture, path, picture } from '../art/draw';
import { itemDrawing } from '../art/items';
import { poster } from '../offers/art';

/** A speech bubble with its tip towards the speaker. It is mirrored for the player's own messages. */
const bubble = (name: string, fill: string, edge: string): Picture =>
  picture(
    name,
    80,
    64,
    path('M14 20 Q14 4 30 4 H60 Q76 4 76 20 V44 Q76 60 60 60 H30 Q14 60 14 44 V34 L3 24 Q8 24 14 20 Z', {
      fill,
      stroke: edge,
      strokeWidth: 2.5,
      strokeLinejoin: 'round',
    }),
    [36, 38, 16, 8],
  );

/**
 * The picture that paints with this gradient must also contain its def, as head_001 does, or the
 * fill has nothing to refer to.
 */
const seal = fade('#fff6d8', '#e7bf62');

/** The result of a shared fight: won or lost. */
const outcome = (name: string, word: string, fill: string, edge: string): Picture =>
  picture(name, 48, 48, [
    circle(24, 24, 22, { fill, stroke: edge, strokeWidth: 3 }),
    brushed(word, 24, 34, 28, { fill: '#fff' }),
  ]);

/** Two crossed swords, in the colour of the result. */
function duel(name: string, word: string, light: string, dark: string): Picture {
  const ground = fade(light, dark);
  // One drawing serves for both swords. The second is flipped by x → 110 - x, so an 88 wide
  // drawing covers 22 to 110 both times, centred on 66, the middle of the 132 wide picture.
  const sword = itemDrawing('sword');
  // The word is drawn twice at the same place: first dark with a stroke of 8 as its outline, then
  // light on top. In the other order the stroke would cover the letters.
  return picture(name, 132, 108, [
    ground.def,
    path('M66 4 L122 54 L66 104 L10 54 Z', {
      fill: ground.paint,
      stroke: '#fff1c9',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    group('translate(22 2)', sword),
    group('translate(110 2) scale(-1 1)', sword),
    brushed(word, 66, 102, 34, { fill: '#5c2b12', stroke: '#5c2b12', strokeWidth: 8, strokeLinejoin: 'round' }),
    brushed(word, 66, 102, 34, { fill: '#fff4d6' }),
  ]);
}

/** Pictures of the chat, including the speakers of system messages. */
export const chatArt: Picture[] = [
  bubble('bubble_01', '#d9efe2', '#8fc3ae'),
  bubble('bubble_02', '#ffffff', '#dccba4'),
  bubble('bubble_03', '#fdf0cd', '#dcb765'),
  bubble('bubble_bullet', '#fde3d6', '#e2957f'),
  bubble('bubble_bullet2', '#f8dfee', '#d692ba'),
  picture('head_001', 96, 96, [
    seal.def,
    circle(48, 48, 47, { fill: seal.paint }),
    circle(48, 48, 40, { fill: 'none', stroke: '#a26f1d', strokeWidth: 2.5, opacity: 0.7 }),
    group('translate(11 11) scale(0.84)', itemDrawing('scroll')),
  ]),
  duel('chat_bm_vs', '对决', '#f3c766', '#cf7a36'),
  duel('chat_bm_vs2', '对决', '#c4ccd2', '#7d8a96'),
  duel('chat_bm_vs3', '平手', '#a9d3c4', '#4b8f80'),
  duel('chat_bm_xmdj', '论剑', '#e59a83', '#b2483b'),
  outcome('chat_won', '胜', '#d9883a', '#8a4a12'),
  outcome('chat_lost', '败', '#8d94a3', '#4f5666'),
  poster('chat_banner_pet', 'scene_forest', 640, [], [460, 160]),
  poster('chat_banner_chengjiu', 'scene_palace', 700, ['token', 'scroll', 'lantern'], [460, 160]),
];
