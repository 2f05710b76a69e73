/*
 * Describes how to bring up each view with sample data. An entry is a function that returns the
 * arguments of the view, a pair of `start` and `end`, or a call of `beside` that names another
 * view and a part in it.
 */
import { GameModules } from '../../core/modules/GameModules';
import { beside, type Samples } from '../../core/view/samples';
import { poster } from '../../ui/popups/posters/sample';
import { openWindow } from '../../ui/windows';
import { CrossRivalBattleTipView } from './hud/CrossRivalBattleTipView';

const camps = [1, 2, 3].map((camp) => ({ camp, score: 9000 - 1000 * camp, flag: 10 }));
/** Enters the map of the player's own camp. */
const onMap = {
  start() {
    const { CrossRivalModel: event } = GameModules;
    event.sendMapEnter(event.getCrossRivalCamp(), 0, Number(event.checkIsFight()), 2048, 700);
  },
  end: () => GameModules.CrossRivalModel.sendMapLeave(),
};

export const samples: Samples = {
  CrossRivalSlapPicView: poster,
  CrossRivalMainView: onMap,
  CrossRivalBattleTipView: {
    start: () => GameModules.ViewManager.open(CrossRivalBattleTipView)?.showBattleTip(1, ['herb', 20]),
    end: () => {},
  },
  CrossRivalTransferView: () => [2, 0, true],
  CrossRivalTransferAreaView: beside('CrossRivalTransferView', 'lineBtn', () =>
    openWindow('CrossRivalTransferView', 2, 0, true),
  ),
  CrossRivalBuffDetailShowPanel: beside('CrossRivalMainView', 'battleUIPanel.buffItemGroup', onMap.start),
  CrossRivalFlagInfoPanel: beside('CrossRivalEntrancePanel', 'campGroup.children.0.flagInfoGroup'),
  // The outer brackets are the list of arguments, so the view gets the three camps, with scores of
  // 8000, 7000 and 6000, as one argument.
  CrossRivalFinalSettlementView: () => [camps],
  CrossRivalSettlementView: () => [{ score: 860, totalKill: 12, mutiKill: 5 }],
};
