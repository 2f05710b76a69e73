import type { Joint } from '../figure';

/** A person of two and a half heads. "Near" is the side towards the viewer. */
export const personJoints: readonly Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'hips', parent: 'all', x: 0, y: -76 },

  { name: 'nearLeg', parent: 'hips', x: -10, y: -76 },
  { name: 'nearShin', parent: 'nearLeg', x: -10, y: -43 },
  { name: 'nearFoot', parent: 'nearShin', x: -10, y: -10, tip: [6, -8] },
  { name: 'farLeg', parent: 'hips', x: 11, y: -76 },
  { name: 'farShin', parent: 'farLeg', x: 11, y: -43 },
  { name: 'farFoot', parent: 'farShin', x: 11, y: -10, tip: [27, -8] },

  { name: 'hemBack', parent: 'hips', x: -20, y: -74, tip: [-34, -26], sway: { stiff: 140, damp: 9, hang: 0.7 } },
  { name: 'hemFront', parent: 'hips', x: 20, y: -74, tip: [32, -26], sway: { stiff: 170, damp: 10, hang: 0.7 } },

  { name: 'chest', parent: 'hips', x: 0, y: -82, tip: [0, -140] },
  { name: 'center', parent: 'chest', x: 2, y: -112 },
  { name: 'nearArm', parent: 'chest', x: -21, y: -149 },
  { name: 'nearFore', parent: 'nearArm', x: -29, y: -120 },
  { name: 'nearHand', parent: 'nearFore', x: -34, y: -90, tip: [-36, -80] },
  {
    name: 'nearSleeve',
    parent: 'nearFore',
    x: -36,
    y: -104,
    tip: [-46, -78],
    sway: { stiff: 130, damp: 8, hang: 0.6 },
  },
  { name: 'farArm', parent: 'chest', x: 21, y: -149 },
  { name: 'farFore', parent: 'farArm', x: 28, y: -120 },
  { name: 'farHand', parent: 'farFore', x: 33, y: -90, tip: [35, -80] },
  { name: 'farSleeve', parent: 'farFore', x: 30, y: -104, tip: [24, -78], sway: { stiff: 130, damp: 8, hang: 0.6 } },
  { name: 'cape1', parent: 'chest', x: -18, y: -140, tip: [-40, -84], sway: { stiff: 70, damp: 6, hang: 0.6 } },
  { name: 'cape2', parent: 'cape1', x: -40, y: -84, tip: [-58, -30], sway: { stiff: 60, damp: 5, hang: 0.6 } },

  { name: 'head', parent: 'chest', x: 2, y: -156, tip: [8, -250] },
  { name: 'eyes', parent: 'head', x: 26, y: -204 },
  { name: 'lids', parent: 'head', x: 26, y: -204 },
  { name: 'tail1', parent: 'head', x: -26, y: -254, tip: [-56, -200], sway: { stiff: 90, damp: 6, hang: 0.5 } },
  { name: 'tail2', parent: 'tail1', x: -56, y: -200, tip: [-66, -140], sway: { stiff: 70, damp: 5, hang: 0.5 } },
  { name: 'lock', parent: 'head', x: -26, y: -212, tip: [-32, -164], sway: { stiff: 110, damp: 7, hang: 0.6 } },
  { name: 'ornament', parent: 'head', x: -30, y: -258, tip: [-38, -226], sway: { stiff: 160, damp: 5, hang: 0.9 } },

  { name: 'wuqi_1', parent: 'nearHand', x: -36, y: -84 },
  { name: 'wuqi_2', parent: 'nearHand', x: -36, y: -84 },
  { name: 'wuqi_4', parent: 'farHand', x: 35, y: -84 },
  { name: 'huoba_1', parent: 'farHand', x: 35, y: -84 },
];
