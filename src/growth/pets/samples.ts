/*
 * Maps names of pet views to functions that build arguments for opening them; those using the
 * player's first pet read it when called, so petInfo must be loaded by then.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const first = () => GameModules.PetModel.petInfo!.pets[0];
const WHITE_TIGER = 25_071;

export const samples: Samples = {
  PetDetailView: () => [first().uid],
  PetRefreshView: () => [first().uid],
  PetComposeGetView: () => [{ ...first(), id: WHITE_TIGER }, true, 25_061, 25_062],
  PetHandbookDetailView: () => [WHITE_TIGER],
  PetReplacementWishPanel: () => [7],
  ChatPetDetailPanel: () => [first()],
  OtherPlayerPetDetailPanel: () => [[first(), null, first()]],
};
