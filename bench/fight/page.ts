// Runs inside the game's page.
import type { BattleRaid } from '../../src/battle/fight/BattleRaid';
import { GameMap } from '../../src/battle/map/GameMap';
import type { FightRecord } from '../../src/battle/record/types';
import { GameModules } from '../../src/core/modules/GameModules';
import { SystemSetting } from '../../src/core/util/SystemSetting';
import { LayerManager } from '../../src/core/view/LayerManager';
import { frame, type Stage } from '../../src/engine';
import { reference } from '../reference';

const STEP = 1000 / 60;

/**
 * Stops the page's own frames, so that only the measurement runs some. Skips the drawing itself, since software rendering is slow and not part
 * of the measurement.
 */
function takeOver(): void {
  globalThis.requestAnimationFrame = () => 0;
  const { gl } = (LayerManager.UI_Main.stage as Stage).renderer!;
  gl.drawElements = gl.drawArrays = () => {};
  frame.start(GameModules.RaidMgr.UpdateTime, GameModules.RaidMgr);
}

/** Runs a fight from start to end. `onFrame` runs each frame. */
async function watch(record: FightRecord, onFrame: (raid: BattleRaid) => void): Promise<void> {
  GameModules.ViewManager.closeAll();
  GameMap.onExitBattle();
  let isOver = false;
  const raid: BattleRaid = GameModules.RaidModel.doBattleAction(structuredClone(record), () => {
    isOver = true;
  });
  while (!isOver) {
    onFrame(raid);
    // Ends of animations are promises.
    await new Promise((done) => setTimeout(done));
  }
}

/** Time of each frame of a fight, for several runs, and that of the reference work. Starts with the first round. */
export async function frameTimes(record: FightRecord, runs: number): Promise<{ times: number[][]; unit: number }> {
  takeOver();
  const times: number[][] = [];
  for (let run = 0; run < runs; run++) {
    const own: number[] = [];
    await watch(record, (raid) => {
      const started = performance.now();
      frame.advance(STEP, STEP);
      if (raid.round) own.push(performance.now() - started);
    });
    times.push(own);
    reference(50);
  }
  return { times, unit: reference() };
}

/** Duration of a fight in ms at the highest speed that players can choose. */
export async function lengthOf(record: FightRecord): Promise<number> {
  takeOver();
  SystemSetting.settingData.battleSpeed = 3;
  let started = 0;
  // The first run also loads the pictures, which takes longer on a busy machine.
  for (let run = 0; run < 2; run++) {
    started = 0;
    await watch(record, (raid) => {
      frame.run(frame.now() + STEP, false);
      if (raid.round) started ||= frame.now();
    });
  }
  return frame.now() - started;
}
