/*
 * Drives a run as a state machine whose states do their work in OnEnter and hand over with
 * ChangeState. A day starts in RoundStart, loops between merge check and drop until nothing
 * merges, and then waits for the player or, in normal mode without swaps, goes to battle. A won
 * battle leads to RoundEnd and the next day, a lost one to Dying and from there to a revive or
 * GameOver. The states share the game manager, whose preventionCheatData.state tells which half of
 * the day is being reported, so that a saved run can continue in the right state.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { openWindow } from '../../../ui/windows';
import { type Battle, Outcome } from '../battle';
import type { Defender } from '../board';
import { CheckState, GameMode, Stage } from '../consts';
import { Act, Next } from '../run';
import { BoardTouch } from './BoardTouch';
import { type Fsm, FsmState } from './Fsm';
import type { SavedTower, SynthTowerGameMgr } from './SynthTowerGameMgr';

type Machine = Fsm<SynthTowerGameMgr>;
type Pair = readonly Defender[] | undefined;

const [MUSIC, BOSS_MUSIC] = ['bgm_synthTower_mp3', 'synthTower_bossBgm_mp3'];
const REVIVE_ADVERT = 11;
const REVIVE_TEXT = 30080112; // 城中的生命已经耗尽。观看广告，可以恢复生命，再守一天。
/** Pauses in ms after movements on the board, and before a report is sent again. */
const [REST, RETRY] = [300, 3000];

const play = (sound: string): void => void GameModules.SoundManager?.PlayEffect(sound);
const tower = () => GameModules.SynthTowerModel;

/** A state of a run. Its timers and callbacks end with it. */
class Procedure extends FsmState<SynthTowerGameMgr> {
  /**
   * The timer is registered with this state as its owner, so OnLeave cancels it. A delayed
   * ChangeState therefore cannot fire after another state has taken over.
   */
  protected wait(ms: number, act: () => void): void {
    TimerManager.ins().doTimer(ms, 1, act, this);
  }

  /**
   * A state that overrides this must call super.OnLeave, or its timers and bus listeners outlive
   * it.
   */
  override OnLeave(_machine: Machine, _isClosing: boolean): void {
    TimerManager.ins().removeAll(this);
    MessageCenter.ins().removeAll(this);
  }

  /** Repeats the report until the server has accepted it. A refused report ends the run. */
  protected report({ owner: game }: Machine, accepted: () => void): void {
    // Acceptance is tested anew on each attempt, so a retry 3000 ms later goes on without sending
    // again if the report has been accepted in the meantime. The retry uses wait and so stops when
    // the state is left.
    const send = (): void => {
      if (game.isAccepted()) {
        game.saveFlag = true;
        game.SetHasUndealMsgFlag(false);
        game.InitPreventionCheatData();
        accepted();
        return;
      }
      // After a refusal there is no run to report.
      if (tower().GetSequenceId()) game.CheckPreventionCheatData(accepted, () => this.wait(RETRY, send));
    };
    send();
  }
}

export class SynthTowerProcedureStartGame extends Procedure {
  override OnEnter(machine: Machine, saved?: SavedTower): void {
    const game = machine.owner;
    GameModules.SoundManager?.playWindowBgm(game.gameView!, MUSIC);
    game.loadSpeed();
    game.hasUndealMsg = game.saveFlag = false;
    game.InitTestCounters();
    tower().preventionCheatFlag = false;
    // A save whose round is 0 or absent counts as no run to resume, but its seed is still used
    // below.
    if (saved?.round) this.resume(machine, saved);
    else {
      tower().removeSave();
      tower().lastChallengeSynthTowerTime = Math.floor(GameModules.GameServer.serverTimeMilli / 1000);
      game.roundCount = 0;
      game.InitPreventionCheatData();
      // The seed comes from the save, then from the play data, and from the clock only if both
      // lack one. Because of ?? a seed of 0 is kept.
      game.begin(saved?.seed ?? tower().GetSynthTowerPlayData()?.extra?.seed ?? Date.now());
      this.show(game);
      machine.ChangeState(SynthTowerProcedureRoundStart);
    }
  }

  private show(game: SynthTowerGameMgr): void {
    game.mechanism.Reset();
    game.gameView!.showBoard();
    dispatch(MessageDef.SYNTH_TOWER_REFRESH_UIVIEW);
  }

