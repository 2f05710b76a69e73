import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';

const MINE_NEWS = 4;

export const mine = feature({
  jumps: {
    204() {
      GameModules.SettingModel?.onSubscribeRequest([MINE_NEWS]);
      GameModules.MineModel?.tryStartLevel();
    },
    2041: ['MineShopPanel'],
  },
  guides: { 204: ['MineMainPanel'], 2041: ['MineShopPanel'] },
});
