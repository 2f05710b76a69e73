/*
 * Checks three display components on a test stage: the time since the last login, the rank of a
 * reward and the empty places of a podium. The tests set data on real components and then read
 * which skin parts are visible and what they contain. Each rank and podium case adds its component
 * to the shared stage and removes it at the end, so that cases don't pile up there.
 */
import { expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { GameServer } from '../../net/clock/GameServer';
import { startUi } from '../testStage';
import { LogoutTime } from './LogoutTime';
import { RankRewardItem } from './RankRewardItem';
import { RankShowItem, RankShowType } from './RankShowItem';

/**
 * The first test compares against these texts, with the number of days in place of {0}.
 */
const stage = startUi(features, { LanguageConfig: { 30030716: { cn: 'online' }, 30020014: { cn: '{0} days' } } });
vi.spyOn(console, 'warn').mockImplementation(() => {});

test('the time since the last login is shown up to three days', () => {
  GameServer.setServerTime(1_700_000_000_000);
  // `serverTime` is in seconds, while the label is given milliseconds.
  const now = GameModules.GameServer.serverTime * 1000;
  const label = new LogoutTime();
  const text = (secondsAgo: number) => {
    // For 0 the `&&` passes on 0 itself instead of the current time, and that is the value that
    // must show as online.
    label.setLogoutTime({ time: secondsAgo && now - secondsAgo * 1000 });
    return label.timeLabel.text;
  };
  expect(text(0)).toBe('online');
  // 3 days are 3 × 86,400 = 259,200 seconds. The next check is one second below this limit.
  expect(text(259_200)).toBe('3 days');
  expect(text(259_199)).not.toBe('3 days');
});

test.each([
  [{ from: 3 }, 'ui_ptjj_bm_d3'],
  [{ from: 2, to: 3, text: '2-3' }, '2-3'],
  [{ from: 4, to: 10 }, '4~10'],
  [{ from: 4, to: 10, text: 'top ten' }, 'top ten'],
  [{ from: 2, rankType: 1 }, 'phb_bm_yajun'],
  [{ from: 4, to: 8, rankType: 1 }, 'phb_bm_8qiang'],
  [{ from: 0 }, undefined],
])('the rank of a reward is shown as number, picture or text: %j', (row, shown) => {
  const cell = new RankRewardItem();
  stage.addChild(cell);
  cell.data = { ...row, rewardList: [] };
  frame.advance(20);
  const { rankGroup, numImg, rankImg, rankLabel } = cell;
  // Parts inside a hidden group don't count, even if their own flag says visible.
  const part = rankGroup.visible ? [numImg, rankImg, rankLabel].filter(({ visible }) => visible) : [];
  // Comparing the whole list also proves that no second part is visible at the same time.
  expect(part.map((one) => ('source' in one ? one.source : one.text))).toEqual(shown ? [shown] : []);
  cell.removeFromParent();
});

test.each(['Player', 'Alliance', 'FishKing'] as const)('an empty podium place has one silhouette: %s', (type) => {
  const place = new RankShowItem();
  stage.addChild(place);
  place.setRank(2, RankShowType[type]);
  const { playerGroup, playerShadow, allianceGroup, allianceShadow } = place;
  // A silhouette counts only if its group is visible too.
  expect([playerGroup.visible && playerShadow.visible, allianceGroup.visible && allianceShadow.visible]).toEqual([
    type !== 'Alliance',
    type === 'Alliance',
  ]);
  place.removeFromParent();
});
