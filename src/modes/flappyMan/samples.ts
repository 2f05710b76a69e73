/*
 * Describes how to bring up four flight views as samples: each starts a flight, two then open
 * their own dialog or finish the level, and the flight is left again at the end.
 */
import type { Sample, Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { FlappyManGameController } from './FlappyManGameController';

const flight = (then?: () => void): Sample => ({
  start() {
    FlappyManGameController.ins().StartGame();
    then?.();
  },
  end: () => FlappyManGameController.ins().ExitGame(),
});

export const samples: Samples = {
  FlappyManMainView: flight(),
  FlappyManCountDownView: flight(),
  FlappyManPausePanelView: flight(() => openWindow('FlappyManPausePanelView')),
  FlappyManLevelFinishView: flight(() => FlappyManGameController.ins().LevelFinish()),
};
