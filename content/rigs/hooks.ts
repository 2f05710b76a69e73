import type { Joint } from './figure';

/** The points of a figure where the game attaches names, bars, speech bubbles, riders and lights. */
export function hooksFor(width: number, height: number): Joint[] {
  const at = (name: string, x: number, y: number): Joint => ({ name, x: Math.round(x), y: Math.round(y) });
  return [
    at('p_s', 0, 0),
    at('scale', 0, -height * 0.4),
    at('p_h', 0, -height - 6),
    at('p_o', 0, -height - 16),
    at('p_l', width * 0.5, -height * 0.42),
    // The position of an attacker, at the distance of his weapon.
    at('p_atk', width * 0.5 + 130, 0),
    at('p_wq_touch', width * 0.5 + 110, -height * 0.4),
    at('p_bubble', width * 0.45, -height * 0.85),
    at('p_smoke', -width * 0.5, -8),
    at('seat', 0, -height * 0.5),
    at('seat_nv', 0, -height * 0.5),
  ];
}
