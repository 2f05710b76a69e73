import type { Figure } from '../figure';
import { shade, solid } from '../ink';
import { pulse } from '../moments';
import { effect, once, out, pop, share, sized } from './kit';
import { halo, rays, words } from './shapes';

interface Side {
  color: string;
  /** Drawing on the banner behind the names, such as a ship or a rider. */
  svg?: string;
  /** Bones for the portrait, name and badge of the player, from left to right. */
  bones: readonly [left: string, middle: string, right: string];
}

const [APART, FAR] = [250, 212];

const board = ({ color, svg = '' }: Side, lean: number): string =>
  solid(
    `M-380 ${-98 + lean} L380 ${-98 - lean} V${98 - lean} L-380 ${98 + lean} Z`,
    color,
    svg + shade(`M-380 ${40 + lean} L380 ${40 - lean} V${98 - lean} L-380 ${98 + lean} Z`),
  );

/** Two banners that move towards each other, with lightning between them. They carry the players of a match. */
export function announcement({ top, foot }: { top: Side; foot: Side }): Figure {
  const figure = effect(
    [
      { name: 'top', x: 0, y: -APART, svg: `<g transform="translate(0 ${-APART})">${board(top, 10)}</g>` },
      { name: 'foot', x: 0, y: APART, svg: `<g transform="translate(0 ${APART})">${board(foot, 10)}</g>` },
      { name: 'light', svg: halo('#ffe9a8', 180) + rays('#fff3c4', 12, 60, 210, 14) },
      { name: 'word', svg: words('对决', '#e8a52c', 130, 40) },
    ],
    {
      a_1: once(2.4, (time) => {
        const [come, go] = [out(share(time, 0, 0.45)), share(time, 2.1, 2.4) ** 2];
        const shake = 7 * pulse(time, 0.45, 0.7);
        return {
          top: { x: -760 * (1 - come) - 760 * go, y: shake, alpha: 1 },
          foot: { x: 760 * (1 - come) + 760 * go, y: -shake, alpha: 1 },
          light: sized(0.5 + out(share(time, 0.45, 0.8)), {
            turn: 40 * time,
            alpha: share(time, 0.45, 0.6) * (1 - go),
          }),
          word: sized(2.4 - 1.4 * pop(share(time, 0.42, 0.72)), { alpha: share(time, 0.42, 0.52) * (1 - go) }),
        };
      }),
    },
    { paper: [-390, -370, 780, 740], fine: 0.8 },
  );
  const joints = Object.entries({ top, foot }).flatMap(([parent, { bones }]) =>
    bones.map((name, i) => ({ name, parent, x: FAR * (i - 1), y: parent === 'top' ? -APART : APART })),
  );
  return {
    ...figure,
    joints: [...figure.joints, ...joints],
    hooks: [...(figure.hooks ?? []), ...joints.map(({ name }) => name)],
  };
}
