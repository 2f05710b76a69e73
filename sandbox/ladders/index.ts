import type { RankEntry } from '../../src/ui/ranks/rows';
import { anybody } from '../bots/people';
import type { WorldContext } from '../core/Context';
import type { Feature } from '../core/Feature';
import { wornBy } from '../looks';
import { looksOf } from '../player';
import { leavePlaces } from './places';
import { leaveScores } from './scores';

export { challenge, challengesFor, type LadderRules, refreshChallenges, sweep, visit } from './challenges';
export { isAbsent, type PaidPlaces, payPlaces, weekOf } from './periods';
export { type Places, placesOf } from './places';
export { type Scores, type Standing, scoresOf } from './scores';

/** Fashion types. */
const [TITLE, HEAD, FRAME] = [101, 102, 103];

/** A player or bot in the format of rankings; undefined if he no longer exists. */
export function entryOf({ server }: WorldContext, id: string, more: object = {}): RankEntry | undefined {
  const player = anybody(server, id);
  if (!player) return undefined;
  const { [TITLE]: title, [HEAD]: avatar, [FRAME]: avatarFrame } = wornBy(player, server.now());
  const name = player.name || '无名修士';
  return { ...looksOf(server, player), name, title, avatar, avatarFrame, ...more } as RankEntry;
}

/** Shared code for rankings and ladders. Each feature chooses a name for its own. */
export const ladders: Feature = {
  removed(context) {
    leavePlaces(context, context.player.id);
    leaveScores(context.server, context.player.id);
  },
};
