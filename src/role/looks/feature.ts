/*
 * Passes the player record's fashionInfo to the fashion model and supplies that model's attributes
 * under key 7, looking the model up at each call.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { FashionInfo } from './FashionModel';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    fashionInfo: FashionInfo;
  }
}

export const looks = feature({
  record: { fashionInfo: (info) => GameModules.FashionModel.initData(info) },
  attributes: { 7: () => GameModules.FashionModel.getAttrs() },
});
