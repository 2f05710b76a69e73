/*
 * Draws two shapes on one radar with an axis for each entry of CHANCES: first the resistances,
 * then the chances. Each set is scaled by its own largest value, so a shape shows proportions
 * within its set and the two sizes cannot be compared.
 */
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Group } from '../../../engine';
import { Radar, RadarBGType, RadarData } from '../../../ui/charts/Radar';
import { Attr, type Changes } from '../../record/types';

const CHANCES = [Attr.Stun, Attr.Critical, Attr.Combo, Attr.Evade, Attr.Counter, Attr.LifeSteal];
/** Attributes that reduce each chance. */
const GUARDS = CHANCES.map((id) => id + 50);
const AGAINST = 30060014; // 抗
const GROUND = 'battle_bm_radarChartBg_1';
const RADIUS = 37;
const MOST = 100;
const LEAST = 10;
/** Fraction of the radius used by the largest value. */
const REACH = 0.8;

/** Radar chart of a fighter's chances and his resistances. */
export class BattleRadarItem extends Group {
  private readonly radar = new Radar();

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.addChild(this.radar);
  }

  setData(attributes: Changes): void {
    const { radar } = this;
    radar.init({ type: RadarBGType.Image, res: GROUND }, RADIUS, CHANCES.length);
    const values = (ids: readonly number[], name: (id: number) => string): RadarData[] => {
      // Dividing by REACH puts the largest value at 80 of 100: with 40 and 10, most is 50 and the
      // shares are 80 and 20.
      const most = Math.max(...ids.map((id) => attributes[id] ?? 0)) / REACH;
      return ids.map((id) => {
        // If all values are 0, the test avoids 0 / 0. Shares under LEAST are raised to 10, so no
        // corner falls into the centre.
        const share = most > 0 ? Math.ceil(((attributes[id] ?? 0) / most) * MOST) : 0;
        return new RadarData(name(id), Math.max(LEAST, share), MOST);
      });
    };
    const against = text(AGAINST);
    const guards = values(GUARDS, () => against);
    radar.createRadarRenderWithData(0xbaa563, 0.8, 2, 0xe8d381, 0.8, 0xceb674, guards);
    const chances = values(CHANCES, (id) => Util.parseAttrName(id));
    radar.createRadarRenderWithData(0x6fe9e8, 0.8, 2, 0x98ffea, 0.8, 0x84e2e7, chances);
  }
}
