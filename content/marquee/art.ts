/*
 * Draws the ribbons behind running text, in green with clouds and in red with hearts. The forked
 * tails are painted first, so that the band covers their inner ends.
 */
import { box, fade, group, type Picture, path, picture } from '../art/draw';

/** A silk ribbon with forked ends. Its middle part stretches with the text. */
function ribbon(name: string, light: string, dark: string, edge: string, sign: string): Picture {
  const silk = fade(light, dark);
  return picture(
    name,
    160,
    56,
    [
      silk.def,
      path('M4 10 H40 V46 H4 L16 28 Z M156 10 H120 V46 H156 L144 28 Z', { fill: dark, stroke: edge, strokeWidth: 2 }),
      box(22, 4, 116, 48, 10, { fill: silk.paint, stroke: edge, strokeWidth: 2.5, opacity: 0.96 }),
      box(28, 9, 104, 38, 6, { fill: 'none', stroke: '#f4dfa6', strokeWidth: 1.2, opacity: 0.6 }),
      group('translate(44 28)', sign),
      group('translate(116 28)', sign),
    ],
    [60, 20, 40, 16],
  );
}

/**
 * Both signs are drawn around the origin because the ribbon moves them to x = 44 and x = 116. They
 * must stay narrow enough to keep out of the stretched part from 60 to 100.
 */
const cloud = path('M-9 5 h16 q5 0 5 -5 q0 -5 -6 -4 q-3 -7 -10 -5 q-6 2 -5 7 q-6 1 -5 5 q1 2 5 2 Z', {
  fill: '#f4dfa6',
  opacity: 0.85,
});
const heart = path('M0 8 C-14 -2 -8 -11 0 -5 C8 -11 14 -2 0 8 Z', { fill: '#fff0f4' });

export const marqueeArt: Picture[] = [
  ribbon('dfwdh_bm_pmd', '#3f7f74', '#235a52', '#173d38', cloud),
  ribbon('common_bm_pmd', '#3f7f74', '#235a52', '#173d38', cloud),
  ribbon('common_bm_pmd2', '#8a3154', '#64203c', '#43142a', heart),
];
