import { type Container, Tween } from '../../engine';

const FADE = 200;

/** Highlights increased attributes one after another, `step` ms apart. */
export function sparkle(lines: Container, step: number): void {
  lines.children.forEach((line, i) => {
    Tween.get(line, { override: true })
      .wait(i * step)
      .to({ alpha: 0.3 }, FADE / 2)
      .to({ alpha: 1 }, FADE);
  });
}
