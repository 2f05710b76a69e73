/*
 * Shows sample players and alliances in the widgets that present them: heads, names, last-seen
 * times, a podium, rank rows, prize rows and the two sides of a fight. OnOpen fills them all from
 * constants, apart from the server clock and the player's own look, which showPodium reads from
 * FashionModel.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import { GameServer } from '../../net/clock/GameServer';
import { RankShowType } from '../people';
import type { PlayerIconData } from '../people/PlayerIcon';

const HEAD = 11301;
const HOUR = 3_600_000;
/**
 * Levels cycle through 7, 70 and 700 to try one, two and three digits.
 */
const head = (i: number): PlayerIconData => ({ lv: 10 ** (i % 3) * 7, avatar: HEAD + i });
const names = ['听雨', '云岫仙人', '一个名字很长的修士', '青禾', '阿九'];

export interface GalleryPeople extends GalleryPeopleSkin {}
export class GalleryPeople extends BaseView {
  static override NAME = '人物';

  protected override OnOpen(): void {
    this.headList.updateData([0, 1, 2, 3, 4].map(head));
    this.nameList.updateData([{ nameStr: '听雨', job: 1 }, { nameStr: '无名' }]);
    const now = GameServer.serverTimeMilli;
    // Both past times are in milliseconds, counted back from the server clock.
    this.awayList.updateData([0, now - 2 * HOUR, now - 100 * HOUR].map((time) => ({ time })));
    this.showPodium();
    // The last row has rank 0 instead of a place. Power falls by a factor of eight per row, from
    // 50,565,120 to 12,345.
    this.rankList.updateData(
      names.map((name, i) => ({
        rank: i < 4 ? i + 1 : 0,
        rankType: Number(i < 2),
        name,
        power: 12_345 * 8 ** (4 - i),
        isSelf: i === 3,
        playerIconData: head(i),
      })),
    );
    const rewardList = [1, 2, 4].map((id) => ({ id, count: 100 }));
    this.prizeList.updateData([
      { from: 1, rewardList },
      { from: 2, rankType: 1, rewardList },
      { from: 5, to: 8, rankType: 1, rewardList },
      { from: 17, to: 32, rankType: 1, rewardList },
      { from: 101, to: 1000, rewardList },
    ]);
    // Padding with spaces makes each id at least 24 characters long.
    const fighter = (name: string) => ({ dbid: name.padEnd(24), name, level: 88, fashionMap: { 102: HEAD + 3 } });
    this.winner.SetData(fighter('听雨'), 1200, 25, 2);
    this.loser.SetData(fighter('云岫仙人'), 1180, -18, 2);
  }

  private showPodium(): void {
    const { FashionModel } = GameModules;
    this.first.setRank(1, RankShowType.Player);
    this.second.setRank(2, RankShowType.Player);
    this.third.setRank(3, RankShowType.Alliance);
    // Without FashionModel, first place keeps its rank but gets no player. The model's data is
    // spread first, so the sample name, id and power win.
    if (FashionModel)
      this.first.setPlayer({ ...FashionModel.GetShowServerData(), dbid: '', name: '听雨', power: 98_765 });
    this.third.setAlliance('青云盟', 7_654_321, 'item_flag');
  }
}
