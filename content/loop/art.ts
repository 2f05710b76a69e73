/*
 * Draws two backgrounds of equal width for the box event, a tall banner and a lower strip with a
 * title. Both use the same two paints, and each picture lists the `def` of both itself, because
 * its fills refer to them.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { itemDrawing } from '../art/items';

const hall = fade('#1f4f4a', '#2f7a6c', '#5aa88c');
/**
 * Drawn half transparent over the hall, so the green shows through the glow.
 */
const light = glow('#ffe9a0', '#ffe9a0');

/**
 * The shift comes before the scaling, so `x` and `y` stay in units of the banner whatever the
 * size.
 */
const lantern = (x: number, y: number, size: number): string =>
  group(`translate(${x} ${y}) scale(${size})`, itemDrawing('lantern'));

/** Backgrounds of the round reward and of the packs. */
export const loopArt: Picture[] = [
  picture('loop_banner_boxes', 560, 176, [
    hall.def,
    light.def,
    box(0, 0, 560, 176, 16, { fill: hall.paint }),
    circle(420, 92, 150, { fill: light.paint, opacity: 0.45 }),
    path('M0 148 Q140 120 280 146 T560 138 V160 Q560 176 544 176 H16 Q0 176 0 160 Z', {
      fill: '#173c3a',
      opacity: 0.55,
    }),
    lantern(212, 4, 0.5),
    lantern(252, 12, 0.36),
  ]),
  picture('loop_text_boxes', 560, 112, [
    hall.def,
    light.def,
    box(0, 0, 560, 112, 16, { fill: hall.paint }),
    circle(70, 56, 90, { fill: light.paint, opacity: 0.5 }),
    group('translate(22 10) scale(1.04)', itemDrawing('chest_jade')),
    brushed('开箱有礼', 232, 72, 46, { fill: '#fff1c8' }),
  ]),
];
