import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { GameMode, Stage } from '../consts';
import type { SynthTowerGameMgr } from './SynthTowerGameMgr';

export enum MechanismType {
  None = 0,
  SwapToTime = 1,
  Countdown = 2,
}

export enum MechanismState {
  None = 0,
  Lock = 1,
  InCd = 2,
  Idel = 3,
  Activate = 4,
  Forbidden = 5,
}

/** A special effect that the player can activate. It converts swaps into time for a while. */
export abstract class STMechanismBase {
  /** The round from which it can be used, and the rounds between two uses. */
  static unlockRound = 11;
  static maxCd = 4;
  abstract readonly type: MechanismType;
  abstract readonly iconRes: string;
  protected abstract readonly mode: GameMode;
  cd = 0;
  protected isActivate = false;
  private isLock = true;
  protected isForbidden = false;

  constructor(protected readonly game: SynthTowerGameMgr) {}

  Reset(): void {
    this.isForbidden = this.isActivate = false;
    this.cd = 0;
    this.isLock = this.game.roundCount < STMechanismBase.unlockRound;
    this.changed();
  }

  protected changed(): void {
    dispatch(`${MessageDef.SYNTH_TOWER_MECHAN_UI_UPDATE}${this.type}`);
  }

  GetCurState(): MechanismState {
    if (this.isLock) return MechanismState.Lock;
    if (this.isActivate) return MechanismState.Activate;
    if (this.cd > 0) return MechanismState.InCd;
    return this.isForbidden ? MechanismState.Forbidden : MechanismState.Idel;
  }

  OnRoundChange(): void {
    if (this.GetCurState() === MechanismState.InCd) {
      this.cd--;
      this.changed();
    }
    this.TryUnlock();
    this.TryTrigger();
  }

  OnStageChange(): void {}

  TryUnlock(): void {
    if (!this.isLock || this.game.roundCount < STMechanismBase.unlockRound) return;
    this.isLock = false;
    this.changed();
  }

  protected activatedText(): string {
    return say('已激活');
  }

  /** `tells`: show the player why the effect cannot be activated. */
  TryActivate(tells = false): boolean {
    const state = this.GetCurState();
    if (state === MechanismState.Idel) {
      this.Activate();
      return true;
    }
    if (state === MechanismState.Activate) tip(this.activatedText());
    else if (tells && state === MechanismState.Lock) tip(say('{0}天解锁', STMechanismBase.unlockRound));
    else if (tells && state === MechanismState.InCd) tip(say('在cd中！'));
    else if (tells) tip(say('禁用中，请在三消阶段使用'));
    return false;
  }

  protected Activate(): void {
    this.isActivate = true;
    this.cd = 0;
    this.changed();
  }

  /** These effects are only enabled in the test mode. */
  TryTrigger(): boolean {
    if (!this.game.isTesting || this.GetCurState() !== MechanismState.Activate) return false;
    this.game.TryChangeMode(this.mode);
    this.isActivate = false;
    this.cd = STMechanismBase.maxCd;
    dispatch(`${MessageDef.SYNTH_TOWER_MECHAN_TRIGGER}${this.type}`);
    return true;
  }
}

/** Converts all swaps into time at the start of the next round. */
export class STMechanismSwapToTime extends STMechanismBase {
  readonly type = MechanismType.SwapToTime;
  readonly iconRes = 'ui_buff_0_1';
  protected readonly mode = GameMode.SwapToTime;

  protected override activatedText(): string {
    return say('已激活，{0}天触发效果！', this.game.roundCount + 1);
  }

  protected override Activate(): void {
    tip(this.activatedText());
    super.Activate();
  }
}

/** Mechanism with a countdown. Until it ends, moves do not use up swaps. */
export class STMechanismCountdown extends STMechanismBase {
  readonly type = MechanismType.Countdown;
  readonly iconRes = 'ui_buff_0_9';
  protected readonly mode = GameMode.Countdown;

  override Reset(): void {
    super.Reset();
    this.OnStageChange();
  }

  override OnStageChange(): void {
    this.isForbidden = this.game.stage === Stage.Battle;
    this.changed();
  }

  protected override Activate(): void {
    super.Activate();
    this.TryTrigger();
  }
}
