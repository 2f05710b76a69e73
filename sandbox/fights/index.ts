import { fightOut } from '../../src/battle/record/rounds';
import { Attr, type Changes, type FightRecord } from '../../src/battle/record/types';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { attributesOf } from '../core/strength';
import { give, type Stack } from '../items';
import { looksOf } from '../player';

declare module '../core/records' {
  interface Player {
    /** The level that comes next, the newest chapter whose reward was taken, and a fight whose reward waits. */
    chapters: { id: number; rewardChapter: number; won: number };
  }
}

interface LevelRow {
  reward: Stack[];
  monsterId: number;
}
interface MonsterRow {
  monsterAttrs: Changes;
  fightSkill: number[];
}

const CHAPTER_FIGHT = 1;
const OWN_SKILLS = [1002, 1002, 1003];
const BURN = 3001;
const MONSTER = 2;

function chapterFight(context: Context): FightRecord {
  const { player, server, row, random } = context;
  const level = row<LevelRow>('LevelConfig', player.chapters.id);
  const monster = level && row<MonsterRow>('MonsterConfig', level.monsterId);
  if (!monster) throw new Refusal('已全部通关');
  const own: Changes = attributesOf(context);
  const { monsterAttrs: other, fightSkill } = monster;
  const boss = fightSkill.length > 1;
  const { events, win, damage } = fightOut(
    { pos: 1, attrs: own, skills: OWN_SKILLS },
    { pos: -1, attrs: other, skills: fightSkill, burns: boss ? { buff: BURN, chance: 0.4 } : undefined },
    random,
  );
  const showInfo = { ...looksOf(server, player), dbid: player.id, name: player.name || '无名修士' };
  return {
    type: CHAPTER_FIGHT,
    win: win ? 1 : 0,
    entitys: [
      { pos: 1, id: player.role.kungfuId, type: 1, maxHp: own[Attr.MaxHp], vars: own, showInfo },
      { pos: -1, id: level.monsterId, type: MONSTER, maxHp: other[Attr.MaxHp], vars: other },
    ],
    events,
    damage,
    atkAttr: own,
    defAttr: other,
  };
}

/** Pays for the level that was won last. One whose player left before is paid when he comes again. */
function claim(context: Context): Stack[] {
  const { chapters } = context.player;
  const level = context.row<LevelRow>('LevelConfig', chapters.won);
  if (!chapters.won || !level) throw new Refusal('没有可以领取的奖励');
  chapters.id = chapters.won + 1;
  chapters.won = 0;
  return give(context, level.reward);
}

/** Fights that are worked out here and shown by the client. */
export const fights: Feature = {
  prepare(player) {
    player.chapters ??= { id: 1, rewardChapter: 0, won: 0 };
  },
  record(context) {
    if (context.player.chapters.won) claim(context);
    const { id, rewardChapter } = context.player.chapters;
    return { raidInfo: { chapterInfo: { id, rewardChapter } } };
  },
  measures: { 1: ({ player }) => player.chapters.id - 1 },
  requests: {
    startFight(context, { type }) {
      if (type !== CHAPTER_FIGHT) throw new Refusal('暂未开放');
      const { chapters } = context.player;
      const fightResult = chapterFight(context);
      chapters.won = fightResult.win ? chapters.id : 0;
      return { fightResult, id: chapters.id };
    },
    claimFightReward(context, { type }) {
      if (type !== CHAPTER_FIGHT) throw new Refusal('暂未开放');
      const items = claim(context);
      return { id: context.player.chapters.id, rewardInfo: { items } };
    },
    chapterReward(context, fields) {
      const { chapters } = context.player;
      const chapter = whole(fields.chapter, 1, 1000);
      const row = context.row<{ levelList: number[]; reward: Stack[] }>('ChapterConfig', chapter);
      const passed = row && chapters.id > row.levelList[row.levelList.length - 1];
      if (!passed || chapter !== chapters.rewardChapter + 1) throw new Refusal('还不能领取');
      chapters.rewardChapter = chapter;
      return { rewardInfo: { items: give(context, row.reward) } };
    },
  },
};
