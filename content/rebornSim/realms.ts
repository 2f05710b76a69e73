/*
 * Describes the realms a life climbs through and derives three things from one list: the
 * breakthrough events, the realm table and a table of corrections to the odds. A realm's position
 * in the list gives both its id and the id of its breakthrough, so the event rows and the realm
 * table agree without naming each other. The events are written only when the exported function is
 * called, while the tables are built on loading.
 */
import { byId, words } from '../kit';
import { BREAKTHROUGH, type Brings, gains, row } from './write';

export const PILL = 139;

interface Realm {
  name: string;
  reach: number;
  /** Probability in percent of a breakthrough at the expected potential, and the minimum. */
  chance: number;
  /**
   * In percent, like `chance`; both are multiplied by 100 for the table.
   */
  least: number;
  events: number;
  /**
   * An empty string marks a realm without a breakthrough event; the three texts and `brings` then
   * go unused.
   */
  tells: string;
  good: string;
  bad: string;
  brings: Brings;
}

/**
 * Ids follow from the order, so a realm inserted in the middle renumbers all later ones and their
 * breakthroughs. `reach` rises from each realm to the next.
 */
const realms: readonly Realm[] = [
  {
    name: '炼气',
    reach: 14,
    chance: 88,
    least: 40,
    events: 5,
    tells: '气海已满，你在后山寻了块平整的石头，准备筑基。',
    good: '一声轻响，仿佛有人在你体内点亮了一盏灯。筑基成了。',
    bad: '灵气逆冲经脉，灯还没亮就灭了。筑基失败，此生止步于炼气。',
    brings: { body: 3, mana: 3, potential: 2 },
  },
  {
    name: '筑基',
    reach: 26,
    chance: 74,
    least: 25,
    events: 5,
    tells: '丹田里的灵液开始旋转，越转越快，金丹将成。',
    good: '灵液凝成一粒金丹，滴溜溜转了三圈，朝你眨了眨眼。',
    bad: '金丹成形的刹那裂成了三瓣。丹碎人亡，此生止步于筑基。',
    brings: { mana: 4, insight: 3, potential: 3 },
  },
  {
    name: '金丹',
    reach: 40,
    chance: 66,
    least: 20,
    events: 4,
    tells: '金丹上浮现出一张脸，是你自己的。碎丹成婴，就在今夜。',
    good: '金丹化作巴掌大的小人，打了个哈欠，在你丹田里躺下了。',
    bad: '第三道天雷劈开了护体灵光。碎丹之后，再没有元婴。',
    brings: { mana: 4, agility: 4, luck: 2, potential: 3 },
  },
  {
    name: '元婴',
    reach: 54,
    chance: 60,
    least: 15,
    events: 4,
    tells: '你的元婴第一次睁开眼，望向比天更远的地方。',
    good: '神念铺满了千里山河，你听见每一片叶子都在叫你的名字。',
    bad: '神念散得太远，再也没能收回来。此生止步于元婴。',
    brings: { insight: 5, mana: 4, charm: 3, potential: 3 },
  },
  {
    name: '化神',
    reach: 68,
    chance: 55,
    least: 12,
    events: 4,
    tells: '天与地都在等你开口。你要与它们合为一体。',
    good: '你抬手，云便来；你放手，云便去。',
    bad: '天地收下了你，却没有把你还回来。',
    brings: { body: 6, mana: 5, potential: 4 },
  },
  {
    name: '合体',
    reach: 84,
    chance: 50,
    least: 10,
    events: 3,
    tells: '九重天雷在云上排好了队，为首的一道冲你点了点头。',
    good: '最后一道雷落下，你伸手接住，揣进了袖子里。',
    bad: '你接住了八道。史书上说，第九道从来没有人接住过。',
    brings: { body: 6, insight: 6, agility: 4, potential: 4 },
  },
  {
    name: '大乘',
    reach: 100,
    chance: 45,
    least: 10,
    events: 3,
    tells: '天门开了一道缝，门里有人在等你。',
    good: '你推开了门。',
    bad: '门关上了。你在门外坐化，脸上还带着笑。',
    brings: { karma: 10, potential: 5 },
  },
  { name: '飞升', reach: 120, chance: 10, least: 5, events: 0, tells: '', good: '', bad: '', brings: {} },
];

/**
 * Takes the id counted from 1, not the index: the first realm has the breakthrough 95001. Both
 * callers add the 1 themselves.
 */
const trialOf = (stage: number): number => 95_000 + stage;

export function writeBreakthroughs(): void {
  for (const [i, { tells, good, bad, brings }] of realms.entries())
    if (tells)
      row(trialOf(i + 1), tells, {
        eventSort: BREAKTHROUGH,
        completeDesc: words(good),
        uncompletedDesc: words(bad),
        rewards: gains(brings),
      });
}

/** Effect of the potential and of a pill on the probability of a breakthrough. */
const cross = Array.from({ length: 201 }, (_, i) => i - 100).map((difference) => ({
  difference,
  correction: Math.max(-6000, Math.min(4000, difference * (difference < 0 ? 350 : 200))),
  pelletRate: difference < -10 ? 1000 : 2000,
}));

/**
 * The first realm, with chance 88 and least 40, gets the `baseRate` [8800] and the `miniRate`
 * 4000. The corrections are keyed by difference, from -100 to 100. A shortfall weighs more than a
 * surplus: -10 gives -3500 and 10 gives 2000. The limits are reached at -18 (-6300, cut to -6000)
 * and at 20 (4000).
 */
export const realmTables = {
  RebornSimRealmConfig: byId(
    realms.map(({ name, reach, chance, least, events }, i) => ({
      id: i + 1,
      name: words(name),
      reach,
      miniRate: least * 100,
      baseRate: [chance * 100],
      pellet: PILL,
      events,
      trial: trialOf(i + 1),
    })),
  ),
  RebornSimCrossConfig: Object.fromEntries(cross.map((step) => [step.difference, step])),
};
