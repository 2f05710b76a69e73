/*
 * Runs a player's short lives from preparation to reward, keeping all of their state in the
 * player's rebornSim record. A start creates the preparation, in which talents are chosen and
 * points are spent; spending them turns it into a life. Events then move that life on until its
 * end files it among the past ones and decides on victory and daily rewards. Rewards for cleared
 * chapters are claimed separately. Requests answer with what they changed, while entering, a new
 * day and the GM command push the whole state.
 */
import { records } from '../../src/core/config/rows';
import { type AttrMap, type LifeRecord, type RebornSimInitData, RoundState } from '../../src/modes/rebornSim/messages';
import { bagsAt, mainAttributes, PILL_ADVERT, scoreOf } from '../../src/modes/rebornSim/rules';
import { EventSort } from '../../src/modes/rebornSim/tables';
import { countAdvert } from '../adverts';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, whole } from '../core/fields';
import { give, take } from '../items/counts';
import {
  act,
  addEntry,
  bear,
  firstAttributes,
  type HiddenLife,
  type Memory,
  offerEntries,
  revive,
  talentPoints,
} from './life';

/**
 * At most one of init and life is set: a start is refused while either exists, rebornAttr replaces
 * init by life, and rebornEnd removes life.
 */
interface Rebirth {
  init?: RebornSimInitData & { bag: number };
  life?: HiddenLife;
  past: LifeRecord[];
  /**
   * Highest chapter won so far, 0 before the first victory. The chapter after it is the last one
   * that can be started.
   */
  cleared: number;
  /**
   * Id of the last chapter whose reward was claimed, which trails behind cleared.
   */
  paid: number;
  /**
   * Number of rewarded victories today by chapter id.
   */
  today: Record<number, number>;
  /** Lives since the last victory. */
  lost: number;
  memory: Memory;
}

declare module '../core/records' {
  interface Player {
    rebornSim: Rebirth;
  }
}

/** Adverts for other talents or more points, and for a revival. */
const [TALENT_ADVERT, REVIVAL_ADVERT] = [13, 14];
const JUST_SEEN = 5 * 60_000;
/** Choices of past lives that the next ones can still meet. */
const REMEMBERED = 60;

/**
 * A player whose chapter id is missing or 0 counts as being in chapter 1.
 */
const bags = ({ tables, player }: Context): number => bagsAt(tables, player.chapters.id || 1);

/**
 * Sends only the data of the current life. The rest of the hidden life, the memory and the count
 * of lost lives stay on the server.
 */
function tell(context: Context): void {
  const { init, life, past, cleared, paid, today } = context.player.rebornSim;
  context.push('rebornInfo', {
    open: 1,
    bagMax: bags(context),
    currentInit: init,
    currentData: life?.data,
    oldData: past,
    clearChapter: cleared,
    rewardChapter: paid,
    dailyChapterReward: today,
  });
}

/**
 * Returns the stored object itself, so what the requests change in it is kept without writing it
 * back.
 */
function prepared({ player }: Context) {
  const { init } = player.rebornSim;
  if (!init) throw new Refusal('此生尚未开始');
  return init;
}

function living({ player }: Context): HiddenLife {
  const { life } = player.rebornSim;
  if (!life) throw new Refusal('此生已经结束');
  return life;
}

/** These adverts are counted when the client claims their reward, just before it asks for what they bring. */
function wasSeen({ player, now }: Context, advert: number): void {
  // An advert that was never claimed counts as seen at time 0, far more than five minutes ago, and
  // is refused.
  if (now - (player.advertTimes[advert] ?? 0) > JUST_SEEN) throw new Refusal('请先看完广告');
}

const chapterOf = ({ tables }: Context, id: number) => tables.RebornSimChapterConfig?.[id];

