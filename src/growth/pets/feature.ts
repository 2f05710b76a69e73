/*
 * Connects pets to the rest of the game: the entry icon, the button on other players' profiles,
 * red dots, the login record, attributes, sharing and jumps. Access to the model sits inside
 * functions, so it happens when one of them is called and not while the module loads.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { petPicture, system, unlocked } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { nameOf } from './describe';
import { PetDetailView } from './PetDetailView';
import { PetHandbookView } from './PetHandbook';
import { type Pet, PLACES, rowOf, type SentPets } from './rules';

/**
 * Gives `petInfo` its type; the `record` entry below passes the value to the model.
 */
declare module '../../core/modules/feature' {
  interface PlayerRecord {
    petInfo: SentPets;
  }
}

export const PetIconRule = system(
  {
    system: System.Pets,
    window: 'PetMainView',
    // Draws the pet in the first equipment place, and nothing while the system is locked.
    draw({ tar }) {
      if (unlocked(System.Pets)) petPicture(tar, GameModules.PetModel.getPetEquips()[0]);
    },
  },
  { setIcon: petPicture },
);

export const pets = feature({
  system: System.Pets,
  growth: { petBtn: { rule: 'PetIconRule', dot: 'Pet' } },
  others: {
    petBtn: {
      icon: ({ pet }) => !!pet?.[0] && ResDataPath.GetImgByID(pet[0].id),
      scale: 0.85,
      has: ({ pet }) => pet?.[0],
      window: 'OtherPlayerPetDetailPanel',
      args: ({ pet }) => [pet],
      // `has` is falsy in both cases, so the text depends on the list: one with an empty first
      // place gives the first text, an absent list the second.
      missing: ({ pet }) => (pet ? 30032327 : 30020312), // 对方没有出战的灵宠 / 对方还没有灵宠
    },
  },
  red: {
    PetHandBook: () => PetHandbookView.checkRedPoint(),
    // Only the index of each place is used, and `some` stops at the first one with a red dot.
    PetUpgrade: () => PLACES.some((_, place) => PetDetailView.checkEquipPetRedPoint(place)),
    PetEggs: () => GameModules.PetModel.checkPetEggRedPoint(),
  },
  record: { petInfo: (info) => GameModules.PetModel.initData(info) },
  attributes: { 6: () => GameModules.PetModel.getAttrs() },
  shares: {
    [Share.Pet]: {
      news: 30020237, // 展示了一只灵宠
      banner: 'chat_banner_pet',
      isItem: true,
      // Returns undefined for a pet whose id has no row. The quality is read from that row, not
      // from the shared pet.
      describe(pet: Pet) {
        const row = rowOf(GameModules.Config, pet);
        return row && text(30031313, QualityUtil.getQualityFlowStr(nameOf(pet), row.quality)); // 展示灵宠：{0}
      },
      open: (pet: Pet) => openWindow('ChatPetDetailPanel', pet),
    },
  },
  jumps: { 504: ['PetMainView'], 5042: ['PetExchangeView'] },
  guides: { 504: ['PetMainView'], 5041: ['PetDetailView'] },
});
