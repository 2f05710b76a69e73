import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';

const LEGEND = 126_191;
/** Of the same kind, of the same quality, and one that must be reset first. */
const MATERIALS = ['126171', '126271', '126371 30 2'];

const legend = () => GameModules.ValhallaModel.GetAllHero().find(({ id, star }) => id === LEGEND && star < 5);

export const samples: Samples = {
  /** A legendary hero, whose next star costs other heroes. */
  async ValhallaHeroStarUpView() {
    const lines = legend() ? [] : [`${LEGEND} 10 2`, ...MATERIALS];
    await Promise.all(lines.map((line) => GameModules.SendGM(`hero ${line}`)));
    return [legend()?.uid];
  },
};