  /**
   * Picks the state from two facts: whether the last report was accepted, and which half of the
   * day it covers. Accepted, the first half leads to the battle and the battle to the round's end.
   * Not accepted, the day continues from the board, except for a battle with a pending message,
   * which is only reported again.
   */
  private resume(machine: Machine, saved: SavedTower): void {
    const game = machine.owner;
    const { round, swap, hp, defenders, draws, swapped } = saved;
    game.seed = saved.seed;
    game.preventionCheatData = saved.preventionCheatData;
    game.resume(round, swap, hp, defenders, draws);
    game.saveFlag = saved.saveFlag;
    this.show(game);
    game.hasUndealMsg = saved.hasUndealMsg;
    const isAccepted = game.isAccepted();
    game.SetHasUndealMsgFlag(saved.hasUndealMsg && !isAccepted);
    if (!isAccepted && saved.hasUndealMsg && saved.preventionCheatData.state === CheckState.Battle) {
      // The battle has already been played, and its lost hit points were recorded. Playing it again would subtract them twice.
      machine.ChangeState(SynthTowerProcedureRoundEnd, false);
    } else if (!isAccepted) {
      // The save holds cell indices, so they are looked up on the restored board. Empty cells drop
      // out, and the pair may then have fewer than two defenders.
      const pair = swapped?.flatMap((index) => game.board.get(index) ?? []);
      // The other states set the stage themselves. Each day shows its caption only when its stage begins.
      if (saved.preventionCheatData.state !== CheckState.Battle) game.TryChangeStage(Stage.Synthesis);
      machine.ChangeState(SynthTowerProcedureDefenderDrop, pair);
    } else if (saved.preventionCheatData.state === CheckState.Battle) machine.ChangeState(SynthTowerProcedureRoundEnd);
    else {
      // The part before the battle is already accepted, so the data moves on to the battle half,
      // and the true argument keeps the battle state from reporting it again.
      game.InitPreventionCheatData(CheckState.Battle);
      machine.ChangeState(SynthTowerProcedureBattle, true);
    }
  }
}

export class SynthTowerProcedureRoundStart extends Procedure {
  override OnEnter(machine: Machine): void {
    const game = machine.owner;
    // The save comes last so that it contains the new round together with its PlayerOprate state.
    game.beginRound();
    game.TryChangeStage(Stage.Synthesis);
    game.preventionCheatData.state = CheckState.PlayerOprate;
    game.SaveGameData();
    machine.ChangeState(SynthTowerProcedureDefenderSynthCheck);
  }
}

/** Merges all possible groups. If there are none, the player can act, or the night begins. */
export class SynthTowerProcedureDefenderSynthCheck extends Procedure {
  override OnEnter(machine: Machine, swapped?: Pair): void {
    const game = machine.owner;
    // After a merge the board drops and this state is entered again, now without the pair. A chain
    // of three merges thus passes here four times, and only the last pass goes on below.
    const merged = game.merge(swapped);
    if (merged) {
      game.SetUnDoSwapInfo();
      play('pet_gain');
      const ms = game.gameView!.showMerges(merged);
      this.wait(ms + REST, () => machine.ChangeState(SynthTowerProcedureDefenderDrop));
      return;
    }
    const gain = game.settleCombo();
    if (gain) game.gameView!.showCombo(gain);
    // Other modes let the player act even with no swaps left. The listener in
    // SynthTowerProcedurePlayerOprate starts the battle once the mode is normal again.
    if (game.mode === GameMode.Normal && game.swapCount <= 0) {
      machine.ChangeState(SynthTowerProcedureBattle);
      return;
    }
    // Only a swap in normal mode that merged nothing can be undone. After a merge the pair is no
    // longer passed on, so the undo information is cleared here.
    game.SetUnDoSwapInfo(game.mode === GameMode.Normal && swapped?.length === 2 ? [...swapped] : undefined);
    machine.ChangeState(SynthTowerProcedurePlayerOprate);
  }
}

/**
 * Lets the board fall, waits for the animation plus 300 ms, and checks for merges again. It passes
 * the pair through untouched, which a resumed run needs to check its last swap.
 */
