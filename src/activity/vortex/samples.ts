/*
 * Prepares event data for the sample panels: games and sea panels get known records or flags
 * first, while the ranking window needs only its event.
 */
import { GameModules } from '../../core/modules/GameModules';
import { during, type Samples } from '../../core/view/samples';
import type { Bottle } from './messages';

const [GAMES, KINGS, SEA] = [3301, 3302, 3303];
const bottle: Bottle = {
  textId: 0,
  title: 'Reader',
  content: '<font color=red>wind</font>',
  score: 3,
  titles: ['Guest'],
  contents: ['Yes!'],
};

const games = during(GAMES, () => {
  GameModules.ActivityModel.getActivityDataById(GAMES).records = { 1: 1, 2: 1, 3: 1 };
  return [];
});
/**
 * Starts with a bottle neither applauded nor commented on; `args` are handed on, so the comment
 * panel receives `bottle`.
 */
const atSea = (...args: unknown[]) =>
  during(SEA, () => {
    GameModules.ActivityModel.getActivityDataById(SEA).extra = { applaud: false, comment: false };
    return args;
  });

export const samples: Samples = {
  VortexFishActivityPopPanel: games,
  VortexFishActivityGameView: games,
  VortexFishShopPanel: games,
  FishKingRankMainWin: during(KINGS),
  DriftBottleMainPanel: atSea(),
  DriftBottleCommentPanel: atSea(bottle),
  DriftBottleEmptyPanel: atSea(),
};
