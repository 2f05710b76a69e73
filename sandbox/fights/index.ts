import { fightOut, type Pace } from '../../src/battle/record/rounds';
import { Attr, type EntityRecord, type FightRecord } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { sideIn } from '../equip/plans';
import { honourDeeds, honourResult } from '../glory';
import { give, type Reward, type Stack } from '../items/counts';
import { monsterSide, playerSide, type Side } from './contenders';
import { keepFight } from './kept';

export { keepShared, keptFight } from './kept';

declare module '../core/records' {
  interface Player {
    /** Next stage, last chapter with a claimed reward, and a won stage with an unclaimed reward. */
    chapters: { id: number; rewardChapter: number; won: number };
    /** Fight type → reward given at the login, because the player left before claiming it. He can still ask to see it. */
    lateClaims: Record<number, Claimed>;
  }
}

interface Claimed {
  id: number;
  rewardInfo: Reward;
}

/** Gives the reward of a won fight and returns the player's progress. */
type Claim = (context: Context) => Claimed;

/** Calculates a fight of some type and returns the reply. */
type FightMaker = (context: Context, fields: Fields) => { fightResult?: FightRecord; [more: string]: unknown };

declare module '../core/Feature' {
  interface Feature {
    /** The feature's kinds of fights, by type. */
    fights?: Record<number, FightMaker>;
    /** Fight type → function that gives the reward, for fights whose reward is claimed afterwards. */
    claims?: Record<number, Claim>;
  }
}

const CHAPTER = 1;
const DUEL = 100;

/** The level of a player or bot. Monsters and robots from tables have none. */
const levelOf = ({ entity: { showInfo } }: Side): number => (showInfo?.dbid && showInfo.playerInfo?.level) || 0;

/** Strong players have many helpers, so several of them act at the same time. */
const QUICK: Pace = { atOnce: 5 };

/**
 * Pace of fights between players. Their attacks grow faster than their health, so with full damage they would fall before they have used most
 * of their skills. In round 8 the damage is six times as high, so that a fight seldom lasts longer.
 */
const paceAt = (level: number): Pace => ({
  ...QUICK,
  force: (round) => (18 / (18 + level)) * 6 ** Math.max(0, round - 7),
});

/** What the client shows of a side, with the health that it has in this fight, such as after an injury or with a blessing. */
function shownOf({ contender: { attrs, hp = attrs[Attr.Hp] }, entity }: Side): EntityRecord {
  return { ...entity, maxHp: attrs[Attr.Hp], vars: { ...entity.vars, [Attr.Hp]: hp } };
}

/**
 * Calculates a fight between two sides and returns its record. If `isShort`, players hit each other with full force, for windows that close
 * after a few seconds.
 */
export function fightBetween(
  { random }: Pick<Context, 'random'>,
  type: number,
  left: Side,
  right: Side,
  isShort = false,
): FightRecord {
  const level = Math.min(levelOf(left), levelOf(right));
  const pace = isShort ? QUICK : level ? paceAt(level) : undefined;
  const { events, win, damage, left: healths } = fightOut(left.contender, right.contender, random, pace);
  return {
    type,
    win: win ? 1 : 0,
    entitys: [left, right].map(shownOf),
    events,
    damage,
    left: healths,
    atkAttr: left.contender.attrs,
    defAttr: right.contender.attrs,
  };
}

const chapterFight: FightMaker = (context) => {
  const { chapters } = context.player;
  const level = context.row('LevelConfig', chapters.id);
  const monster = level && monsterSide(context, level.monsterId);
  if (!monster) throw new Refusal('已全部通关');
  const fightResult = fightBetween(context, CHAPTER, sideIn(context, System.Chapters), monster);
  chapters.won = fightResult.win ? chapters.id : 0;
  honourDeeds(context, System.Chapters, [1, fightResult.win]);
  honourResult(context, System.Chapters, chapters.won);
  return { fightResult, id: chapters.id };
};

/** A friendly fight without consequences. */
const duel: FightMaker = (context, { enemyid }) => {
  const other = anybody(context.server, text(enemyid, 24));
  if (!other || other === context.player) throw new Refusal('玩家不存在');
  const record = fightBetween(context, DUEL, playerSide(context), playerSide(context.of(other), -1));
  return { fightResult: keepFight(context, record, context.player, other) };
};

/** Gives the reward of a won fight that the player left before claiming it. */
export function claimLate(context: Context, type: number, claim: Claim): void {
  context.player.lateClaims[type] = claim(context);
}

/** Gives the reward of the last won stage. */
const claim: Claim = (context) => {
  const { chapters } = context.player;
  const level = context.row('LevelConfig', chapters.won);
  if (!chapters.won) throw new Refusal('没有可以领取的奖励');
  chapters.id = chapters.won + 1;
  chapters.won = 0;
  return { id: chapters.id, rewardInfo: give(context, level?.reward ?? []) };
};

/** The handler for a fight type, from the feature that declares it. */
function rule<Kind extends 'fights' | 'claims'>({ server }: Context, kind: Kind, type: unknown) {
  const found = server.features.find(({ [kind]: rules }) => rules && Object.hasOwn(rules, whole(type, 1, 1000)));
  if (!found) throw new Refusal('暂未开放');
  return found[kind]![type as number] as NonNullable<Feature[Kind]>[number];
}

/** Fights that the server calculates and the client shows. */
export const fights: Feature = {
  prepare(player) {
    player.chapters ??= { id: 1, rewardChapter: 0, won: 0 };
    player.lateClaims ??= {};
  },
  record(context) {
    if (context.player.chapters.won) claimLate(context, CHAPTER, claim);
    const { id, rewardChapter } = context.player.chapters;
    return { raidInfo: { chapterInfo: { id, rewardChapter } } };
  },
  measures: { 1: ({ player }) => player.chapters.id },
  fights: { [CHAPTER]: chapterFight, [DUEL]: duel },
  claims: { [CHAPTER]: claim },
  requests: {
    startFight(context, fields) {
      const reply = rule(context, 'fights', fields.type)(context, fields);
      delete context.player.lateClaims[fields.type as number];
      return reply;
    },
    claimFightReward(context, { type }) {
      const claim = rule(context, 'claims', type);
      const { [type as number]: late, ...others } = context.player.lateClaims;
      context.player.lateClaims = others;
      return late ?? claim(context);
    },
    /** Gives the rewards of a completed chapter and of unclaimed earlier ones. */
    chapterReward(context, fields) {
      const { chapters } = context.player;
      const chapter = whole(fields.chapter, chapters.rewardChapter + 1, 1000);
      const rewards: Stack[] = [];
      for (let id = chapters.rewardChapter + 1; id <= chapter; id++) {
        const row = context.row('ChapterConfig', id);
        if (!row || chapters.id <= row.levelList[row.levelList.length - 1]) throw new Refusal('还不能领取');
        rewards.push(...row.reward);
      }
      chapters.rewardChapter = chapter;
      return { rewardInfo: give(context, rewards) };
    },
  },
  gm: {
    /** GM command: jumps to a stage of the story: "chapter 10". */
    chapter({ player }, level) {
      player.chapters.id = whole(Number(level), 1, 1000);
    },
  },
};
