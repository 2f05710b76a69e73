import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { type Button, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { MiniGame } from './messages';

// Score challenges between friends, supported by one host only.

export interface Challenge {
  id: MiniGame;
  /** Id of the game in the host's challenges. */
  score_key: string;
  /** Minimum score for sharing. */
  minscore: number;
}

const challenges: Partial<Record<MiniGame, Challenge>> = {
  [MiniGame.SynthTower]: { id: MiniGame.SynthTower, score_key: 'challengeTestone', minscore: 50 },
  [MiniGame.BlockMaster]: { id: MiniGame.BlockMaster, score_key: 'challengeTesttwo', minscore: 30_000 },
  [MiniGame.GoldenMiner]: { id: MiniGame.GoldenMiner, score_key: 'challengeTestfive', minscore: 10 },
  [MiniGame.FlappyMan]: { id: MiniGame.FlappyMan, score_key: 'challengeTestsix', minscore: 300 },
};

const isThere = (): boolean => system.runtime === 'wechat';

export const table = challenges;
export const challengeOf = (game: MiniGame): Challenge | undefined => challenges[game];
/** The challenge from which the game was launched, or an empty text. */
export const launchedFrom = (): string => (isThere() && platform.getChallengeInfo?.()?.scoreKey) || '';
export const gameOf = (scoreKey: string): MiniGame | 0 =>
  (isThere() && Object.values(challenges).find(({ score_key }) => score_key === scoreKey)?.id) || 0;
export const canShare = (game: MiniGame): boolean =>
  isThere() && !platform.isPC && !!AppInfo.params.wxChallengeOpen && !!challenges[game] && !launchedFrom();

export function share(game: MiniGame, score: number): void {
  if (isThere()) platform.startChallengeShare?.({ scoreKey: challenges[game]?.score_key, score });
}

export function reportScore(game: MiniGame, score: number): void {
  if (isThere()) platform.updateChallengeScore?.({ scoreKey: challenges[game]?.score_key, score });
}

/** Shows the share button after a game. For a player who came with a challenge, reports his score instead. */
export function offerShare(button: Button, game: MiniGame, score: number): void {
  UIUtils.setIncludeInLayoutVisible(button, canShare(game));
  if (launchedFrom()) reportScore(game, score);
  if (button.visible) Util.playBubbleTipAnim(button);
}

export function shareIfEnough(game: MiniGame, score: number): void {
  const { minscore = 0 } = challenges[game] ?? {};
  if (score < minscore) tip(say('分享擂台至少需要：{0}分', minscore));
  else share(game, score);
}
