import { MiniGame } from '../../src/modes/temple/messages';

/** The mini games on the square, in the order of their entrances. */
export const games: readonly [game: MiniGame, name: string][] = [
  [MiniGame.SearchTreasure, '灵匣寻宝'],
  [MiniGame.SynthTower, '合灵守城'],
  [MiniGame.BlockMaster, '红叶木棋'],
  [MiniGame.GoldenMiner, '海底觅藏'],
  [MiniGame.FlappyMan, '御剑乘风'],
];

export const nameOfGame = (game: MiniGame): string => games.find(([id]) => id === game)?.[1] ?? '';
