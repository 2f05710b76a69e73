import { TemplePart } from '../../src/modes/temple/messages';
import type { Feature } from '../core/Feature';
import { gamesInfo, miniGameRequests } from './miniGames';

/** The temple square, and the runs of its mini games. */
export const temple: Feature = {
  prepare(player) {
    player.miniGames ??= { newest: 0, runs: {}, best: {} };
  },
  entered(context) {
    context.push('templeParts', { allStatus: [{ id: TemplePart.MiniGames, state: 1, endTime: 0 }] });
    context.push('templeInfos', { allInfo: [{ id: TemplePart.MiniGames, info: gamesInfo(context) }] });
  },
  requests: { ...miniGameRequests, templeGames: () => ({}) },
};