export class SynthTowerProcedureDefenderDrop extends Procedure {
  override OnEnter(machine: Machine, swapped?: Pair): void {
    const game = machine.owner;
    const ms = game.gameView!.showFalls(game.drop());
    this.wait(ms + REST, () => machine.ChangeState(SynthTowerProcedureDefenderSynthCheck, swapped));
  }
}

export class SynthTowerProcedurePlayerOprate extends Procedure {
  private touch: BoardTouch | undefined;

  /**
   * Saves on entry, so the board at rest is what a resumed run finds. Touches and bus messages are
   * accepted only while this state is active.
   */
  override OnEnter(machine: Machine): void {
    const game = machine.owner;
    game.SaveGameData();
    dispatch(MessageDef.SYNTH_TOWER_COL_ATK_CHANGE);
    this.touch = new BoardTouch(game, (...action) => this.act(machine, ...action));
    const bus = MessageCenter.ins();
    bus.addListener(
      MessageDef.SYNTH_TOWER_ENTER_GAME_MODE,
      () => {
        // A change of mode can take away the free moves. With no swaps left there is nothing to
        // wait for, so the battle starts at once.
        if (game.mode === GameMode.Normal && game.swapCount <= 0) machine.ChangeState(SynthTowerProcedureBattle);
      },
      this,
    );
    bus.addListener(
      MessageDef.SYNTH_TOWER_DEAL_UNDO,
      () => game.IsCanUnDo() && machine.ChangeState(SynthTowerProcedureUnDo),
      this,
    );
  }

  /** Returns whether the action was possible. */
  private act(machine: Machine, act: Act, from: number, to: number): boolean {
    const game = machine.owner;
    // Looked up before the action, because performing it can change what stands on the cell, and
    // the view still needs the defender that acted.
    const defender = game.board.get(from);
    const next = game.perform(act, from, to);
    if (next === Next.Nothing || !defender) {
      if (act === Act.Heal && defender && game.rowFor(defender).isAddHp && game.playerHp >= game.base.playerHpMax)
        tip(() => say('生命已满'));
      return false;
    }
    // Only a Merge result has a pair to check. It is saved before the animation, so a run that is
    // interrupted here can still check that swap.
    const pair = next === Next.Merge ? game.unDoSwapTower : undefined;
    game.SaveGameData(pair);
    const ms = game.gameView!.showAction(act, defender, pair);
    if (pair) machine.ChangeState(SynthTowerProcedureDefenderSynthCheck, pair);
    else {
      // Actions other than a swap cannot be undone. Ending the touch here blocks further input
      // while the animation runs, since the state itself is left only after ms.
      game.SetUnDoSwapInfo();
      this.touch?.end();
      this.wait(ms, () => machine.ChangeState(SynthTowerProcedureDefenderDrop));
    }
    return true;
  }

  override OnLeave(machine: Machine, isClosing: boolean): void {
    super.OnLeave(machine, isClosing);
    this.touch?.end();
    this.touch = undefined;
  }
}

/**
 * Takes back the last swap. Being a state of its own, it makes SynthTowerProcedurePlayerOprate
 * start afresh, with a new save and new touch handling. The undo information is cleared, so one
 * swap can be undone once.
 */
export class SynthTowerProcedureUnDo extends Procedure {
  override OnEnter(machine: Machine): void {
    const game = machine.owner;
    game.perform(Act.Undo);
    game.SetUnDoSwapInfo();
    game.gameView!.placeAll();
    machine.ChangeState(SynthTowerProcedurePlayerOprate);
  }
}

export class SynthTowerProcedureBattle extends Procedure {
  /**
   * Set only while time may pass in the battle. It stays undefined until the first half of the day
   * is accepted, and again after the outcome.
   */
  private battle: Battle | undefined;
  private touch: BoardTouch | undefined;

