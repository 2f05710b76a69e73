/*
 * Supplies sample opening arguments for the pet soul windows, keyed by window name. The entries
 * are functions, so models and tables are read when a sample is requested, not when the module
 * loads. Windows that depend on the soul selected in the model go through `looking`, which selects
 * it first.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { type CarriedSouls, newSoul, soulAttributes } from './rules';

const SOUL = 64_034;
/**
 * Falls back to a new soul built from the tables when the model returns none for this id.
 */
const soul = () => GameModules.PetSoulModel.getPetSoulData(SOUL) ?? newSoul(GameModules.Config, SOUL)!;
const looking =
  (...args: unknown[]) =>
  () => {
    GameModules.PetSoulModel.petSoulId = SOUL;
    return args;
  };

/** Another player's souls: the main pet carries the best one, the last pet none. */
function carried(): CarriedSouls {
  const [best, plain] = [64_074, SOUL].map((id) => ({ ...newSoul(GameModules.Config, id)!, star: 10 }));
  return { petSouls: [best, plain, null], attr: soulAttributes(GameModules.Config, best).attrs, mainData: best };
}

export const samples: Samples = {
  OtherPlayerPetSoulDetailPanel: () => [carried()],
  PetSoulAssignChoosePanel: () => [1],
  PetSoulAutoWashPanel: looking(),
  PetSoulDetailPanel: () => [soul()],
  ChatPetSoulDetailPanel: () => [soul()],
  PetSoulInfoMainWin: () => [1, SOUL],
  PetSoulInfoStarUpResultPanel: () => [soul()],
  PetSoulInfoStarUpSelectPanel: looking({}, () => {}),
  PetSoulInfoUpgradePanel: looking(),
  PetSoulInfoWashSpecialResultPanel: () => [soul()],
  PetSoulInfoWashUseItemPanel: () => [SOUL, -1, () => {}],
  PetSoulSkillHandbookPanel: () => [{ 301: 300, 302: 300, 303: 200, 304: 200, 305: 200 }],
  PetSoulSwitchView: () => [GameModules.PetModel.getPetEquips()[0]],
};
