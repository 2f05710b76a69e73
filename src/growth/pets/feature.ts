import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { PetInfo } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    petInfo: PetInfo;
  }
}

export const pets = feature({
  system: 206,
  record: { petInfo: (info) => GameModules.PetModel.initData(info) },
  attributes: { 6: () => GameModules.PetModel.getAttrs() },
});