  /** `isReported`: the server has already accepted the part before the battle. */
  override OnEnter(machine: Machine, isReported = false): void {
    const game = machine.owner;
    if (game.isBossRound) GameModules.SoundManager?.playWindowBgm(game.gameView!, BOSS_MUSIC);
    game.SetUnDoSwapInfo();
    game.TryChangeStage(Stage.Battle);
    game.SaveGameData();
    dispatch(MessageDef.SYNTH_TOWER_COL_ATK_CHANGE);
    this.touch = new BoardTouch(game);
    this.battle = undefined;
    // The view's callbacks receive the events of the battle, while escaped is supplied here, so
    // that a monster that gets through reaches the game's own hit points.
    const battle = game.fight({ ...game.gameView!.witness, escaped: (monster) => game.hit(monster) });
    game.gameView!.showBattle(battle);
    const begin = (): void => {
      game.InitPreventionCheatData(CheckState.Battle);
      game.SaveGameData();
      this.battle = battle;
    };
    // No report is needed if the server's state already is PlayerOprate. Otherwise the monsters
    // stand still until the report is accepted.
    if (isReported || tower().GetSynthTowerExtraDataState() === CheckState.PlayerOprate) begin();
    else this.report(machine, begin);
  }

  override OnUpdate(machine: Machine, ms: number): void {
    const { battle } = this;
    const game = machine.owner;
    if (!battle) return;
    // Turns the frame time into seconds of battle: 20 ms at speed 2 advance it by 0.04.
    const outcome = battle.advance((ms / 1000) * game.gameSpeed);
    if (!outcome) return;
    // Cleared before reporting, because the report may take several frames, and each of them would
    // otherwise advance a finished battle.
    this.battle = undefined;
    if (outcome === Outcome.Lost) machine.ChangeState(SynthTowerProcedureDying);
    else this.report(machine, () => machine.ChangeState(SynthTowerProcedureRoundEnd));
  }

  override OnLeave(machine: Machine, isClosing: boolean): void {
    super.OnLeave(machine, isClosing);
    this.touch?.end();
    this.battle = undefined;
    // The normal music returns after a boss battle, but not when the machine is closing, as it
    // would then start for a view that is going away.
    const { isBossRound, gameView } = machine.owner;
    if (isBossRound && !isClosing) GameModules.SoundManager?.playWindowBgm(gameView!, MUSIC);
  }
}

export class SynthTowerProcedureDying extends Procedure {
  /**
   * Offers a revive for watching an advert. Without a revive left, or when the player declines,
   * the run ends.
   */
  override OnEnter(machine: Machine): void {
    const game = machine.owner;
    const giveUp = (): void => machine.ChangeState(SynthTowerProcedureGameOver);
    if (!tower().canRevive()) {
      giveUp();
      return;
    }
    const revive = (): void => {
      // The advert calls back at its own time. If the state has changed by then, the revive must
      // not count or move the machine.
      if (!machine.IsStateRunning(SynthTowerProcedureDying)) return;
      tower().AddSTReviveCount(1);
      game.revive();
      // After a revive the battle is not repeated. It is reported like a won one, and the next day
      // follows.
      this.report(machine, () => machine.ChangeState(SynthTowerProcedureRoundEnd));
    };
    const watch = (): void =>
      GameModules.AdModel.showRewardAd(
        REVIVE_ADVERT,
        revive,
        () => machine.IsStateRunning(SynthTowerProcedureDying) && giveUp(),
        false,
        true,
      );
    openWindow('SynthTowerDyingView', watch, giveUp, text(REVIVE_TEXT), REVIVE_ADVERT);
  }
}

export class SynthTowerProcedureRoundEnd extends Procedure {
  /** `isReported`: the server has already accepted the battle. */
  override OnEnter(machine: Machine, isReported = true): void {
    // Clears the battle from the view before the next round, even if the report still has to be
    // accepted.
    machine.owner.gameView!.endBattle();
    const next = (): void => machine.ChangeState(SynthTowerProcedureRoundStart);
    if (isReported) next();
    else this.report(machine, next);
  }
}

export class SynthTowerProcedureGameOver extends Procedure {
  override OnEnter({ owner: game }: Machine): void {
    tower().settle(0, game.roundCount);
  }
}

/**
 * Contains every state that is passed to ChangeState above.
 */
export const procedures = [
  SynthTowerProcedureStartGame,
  SynthTowerProcedureRoundStart,
  SynthTowerProcedureDefenderSynthCheck,
  SynthTowerProcedureDefenderDrop,
  SynthTowerProcedurePlayerOprate,
  SynthTowerProcedureBattle,
  SynthTowerProcedureDying,
  SynthTowerProcedureRoundEnd,
  SynthTowerProcedureGameOver,
  SynthTowerProcedureUnDo,
];
