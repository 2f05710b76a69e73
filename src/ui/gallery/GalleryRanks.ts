/*
 * Generates sample rankings and shows one on a ranking board, with the first three entries also
 * passed as the top list.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import type { RankEntry } from '../ranks/rows';

const HEAD = 11301;
const names = ['听雨', '云岫仙人', '一个名字很长的修士', '青禾', '阿九'];

/** Sample ranking with `count` players, best first. */
export const people = (count: number): RankEntry[] =>
  Array.from({ length: count }, (_, i) => ({
    dbid: `${i}`.padEnd(24, '0'),
    name: names[i % names.length],
    level: 90 - (i % 60),
    avatar: HEAD + (i % 4),
    kungfuId: 1 + (i % 3),
    power: Math.round(9_000_000 / (i + 1)),
    score: 250_000 - i * 1234,
  }));

export interface GalleryRanks extends GalleryRanksSkin {}
export class GalleryRanks extends BaseView {
  static override NAME = '排行';

  protected override OnOpen(): void {
    // The last of 200 scores is 250,000 - 199 * 1234 = 4434; from 204 players on, scores would
    // turn negative.
    const ranklist = people(200);
    const look = GameModules.FashionModel?.GetShowServerData();
    // The entry is spread last, so its own fields win over the look. Without FashionModel the look
    // is undefined and adds nothing.
    const toplist = ranklist.slice(0, 3).map((entry) => ({ ...look, ...entry }));
    this.board.show({ rank: 4, score: 240_064, ranklist, toplist }, { icon: 2 });
  }
}
