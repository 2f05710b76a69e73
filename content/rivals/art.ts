import { small } from '../main/maps';
import { battleGround } from './battleGround';
import { rivalLands } from './ground';
import { heads } from './heads';
import { HEIGHT, WIDTH } from './places';
import { screenArt } from './screens';

/** The complete maps, scaled down for the mini map and the transfer map. */
const smallLands = rivalLands.map(({ picture }) => small(picture, WIDTH / 8, HEIGHT / 8));

export const art = { rivals: heads, rivalLands: smallLands, rivalScreens: screenArt, rivalBattle: [battleGround()] };
