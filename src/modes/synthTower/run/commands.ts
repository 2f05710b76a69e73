/*
 * Applies typed test commands to a run. Some set static values that later code reads, others act
 * on the given game at once.
 */
import { StepEvent } from '../consts';
import { STMechanismBase } from './mechanisms';
import { SynthTowerGameMgr } from './SynthTowerGameMgr';

/** Commands of the test mode: a word and a number. */
const commands: Record<string, (game: SynthTowerGameMgr, value: number) => void> = {
  perSwapToTime: (_, value) => {
    SynthTowerGameMgr.perSwapToTime = value || 4000;
  },
  countdownTime: (_, value) => {
    SynthTowerGameMgr.countdownTime = value || 20_000;
  },
  unlockRound(game, value) {
    STMechanismBase.unlockRound = value || 11;
    game.mechanism.TryUnlock();
  },
  maxCd: (_, value) => {
    STMechanismBase.maxCd = value || 4;
  },
  changeMechanism: (game, value) => game.ChangeMechanism(value || 2),
  addSwap: (game, value) => value && game.changeSwapCount(value, StepEvent.GM),
};

export function runCommand(game: SynthTowerGameMgr, line: string): void {
  const words = line.trim().split(/\s+/);
  // Lines without exactly two words, or with an unknown first word, do nothing. An unreadable
  // number becomes 0, so "maxCd x" sets the fallback 4.
  if (words.length === 2 && Object.hasOwn(commands, words[0])) commands[words[0]](game, Number(words[1]) || 0);
}
