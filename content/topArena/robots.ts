import { words } from '../kit';
import { piecesOf } from '../looks/clothes';
import { companions } from '../pets/kinds';

/** The number of robots that fill the arena as players from other servers. */
export const ROBOTS = 512;
const [STYLES, HEADS, FIRST_HEAD] = [13, 8, 11_301];
/** The levels of the strongest and the weakest robot. The strongest is about as good as the last real players who qualify. */
const [HIGHEST, LOWEST] = [42, 20];

const families = ['沈', '陆', '顾', '楚', '叶', '秦', '苏', '白', '江', '谢', '温', '裴'];
const given = ['惊鸿', '照影', '望舒', '归鸿', '听澜'];
/** Sixty names. No two robots in the same room have the same name. */
export const robotNames = given.flatMap((name) => families.map((family) => family + name));

export const robots = () =>
  Array.from({ length: ROBOTS }, (_, i) => {
    const level = Math.round(HIGHEST - ((HIGHEST - LOWEST) * i) / ROBOTS);
    const health = Math.round(44_000 * ((HIGHEST - ((HIGHEST - LOWEST) * i) / ROBOTS) / 37) ** 2);
    const robotAttrs = {
      1: health,
      2: Math.round(0.127 * health),
      3: Math.round(0.062 * health),
      4: Math.round(0.017 * health),
    };
    return {
      id: i + 1,
      name: words(robotNames[i % robotNames.length]),
      robotLv: level,
      robotShow: [...piecesOf((i * 7) % STYLES), FIRST_HEAD + ((i * 3) % HEADS)],
      robotAttrs,
      fightPet: [companions[(7 * i) % companions.length].id],
    };
  });
