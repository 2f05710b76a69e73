// Runs inside the game's page.
import type { BattleRaid } from '../../src/battle/fight/BattleRaid';
import { GameMap } from '../../src/battle/map/GameMap';
import type { FightRecord } from '../../src/battle/record/types';
import { GameModules } from '../../src/core/modules/GameModules';
import { LayerManager } from '../../src/core/view/LayerManager';
import { frame, type Stage } from '../../src/engine';

const STEP = 1000 / 60;

let raid: BattleRaid;

/** Starts the fight, and restarts it at its end. */
function begin(record: FightRecord): void {
  GameMap.onExitBattle();
  raid = GameModules.RaidModel.doBattleAction(record, () => setTimeout(() => begin(record)));
}

/** Skips the drawing itself, since software rendering is slow and not part of the measurement. */
function hide(): void {
  const { gl } = (LayerManager.UI_Main.stage as Stage).renderer!;
  gl.drawElements = gl.drawArrays = () => {};
}

export async function prepare(record: FightRecord): Promise<void> {
  GameModules.ViewManager.closeAll();
  hide();
  frame.start(GameModules.RaidMgr.UpdateTime, GameModules.RaidMgr);
  begin(record);
  while (!raid.round) await new Promise((done) => setTimeout(done, 100));
}

/** Time of each frame in ms. */
export async function frameTimes(frames: number): Promise<number[]> {
  const times: number[] = [];
  for (let i = 0; i < frames; i++) {
    const started = performance.now();
    frame.advance(STEP, STEP);
    times.push(performance.now() - started);
    // Ends of animations are promises.
    await new Promise((done) => setTimeout(done));
  }
  return times;
}

/** Duration of a fight in ms, with and without the pauses for icons of buffs. */
export async function lengthsOf(record: FightRecord): Promise<number[]> {
  const { SkillEffectConfig: buffs = {} } = GameModules.Config;
  const still = Object.fromEntries(Object.entries(buffs).map(([id, row]) => [id, { ...row!, iconAnim: undefined }]));
  hide();
  const whole = await lengthOf(record);
  GameModules.Config.SkillEffectConfig = still;
  const shorter = await lengthOf(record);
  GameModules.Config.SkillEffectConfig = buffs;
  return [whole, shorter];
}

async function lengthOf(record: FightRecord): Promise<number> {
  const { RaidMgr, RaidModel, ViewManager } = GameModules;
  ViewManager.closeAll();
  GameMap.onExitBattle();
  frame.start(RaidMgr.UpdateTime, RaidMgr);
  let isOver = false;
  const fight = RaidModel.doBattleAction(structuredClone(record), () => {
    isOver = true;
  });
  let started = 0;
  while (!isOver) {
    frame.run(frame.now() + STEP, false);
    // Ends of animations are promises.
    await new Promise((done) => setTimeout(done));
    if (fight.round) started ||= frame.now();
  }
  return frame.now() - started;
}
