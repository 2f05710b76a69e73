import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { Group } from '../../../engine';
import { Radar, RadarBGType, RadarData } from '../../../ui/charts';
import { bestAttributes, cardAttributes, type Hero, levelLimit, qualityOf, type ValhallaTables } from '../heroes/rules';

const [FIRST_RINGS, RING] = [3, 15];
/** Minimum displayed value, as a fraction of the radius. */
const LEAST = 0.1;
const NAME_WIDTH = 100;

/** Number of rings: one for each star that raises the maximum level. */
export function ringsOf(tables: ValhallaTables, { id, star }: Pick<Hero, 'id' | 'star'>): number {
  const quality = qualityOf(tables, id);
  let rings = FIRST_RINGS;
  for (let n = 1; n <= star; n++) if (levelLimit(tables, quality, n) > levelLimit(tables, quality, n - 1)) rings++;
  return rings;
}

/** A hero's attributes relative to the maximum for his stars. */
export const reachesOf = (tables: ValhallaTables, hero: Hero): { id: number; value: number; most: number }[] => {
  const most = bestAttributes(tables, hero.id, hero.star);
  return Object.entries(cardAttributes(tables, hero)).map(([id, value]) => ({
    id: Number(id),
    value: Math.max(LEAST * (most[id] ?? 0), value),
    most: most[id] ?? 0,
  }));
};

/** Radar chart of a hero's progress by attribute. Hidden if the tables give him no attributes. */
export class HeroRadar extends Group {
  private readonly radar = this.addChild(new Radar());
  private shown = '';

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  /** `moves` animates the corners if only the values changed. */
  show(hero: Hero, moves: boolean): void {
    const { radar } = this;
    const { Config: tables } = GameModules;
    const rings = ringsOf(tables, hero);
    const reaches = reachesOf(tables, hero);
    this.visible = reaches.length > 0;
    if (!this.visible) return;
    const data = reaches.map(({ id, value, most }) => new RadarData(Util.parseAttrName(id), value, most));
    const shape = `${rings} ${reaches.map(({ id }) => id)}`;
    if (moves && shape === this.shown) {
      radar.updateRadarData(0, [...data.keys()], data, false);
      return;
    }
    this.shown = shape;
    const ground = { type: RadarBGType.Wire, wireCount: rings, outlineColor: 0x3e8e7e, inlineColor: 0xd9c7a0 };
    radar.init(ground, RING * rings, data.length, NAME_WIDTH);
    radar.createRadarRenderWithData(0xd99a2c, 1, 2, 0xf0b43c, 0.65, 0x2f2a24, data);
  }
}
