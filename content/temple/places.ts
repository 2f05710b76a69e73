// Positions on the square, for its picture and its tables.

export interface Spot {
  x: number;
  y: number;
}

const spots = (...list: [x: number, y: number][]): Spot[] => list.map(([x, y]) => ({ x, y }));

export const SIDE = 1792;
/** The marble floor: an oval above the clouds. */
export const floor = { x: 896, y: 960, rx: 720, ry: 690 };
/** Lower edge of the temple, at the far end of the floor. */
export const hall = { x: 896, y: 372 };
/** The raised stage in front of the temple. */
export const arena = { x: 896, y: 640, rx: 210, ry: 122 };

export const births = spots([880, 925], [780, 985], [990, 985]);
export const stands = spots([610, 860], [1182, 860], [500, 1210], [1292, 1210], [730, 1420], [1062, 1420]);
/** Automatic fireworks in the background. */
export const skyFireworks = spots([210, 420], [1582, 420], [120, 1480], [1672, 1480]);
/** Entrances of the mini games, sorted by popularity. */
export const doors = spots([336, 760], [1456, 760], [300, 1110], [1492, 1110], [896, 1560]);
/** Starting points of sky lanterns. */
export const lanterns = spots([150, 760], [1642, 700], [330, 1640], [1440, 1650], [640, 230], [1180, 250]);
export const gifts = spots([470, 640], [1320, 640], [250, 960], [1540, 960], [640, 1540], [1150, 1540]);
/** Trees in marble tubs. */
export const trees = spots([440, 540], [1352, 540], [300, 1290], [1492, 1290], [570, 1450], [1222, 1450]);

/** Positions of visitors. They keep the stage visible and do not cover each other. */
export const meetingPoints: Spot[] = [
  ...spots([1110, 950], [690, 950], [1190, 1110], [920, 1130], [1070, 1270], [960, 1400]),
  ...spots([520, 700], [1280, 700], [450, 860], [1360, 860], [400, 1050], [1410, 1050], [440, 1330], [1350, 1360]),
];

/** Paths of the characters. */
export const walks: Spot[][] = [
  spots([690, 930], [660, 1040], [700, 1160], [896, 1230], [1090, 1160], [1130, 1040], [1100, 930]),
  spots([430, 900], [560, 1000], [600, 1120], [560, 1300], [700, 1330]),
  spots([1362, 900], [1230, 1000], [1190, 1120], [1230, 1300], [1090, 1330]),
  spots([600, 930], [780, 990], [1010, 990], [1190, 930]),
  spots([640, 1260], [760, 1180], [896, 1320], [1030, 1180], [1150, 1260]),
  spots([896, 1460], [896, 1280], [820, 1100], [700, 940]),
];