/** Short lives of a cultivator. All that happens in them is decided here. */
export const rebornSim: Feature = {
  prepare(player) {
    player.rebornSim ??= { past: [], cleared: 0, paid: 0, today: {}, lost: 0, memory: [] };
  },
  entered: tell,
  newDay(context) {
    context.player.rebornSim.today = {};
    // Must follow the reset, or the client would keep showing yesterday's counts.
    tell(context);
    return undefined;
  },
  requests: {
    rebornStart(context, fields) {
      const { tables, player, random } = context;
      const { rebornSim: own } = player;
      if (own.init || own.life) throw new Refusal('上一世还没有结束');
      // With two chapters cleared, the limits are 1 and 3. Bags count from 0, so three bags have
      // the numbers 0 to 2.
      const chapter = whole(fields.chapter, 1, own.cleared + 1);
      const bag = whole(fields.bag, 0, bags(context) - 1);
      const row = chapterOf(context, chapter);
      if (!row) throw new Refusal('暂未开放');
      if (own.past.some((life) => life.bag === bag)) throw new Refusal('这个位置已有前世');
      // The cost is taken after all the checks above, so a start that they refuse costs nothing.
      take(context, row.rebornCost);
      own.init = {
        chapter,
        bag,
        entryPoolList: offerEntries(tables, [], random),
        selectedEntries: [],
        attrMap: firstAttributes(tables),
        totalTalent: talentPoints(tables, own.lost),
        adTalent: false,
        adRefresh: false,
      };
      return { initData: own.init };
    },
    // Frees the bag of a past life, which a new start needs because it refuses an occupied one.
    rebornDelete({ player }, fields) {
      const { past } = player.rebornSim;
      const place = past.findIndex(({ bag }) => bag === fields.bag);
      if (place < 0) throw new Refusal('查无此人');
      past.splice(place, 1);
      return {};
    },
    rebornEntry(context, fields) {
      const init = prepared(context);
      const entry = init.entryPoolList.find((id) => id === fields.entry);
      if (entry === undefined) throw new Refusal('没有这项天赋');
      init.selectedEntries.push(entry);
      addEntry(init.attrMap, context.tables.RebornSimBornEntryConfig?.[entry]);
      // If the chapter allows three choices, the first two bring a new offer and the third empties
      // the pool. The empty pool ends the choosing: rebornEntry finds nothing in it, and
      // rebornAttr requires it.
      const isOpen = init.selectedEntries.length < (chapterOf(context, init.chapter)?.initialEntryChooseTime ?? 0);
      init.entryPoolList = isOpen ? offerEntries(context.tables, init.selectedEntries, context.random) : [];
      return { entryPoolList: init.entryPoolList, selectedEntries: init.selectedEntries, attr: init.attrMap };
    },
    rebornRefresh(context) {
      const init = prepared(context);
      if (init.adRefresh || !init.entryPoolList.length) throw new Refusal('今生已经换过');
      wasSeen(context, TALENT_ADVERT);
      // Set only after the advert check, so a refusal does not use up the one refresh of this
      // life.
      init.adRefresh = true;
      const seen = [...init.selectedEntries, ...init.entryPoolList];
      init.entryPoolList = offerEntries(context.tables, seen, context.random);
      return { adRefresh: true, entryPoolList: init.entryPoolList };
    },
    rebornTalent(context) {
      const init = prepared(context);
      if (init.adTalent) throw new Refusal('今生已经领过');
      wasSeen(context, TALENT_ADVERT);
      init.adTalent = true;
      init.totalTalent += context.tables.RebornSimBaseConfig?.freeTalentPoint ?? 0;
      return { adTalent: true, totalTalent: init.totalTalent };
    },
    rebornAttr(context, fields) {
      const { tables, player, random } = context;
      const init = prepared(context);
      if (init.entryPoolList.length) throw new Refusal('请先选择天赋');
      const points = fieldsOf(fields.attr);
      const cap = tables.RebornSimBaseConfig?.maxTalentPointPerType ?? 0;
      // Works on a copy, so that a refusal below leaves the prepared attributes without half-added
      // points.
      const attr: AttrMap = { ...init.attrMap };
      let spent = 0;
      for (const id of mainAttributes(tables)) {
        const value = whole(points[id] ?? 0, 0, cap);
        attr[id] = (attr[id] ?? 0) + value;
        spent += value;
      }
      // All points must be spent, but no more than fit under the caps. With four attributes and a
      // cap of 10, 25 points require 25 spent, while 50 points require 40; without the minimum,
      // that player could never go on.
      if (spent !== Math.min(init.totalTalent, cap * mainAttributes(tables).length))
        throw new Refusal('天赋点没有分完');
      const { chapter, bag, selectedEntries: entries } = init;
      const { memory } = player.rebornSim;
      player.rebornSim.life = bear(
        tables,
        { chapter, bag, attr, entries, memory, past: player.rebornSim.past },
        random,
      );
      delete player.rebornSim.init;
      return { roundData: player.rebornSim.life.data };
    },
    rebornEvent(context, fields) {
      const { tables, player, random } = context;
      const life = living(context);
      const { data } = life;
      // The client names the event it answers, so a late request for an earlier event is refused
      // before anything is paid.
      if (fields.eventId !== data.currentEvent) throw new Refusal('事情已经过去了');
      const sort = tables.RebornSimEventConfig?.[data.currentEvent]?.eventSort;
      const usesPill = sort === EventSort.Breakthrough && fields.ad === true;
      if (usesPill) {
        const pill = tables.RebornSimRealmConfig?.[data.stage]?.pellet ?? 0;
        // A breakthrough with help uses up a pill that the player owns. Only without one does it
        // count as an advert.
        if (player.items[pill]) take(context, [{ id: pill, count: 1 }]);
        else countAdvert(context, PILL_ADVERT);
      }
      // A button counts only for events with a choice. For others the option stays undefined, and
      // the cost is looked up in row 0, where a missing row costs nothing.
      const option = sort === EventSort.Choice && typeof fields.buttonId === 'number' ? fields.buttonId : undefined;
      take(context, tables.RebornSimEventButtonConfig?.[option ?? 0]?.consume ?? []);
      if (!act(tables, life, { option, usesPill }, player.rebornSim.memory, random)) throw new Refusal('条件不足');
      return { updateData: data };
    },
    rebornRevive(context) {
      const life = living(context);
      if (life.data.roundState !== RoundState.Dead || life.data.adRevive) throw new Refusal('无法再次复生');
      wasSeen(context, REVIVAL_ADVERT);
      revive(context.tables, life, context.player.rebornSim.memory, context.random);
      return { updateData: life.data };
    },
    rebornEnd(context) {
      const { data } = living(context);
      const { rebornSim: own } = context.player;
      const { RebornSimBaseConfig: base, RebornSimEventButtonConfig: buttons } = context.tables;
      // A chapter without a victory score can't be won, as no score reaches infinity.
      const success =
        scoreOf(context.tables, data.attr) >= (chapterOf(context, data.chapter)?.victoryScore ?? Infinity);
      own.lost = success ? 0 : own.lost + 1;
      // With a limit of 3 and two rewarded victories today, this one is paid and the count becomes
      // 3. The next victory still counts as one, but brings no daily reward.
      const isPaid = success && (own.today[data.chapter] ?? 0) < (base?.dailyRewardCount ?? 0);
      if (isPaid) own.today[data.chapter] = (own.today[data.chapter] ?? 0) + 1;
      if (success) own.cleared = Math.max(own.cleared, data.chapter);
      const choices = Object.values(data.eventButtonMap).filter((id) => buttons?.[id]?.isRemembered);
      // The set keeps the first place of a repeated choice: [4, 7] followed by 7 and 9 gives [4,
      // 7, 9]. Beyond the limit, the entries at the front are dropped.
      own.memory = [...new Set([...own.memory, ...choices])].slice(-REMEMBERED);
      own.past.push(data);
      // Without a current life, a second request to end it is refused and can't be rewarded again.
      delete own.life;
      return {
        bagMax: bags(context),
        dailyChapterReward: own.today,
        rewardChapter: own.paid,
        roundData: data,
        success,
        rewardInfo: give(context, isPaid ? (base?.dailyRewards ?? []) : []),
      };
    },
    rebornChapterReward(context) {
      const { rebornSim: own } = context.player;
      // Pays one chapter per request, the first in table order that is cleared but not yet paid.
      // With paid at 1 and cleared at 3, chapter 2 comes before 3 if the rows are sorted by id.
      const next = records(context.tables.RebornSimChapterConfig).find(({ id }) => id > own.paid && id <= own.cleared);
      if (!next) throw new Refusal('没有可领取的奖励');
      own.paid = next.id;
      return { rewardChapter: own.paid, rewardInfo: give(context, next.rewards) };
    },
  },
  gm: {
    /** GM command: `rebirth 3` opens the chapters up to this one. The rewards of those before it have been claimed. */
    rebirth(context, chapter = '1') {
      const { rebornSim: own } = context.player;
      const last = records(context.tables.RebornSimChapterConfig).length;
      // For `rebirth 3` both become 2, which lets rebornStart accept chapter 3 and leaves no
      // reward to claim.
      own.cleared = own.paid = whole(Number(chapter), 1, last) - 1;
      tell(context);
    },
  },
};
