import { beforeAll, expect, test } from 'vitest';
import { startClaiming, tapQuickly } from '../../sandbox/testing/taps';
import { BaseEuiView } from '../core/view/BaseEuiView';
import * as features from '../features';

// Of quick taps, none may be lost, refused after a success, or paid twice. Without `WINDOW`, only some windows with rows and claims are tried.
// `WINDOW=MailPanel POINTS=3 PAID=1 ./test src/everyWindow/taps` tries others, with few points in events and all cards and passes.
// `WINDOW=1/4` tries a quarter of all windows, which takes some minutes.

const USUAL = [
  'ActivationMainWin',
  'AlchemyActivityNewMainWin',
  'ArtifactOrbIllusPanel',
  'BackOldRewardFindBackPanel',
  'BoxDrawMainWin',
  'DoubleTowerRankRewardsWin',
  'GrassTasteMainView',
  'InviteMainPanel',
  'OpeningCelebrationMain',
  'SuperGiftMainView',
  'TopCombatAchieveView',
  'TotalRechargeMainWin',
  'WeekRewardView',
];

/** Buttons that allow only one request at a time: draws from one of two pools, and the choice of one element. */
const ONE_AT_A_TIME = /^(SnowmanPool\.drawBtn|ValhallaFormationElementChangeCell\.btnChange): the second/;

const { WINDOW, POINTS = '5000', PAID } = process.env;

function wanted(): string[] {
  if (!WINDOW) return USUAL;
  const [part, parts] = WINDOW.split('/').map(Number);
  if (!parts) return WINDOW.split(',');
  return Object.entries(features as Record<string, { prototype?: unknown }>)
    .filter(([name, type]) => type.prototype instanceof BaseEuiView && !/Editor|Gallery|Test|^Login/.test(name))
    .map(([name]) => name)
    .filter((_name, i) => i % parts === part - 1);
}

beforeAll(async () => {
  await startClaiming(Number(POINTS), !!PAID);
}, 60_000);

test.each(wanted())(
  'quick taps in %s all count once',
  async (window) => {
    expect((await tapQuickly(window)).filter((fault) => !ONE_AT_A_TIME.test(fault))).toEqual([]);
  },
  300_000,
);
