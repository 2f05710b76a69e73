/*
 * Tests the ranking windows and the line-up in a running game: windows are opened through the view
 * manager, buttons are tapped, and the results are read from the views, the client's model and the
 * player's data in playing.me. The session is prepared once, before the first test. The waits give
 * requests and windows time to finish.
 */
import { beforeAll, expect, test } from 'vitest';
import { ownTest, type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RequestId } from '../../../net/protocol/messages';
import { tap } from '../../../ui/testStage';
import type { RankRewardsCell, RankRewardsPage } from '../../base/ranks/RankRewardsPage';
import { RankRewardsType } from '../../base/ranks/rankRewardWindows';
import { TeamFightBagPanel } from '../decks';
import type { TeamFightBagPanelHeroCell } from '../show/icons/TeamFightHeroIcon';
import { TeamFightPlayerInfoPanel } from './TeamFightPlayerInfoPanel';
import { TeamFightRankRewardsWin } from './TeamFightRankRewardsWin';
import {
  type TeamFightTopRankItem,
  TeamFightTopRankMainWin,
  type TeamFightTopRankPanel,
} from './TeamFightTopRankMainWin';

let playing: Playing;
const model = () => GameModules.TeamFightModel;

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  await playing.gm('teamfight');
  await playing.pass(2);
});

test('the reward of a rank is given once, and only after reaching it', async () => {
  const win = GameModules.ViewManager.open(TeamFightRankRewardsWin, RankRewardsType.First)!;
  await playing.pass(1);
  const page = win.getSubViewByIndex(0) as RankRewardsPage;
  const first = () => page.list.getElementAt(0) as RankRewardsCell;
  const jade = GameModules.ItemModel.GetItemCount(Item.Jade);
  // The rank is not reached yet, so the tap must leave the jade count as it is and the red point
  // off.
  tap(first().receiveBtn);
  await playing.pass(0.5);
  expect([GameModules.ItemModel.GetItemCount(Item.Jade) - jade, model().checkRankFirstRewardRed()]).toEqual([0, false]);

  // Sets the score directly in the player's data and requests the info again, because the client's
  // model learns of it through the reply.
  playing.me.teamFight.maxScore = 120;
  GameModules.TeamFightModel.Rpc(RequestId.teamFightInfo, {});
  await playing.pass(0.5);
  expect(model().checkRankFirstRewardRed()).toBe(true);
  // Two taps without a wait between them may give the reward only once, 120 jade.
  for (let i = 0; i < 2; i++) tap(first().receiveBtn);
  await playing.pass(0.5);
  expect([GameModules.ItemModel.GetItemCount(Item.Jade) - jade, first().data.record]).toEqual([120, 1]);
});

test("a tap on an avatar in the ranking shows the player's team", async () => {
  const win = GameModules.ViewManager.open(TeamFightTopRankMainWin)!;
  await playing.pass(1);
  const { board } = win.getSubViewByIndex(0) as TeamFightTopRankPanel;
  const best = board.list.getElementAt(0) as unknown as TeamFightTopRankItem;
  tap(best.rankItem.playerIcon);
  await playing.pass(1);
  const info = GameModules.ViewManager.getView(TeamFightPlayerInfoPanel)!;
  expect([info.details.nameItem.data.nameStr, info.elfList.numElements > 0]).toEqual([
    model().topRanklist[0].name,
    true,
  ]);
});

ownTest("a second change of a line-up is based on the first one, also before the server's answer", async () => {
  const [first, second, ...rest] = model().getBattleTeamHeros(0)!;
  model().sendDeckIndex(0, [second, first, ...rest]);
  // No wait comes before this second change. Heroes 1, 2, 3 became 2, 1, 3, and the reverse is 3,
  // 1, 2. If the model still held the old line-up, the result would be 3, 2, 1.
  model().sendDeckIndex(0, model().getBattleTeamHeros(0)!.toReversed());
  await playing.pass(0.5);
  const wanted = [...rest.toReversed(), first, second];
  expect([model().getBattleTeamHeros(0), playing.me.teamFight.decks[0]]).toEqual([wanted, wanted]);
});

ownTest('a refused line-up restores the previous one', async () => {
  const panel = GameModules.ViewManager.open(TeamFightBagPanel)!;
  await playing.pass(1);
  const before = [...model().getBattleTeamHeros(0)!];
  // This id is expected to be refused; both the model and the open panel must return to the
  // line-up copied above.
  model().sendDeckIndex(0, [999_999]);
  await playing.pass(1);
  const shown = (panel.teamHeroList.children as TeamFightBagPanelHeroCell[]).map(({ data }) => data.id);
  expect([model().getBattleTeamHeros(0), shown]).toEqual([before, before]);
  // A valid change must still go through after the refusal.
  model().sendDeckIndex(0, before.toReversed());
  await playing.pass(0.5);
  expect(model().getBattleTeamHeros(0)).toEqual(before.toReversed());
});
