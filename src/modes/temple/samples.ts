/*
 * Sample data for opening windows of this mode on their own, keyed by window name. An entry yields
 * the arguments for the window or steps for its start and end. The two that need a bet fight first
 * send one through the model's own server message handler, so the windows find their state where
 * they would in play.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { poster } from '../../ui/popups/posters/sample';
import { openWindow } from '../../ui/windows';
import { TemplePart } from './messages';
import { partOf } from './parts/lookup';
import type { TempleGuessPartData } from './parts/TempleGuessPartData';

/** Sample of a bet fight, independent of the time of day. */
function guess(state = 1): TempleGuessPartData {
  const endTime = GameModules.GameServer.serverTimeMilli + 200_000;
  // State 1 leaves the result at -1, undecided; state 2 sets it to 1.
  const extra = { robotId: 2, fightResult: state === 2 ? 1 : -1, count: [18, 41] };
  GameModules.TempleModel.sc_temple_sub_stage_update({ id: TemplePart.Guess, state, endTime, extra });
  return partOf<TempleGuessPartData>(TemplePart.Guess)!;
}

export const samples: Samples = {
  TempleSlapPicView: poster,
  TempleMainPanel: {
    start: () => void openWindow('TempleMainPanel'),
    end: () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  },
  // This window covers all others and cannot be touched, so it is closed by code.
  TempleFireworkDanmakuWin: { end: () => closeWindow('TempleFireworkDanmakuWin') },
  TempleGuessPanel() {
    guess();
    return [];
  },
  TempleAttrPkPanel() {
    const { leftPkData, rightPkData } = guess().extra!;
    return [leftPkData, rightPkData];
  },
  TempleQaGameWin: () => [1, -998],
  TempleFireworkPanel: () => [1],
  TempleFireworkFestivalCelebratePanel: () => [1],
};
