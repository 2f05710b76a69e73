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

/** Skips the drawing itself, since software rendering is slow and not part of the measurement. */
function hide(): void {
  const { gl } = (LayerManager.UI_Main.stage as Stage).renderer!;
  gl.drawElements = gl.drawArrays = () => {};
}

export async function prepare(record: FightRecord): Promise<void> {
  GameModules.ViewManager.closeAll();
  const stage = LayerManager.UI_Main.stage as Stage;
  hide();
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
