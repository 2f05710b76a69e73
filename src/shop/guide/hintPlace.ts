/** Vertical offsets of a hint above and below the top of its target, in px. */
const [ABOVE, BELOW] = [-50, 550];
/** Minimum distance between a hint and what it must not cover, in px. */
const GAP = 12;

/** A vertical range in px. */
export interface Span {
  top: number;
  bottom: number;
}

const isApart = (a: Span, b: Span): boolean => a.bottom <= b.top || a.top >= b.bottom;

/** The usual position of a hint, as the y of its lower edge. */
export const usualPlace = (targetTop: number, screen: number): number =>
  targetTop + (targetTop > screen / 2 ? ABOVE : BELOW);

/**
 * The y of a hint's lower edge: the wanted one if the hint is then on the screen and covers nothing, otherwise the nearest free one.
 * Undefined if there is no room above, below or between the spans.
 */
export function hintPlace(wanted: number, height: number, screen: number, kept: Span[]): number | undefined {
  const isFree = (y: number): boolean =>
    y >= height && y <= screen && kept.every((span) => isApart({ top: y - height, bottom: y }, span));
  const places = [
    wanted,
    height + GAP,
    screen - GAP,
    ...kept.flatMap(({ top, bottom }) => [top - GAP, bottom + GAP + height]),
  ];
  return places.filter(isFree).sort((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted))[0];
}
