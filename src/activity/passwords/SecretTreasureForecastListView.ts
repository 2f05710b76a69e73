/*
 * Shows which other players wrote the same password as the player for one task of one day. Opening
 * the window asks the activity data for these players, and the rows are filled from its `someList`
 * when the window is drawn. The avatar mapping at the top also serves the result and reward
 * windows.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import type { Writer } from './messages';
import { PASSWORDS } from './rows';

const TITLE = 30033906; // 同号的人
const OTHERS = 30033890; // 还有{0}人写下了同样的口令

/** Avatar data of another player. */
export const headOf = ({ dbid, level, avatar, avatarUrl, avatarFrame }: Writer) => ({
  playerId: dbid,
  lv: level,
  avatar,
  avatarurl: avatarUrl,
  frame: avatarFrame,
});

export interface SecretTreasureForecastListCell extends SecretTreasureForecastListCellSkin {}
export class SecretTreasureForecastListCell extends ItemRenderer<{ playerInfo: Writer }> {
  protected override dataChanged(): void {
    const { playerInfo } = this.data;
    this.headItem.data = headOf(playerInfo);
    this.nameItem.data = { job: playerInfo.kungfuId, nameStr: playerInfo.name };
    this.serverLab.text = playerInfo.serverName;
  }
}

export interface SecretTreasureForecastListView extends SecretTreasureForecastListViewSkin {}
/** Players with the same password. */
export class SecretTreasureForecastListView extends eventWindow<ActivitySecretTreasureData>({
  type: PASSWORDS,
  guard: Guard.Known,
  end: 'oneDayMore',
}) {
  protected override OnOpen(day = 0, task = 0): void {
    this.commonWin.Title = text(TITLE);
    // `draw` does not wait for the answer here; it copes with a missing list itself.
    this.activity?.askForOthers(day, task);
    super.OnOpen();
  }

  protected draw({ someList }: ActivitySecretTreasureData): void {
    // Without a list nothing is written, so an outstanding answer is not shown as a count of 0.
    if (!someList) return;
    // The list can contain the player himself. With 4 entries including his own, the tip says 3
    // and 3 rows appear.
    const others = someList.filter(({ dbid }) => dbid !== GameModules.ActorModel.actorID);
    this.tipLab.textFlow = parseMarkup(text(OTHERS, others.length));
    this.list.updateData(others.map((playerInfo) => ({ playerInfo })));
  }
}
