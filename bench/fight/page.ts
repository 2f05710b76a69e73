// Runs inside the game's page: a fight, and its characters alone.
import type { BattleRaid } from '../../src/battle/fight/BattleRaid';
import { GameMap } from '../../src/battle/map/GameMap';
import type { FightRecord } from '../../src/battle/record/types';
import { GameModules } from '../../src/core/modules/GameModules';
import { LayerManager } from '../../src/core/view/LayerManager';
import { frame, Group, type Stage } from '../../src/engine';
import { SpineHelper } from '../../src/ui/spine';

const STEP = 1000 / 60;

export type SceneName = 'fight' | 'figures' | 'nothing';

const figures = new Group();
let raid: BattleRaid;

/** Starts the fight, and restarts it at its end. */
function begin(record: FightRecord): void {
  GameMap.onExitBattle();
  raid = GameModules.RaidModel.doBattleAction(record, () => setTimeout(() => begin(record)));
}

export async function prepare(record: FightRecord): Promise<void> {
  GameModules.ViewManager.closeAll();
  const stage = LayerManager.UI_Main.stage as Stage;
  // Skip the drawing itself, since software rendering is slow and not part of the measurement.
  const { gl } = stage.renderer!;
  gl.drawElements = gl.drawArrays = () => {};
  frame.start(GameModules.RaidMgr.UpdateTime, GameModules.RaidMgr);
  begin(record);
  while (!raid.round) await new Promise((done) => setTimeout(done, 100));
  stage.addChild(figures);
  for (const { m_Info, x, y } of [...raid.myMapList, ...raid.enemyMapList]) {
    const figure = SpineHelper.createAsyncSpine(m_Info.figure)!;
    Object.assign(figure, { x, y });
    figures.addChild(figure);
    figure.setAnimation(0, 'm_attack_1_a', true);
    await figure.loadEnsure();
  }
}

/** Average time of a frame in ms. */
export function run(name: SceneName, frames: number): number {
  LayerManager.UI_Main.visible = name === 'fight';
  figures.visible = name === 'figures';
  const { RaidMgr } = GameModules;
  if (name === 'fight') frame.start(RaidMgr.UpdateTime, RaidMgr);
  else frame.stop(RaidMgr.UpdateTime, RaidMgr);
  frame.advance(STEP, STEP);
  const started = performance.now();
  frame.advance(frames * STEP, STEP);
  return (performance.now() - started) / frames;
}
