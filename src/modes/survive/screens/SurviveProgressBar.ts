/*
 * Shows how far a chapter has come, as a bar with a mark for each configured boss. `init` adds up
 * the time of the waves without a boss and places the marks, `nextWave` raises the time that the
 * bar may reach, and `onUpdate` lets it grow up to there. All of this works only for battle type
 * 1.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Component } from '../../../engine';
import type { WaveRow } from '../tables';

const barMaxLen = 558;

export interface SurviveBossMark extends SurviveBossMarkSkin {}
/** Marks a boss on the progress bar. */
export class SurviveBossMark extends Component {
  bossId = 0;
  wave = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.icon.mask = this.iconMask;
  }

  Init(bossId: number, wave: number, icon: string): void {
    this.setGlow(false);
    this.setKill(false);
    this.bossId = bossId;
    this.wave = wave;
    this.icon.source = icon;
  }
  setGlow(glows: boolean): void {
    this.glow.visible = glows;
  }
  setKill(isKilled: boolean): void {
    this.kill.visible = isKilled;
  }
}

export interface SurviveProgressBar extends SurviveProgressBarSkin {}
/** Progress of the chapter's waves. A wave with a boss has no length on the bar. */
export class SurviveProgressBar extends Component {
  private battleType = 1;
  /**
   * Elapsed time in ms without the boss waves; -1 until the first wave arrives, which keeps
   * `onUpdate` from moving the bar.
   */
  private timer = -1;
  private totalTime = 0;
  private curWaveTime = 0;
  private wareconfig: WaveRow | undefined;
  private bossMarkList: SurviveBossMark[] = [];

  init(chapter: number, battleType: number): void {
    this.battleType = battleType;
    this.setProgBar(0);
    this.initSurviveBar(chapter);
  }

  initSurviveBar(chapter: number): void {
    if (this.battleType !== 1) return;
    this.timer = -1;
    this.totalTime = this.curWaveTime = 0;
    this.wareconfig = undefined;
    this.bossMarkGr.removeChildren();
    this.bossMarkList = [];
    const waves = GameModules.SurviveModel.getChapterCfgMap()[chapter] ?? [];
    for (const [i, { isBoss, monsters, waveInterval }] of waves.entries()) {
      if (!isBoss) this.totalTime += waveInterval;
      else
        for (const { id } of monsters) {
          const monster = GameModules.Config.SurviveMonsterConfig?.[id];
          if (!monster?.isBoss) continue;
          const mark = this.bossMarkGr.addChild(new SurviveBossMark());
          // The wave number comes from the position in the list, counted from 1. It has to agree
          // with `row.wave`, with which `nextWave` compares it.
          mark.Init(id, i + 1, monster.icon);
          // Marks are spaced by wave number, not by time: a boss in wave 5 of 10 stands at 5 / 10
          // * 558 = 279.
          mark.x = ((i + 1) / waves.length) * barMaxLen;
          this.bossMarkList.push(mark);
        }
    }
  }

  nextWave(row: WaveRow): void {
    if (this.battleType !== 1) return;
    for (const mark of this.bossMarkList) {
      mark.setGlow(!!row.isBoss && mark.wave === row.wave);
      if (mark.wave < row.wave) mark.setKill(true);
    }
    if (this.timer < 0) this.timer = 0;
    this.wareconfig = row;
    // A boss wave adds no time, so the bar waits at the end of the previous waves until the next
    // ordinary wave begins.
    if (!row.isBoss) this.curWaveTime += row.waveInterval;
    this.waveLab.text = String(row.wave);
  }

  onUpdate(ms: number): void {
    const { timer, curWaveTime, totalTime } = this;
    // The check comes before the addition, so the timer can pass a limit by part of one step.
    // `setProgBar` cuts the share to at most 1.
    if (this.battleType !== 1 || timer < 0 || !this.wareconfig || timer > curWaveTime || timer > totalTime) return;
    this.timer += ms;
    this.setProgBar(this.timer / totalTime);
  }

  bossDead(id: number): void {
    if (this.battleType !== 1) return;
    for (const mark of this.bossMarkList) if (mark.bossId === id) mark.setKill(true);
  }

  setProgBar(share: number): void {
    this.progressBar.width = Math.max(0, Math.min(1, share)) * barMaxLen;
  }
}
