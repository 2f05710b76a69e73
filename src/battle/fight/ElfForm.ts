import { Ease, Tween } from '../../engine';
import { type BattleEntity, BattleFigureEntity } from '../entity/BattleEntity';
import { showEntrance } from '../entity/passages';
import { BecastPos } from '../idle/attackRows';
import type { Fighter } from './Fighter';

const SMOKE = 'sp_skill_yanwu_normal';
const AWAKE = '_jx';

/** An elf into which a fighter transforms for an attack. */
export interface Elf {
  figure: string;
  scale: number;
  /** Whether it is awakened and uses other animations. */
  awake: boolean;
}

/** Transforms a fighter into one of his elves and back. */
export class ElfForm {
  private elf: BattleEntity | undefined;
  private isAwake = false;

  constructor(private readonly fighter: Fighter) {}

  get isShown(): boolean {
    return !!this.elf;
  }

  elfMorphSmoke(): void {
    this.fighter.playEffect(SMOKE, BecastPos.Bottom);
  }

  /** Calls `done` when the elf is visible, or immediately if there is none at that position. */
  elfMorph(position: number, done: () => void): void {
    const { fighter } = this;
    const elf = fighter.m_Info.ElfId?.[Math.abs(position)];
    if (!elf || this.elf) {
      done();
      return;
    }
    const body = new BattleFigureEntity(elf.figure);
    body.scaleX = body.scaleY = elf.scale;
    body.pace = fighter.speed;
    this.elf = body;
    this.isAwake = elf.awake;
    fighter.wear(body);
    body.play(this.nameOf('m_stand'), true);
    void body.ready().then(done, done);
  }

  elfMorphBack(): void {
    const { elf, fighter } = this;
    // A dead fighter falls as the elf.
    if (!elf || fighter.mAI.dead) return;
    this.elf = undefined;
    fighter.wear(undefined);
    elf.Dispose();
    showEntrance(fighter);
    Tween.get(fighter, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, 67, Ease.sineOut);
    fighter.mAI.playCurStatusAnim();
  }

  nameOf(animation: string): string {
    const awake = animation + AWAKE;
    return this.isAwake && this.elf?.secondsOf(awake) ? awake : animation;
  }

  clear(): void {
    if (!this.elf) return;
    this.fighter.wear(undefined);
    this.elf.Dispose();
    this.elf = undefined;
  }
}
