import type { Picture } from '../art/draw';
import { battleGround } from './battleGround';
import { rivalLand } from './ground';
import { heads } from './heads';
import { HEIGHT, WIDTH } from './places';
import { screenArt } from './screens';

const [width, height] = [WIDTH / 8, HEIGHT / 8];
const { svg } = rivalLand.picture;

/** The whole land for the corner of the screen and the transfer map. */
const small: Picture = {
  name: 'map_rivals_small',
  width,
  height,
  svg: svg.replace(/width="\d+" height="\d+"/, `width="${width}" height="${height}"`),
};

export const art = { rivals: [small, ...heads], rivalScreens: screenArt, rivalBattle: [battleGround()] };
