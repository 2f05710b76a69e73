/*
 * Carries out what a player does at the temple event: riddles, gifts, fireworks, arena fights and
 * bets. A request enters through operate, which finds the handler by event and operation number
 * and checks place and opening time. The handler then validates its own fields, refuses by
 * throwing, and otherwise updates the player's temple record and returns rewards or extra data.
 * The champion and his pause belong to the whole world; crown and rest change them and are
 * exported for use outside player requests.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { Share, System } from '../../src/core/ids';
import { TemplePart } from '../../src/modes/temple/messages';
import { TaskContent } from '../../src/modes/temple/tables';
import { FESTIVAL_COLORS, MOST_SIGNS, WEEKLY_COLORS } from '../../src/modes/temple/wishes';
import { Channel, oneLine, readWish, recordIn, writeWish } from '../../src/social/chat/rules';
import { isPlayer } from '../../src/ui/people/isPlayer';
import { addAttributes } from '../../src/ui/values/attributes';
import { guildOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import { showThing } from '../chat';
import type { Context, WorldContext } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { nameIn } from '../core/words';
import { blessFromTemple } from '../daily';
import { fightBetween } from '../fights';
import { playerSide, robotSide, type Side } from '../fights/contenders';
import { give, type Reward, take } from '../items/counts';
import { sendLetter } from '../mail/letters';
import { bet, countsOf, pairOf, resultOf } from './guess';
import { arenaOf, baseOf, MAP, openingOf, progress, visitors, worldOf } from './square';

/**
 * The result is 0 in every answer, because a refusal is thrown and not returned.
 */
interface Answer {
  result: 0;
  rewards?: Reward;
  extra?: object;
}
type Deed = (context: Context, fields: Fields) => Answer;

const HOUR = 3_600_000;
/** Pause in ms between two gifts of bots, and after a fight of the champion. */
const [GIFT_PAUSE, REST] = [25_000, 20_000];
const MOST_WORDS = 500;
const MOST_ID = 2 ** 31;

// ---- questions and gifts

const answer: Deed = (context, { value, param }) => {
  const { temple } = context.player;
  const { questions = [] } = temple;
  const question = whole(value, 1, MOST_ID);
  if (!questions.includes(question)) throw new Refusal('这道灯谜已经答过了');
  const { option = [] } = context.tables.TempleQuestionConfig?.[question] ?? {};
  // A question without options would give an upper limit of -1. Math.max keeps it at 0.
  const chosen = whole(param, 0, Math.max(0, option.length - 1));
  // The question is removed whatever the choice was, so each can be answered just once.
  temple.questions = questions.filter((id) => id !== question);
  // Option 0 earns the first reward, every other option the second.
  const rewards = give(context, baseOf(context).quizRewards[chosen === 0 ? 0 : 1]);
  progress(context, TaskContent.Quiz);
  return { result: 0, rewards };
};

const takeNpcGift: Deed = (context) => {
  const { player, now, random } = context;
  const { npcRewardsTime, npcRewards } = baseOf(context);
  const { temple } = player;
  if (temple.npcGifts >= npcRewardsTime) throw new Refusal('今日的小礼已经收完了');
  // After a gift at 100,000 ms, the next one is possible from 125,000 ms.
  if (now < temple.npcGiftAt + GIFT_PAUSE) throw new Refusal('等一会儿再来吧');
  Object.assign(temple, { npcGifts: temple.npcGifts + 1, npcGiftAt: now });
  progress(context, TaskContent.Gift);
  return { result: 0, rewards: give(context, npcRewards[Math.floor(random() * npcRewards.length)]) };
};

const takeRedPacket: Deed = (context, { value }) => {
  const { festivalGiftNum, festivalGiftContent } = baseOf(context);
  const { temple } = context.player;
  const gift = whole(value, 0, festivalGiftNum - 1);
  // Packets are numbered from 0, and each number can be taken once.
  if (temple.gifts.includes(gift)) throw new Refusal('这个红包已经拿过了');
  temple.gifts = [...temple.gifts, gift];
  return { result: 0, rewards: give(context, festivalGiftContent) };
};

// ---- fireworks

/** Others read the wish on their screens, so only plain words and known colours pass. */
function wishIn(context: WorldContext, sent: unknown, colors: readonly number[]): string {
  const { words: typed, color = -1 } = readWish(recordIn(text(sent, MOST_WORDS))?.content);
  const words = nameIn(oneLine(typed), baseOf(context).fireworkMaxCharNum || MOST_SIGNS);
  if (!words) throw new Refusal('这个愿望不合适，换几个字吧');
  // An unknown or missing colour is no reason to refuse. The first colour of the list replaces it.
  return writeWish(words, colors.includes(color) ? color : colors[0]);
}

/**
 * Builds the handler for one type of firework. The kind selects the player's counter, the free
 * number and the cost, and it is sent to the clients as the type.
 */
const firework =
  (kind: 0 | 1, colors: readonly number[]): Deed =>
  (context, { value, param, strParam }) => {
    const { player, tables } = context;
    const base = baseOf(context);
    const stand = whole(param, 1, MOST_ID);
    if (!tables.TempleFireWorkPointConfig?.[stand]) throw new Refusal('这里没有烟花');
    // The wish is checked before payment, so refused words cost nothing and use up no free
    // firework.
    const wish = wishIn(context, strParam, colors);
    const { fired } = player.temple;
    const free = kind ? base.festivalFreeFireworkNum : base.freeFireworkNum;
    // With 2 free fireworks, the counter is 0 and 1 for the free ones, and the third is the first
    // to cost something.
    if (fired[kind] >= free) take(context, kind ? base.festivalFireworkCost : [base.extraFireworkCost]);
    fired[kind]++;
    // Asking for all worlds is not enough. Without the unlocked system, the wish goes to the
    // player's own world.
    const isForAll = value === 1 && player.unlock.unlocked.includes(System.CrossServerChat);
    showThing(context, player, isForAll ? Channel.AllWorlds : Channel.World, Share.Firework, { content: wish });
    const others = visitors(context).filter((other) => other !== player);
    context.tell(others, 'templeFirework', { type: kind, index: stand });
    progress(context, TaskContent.Firework);
    return { result: 0 };
  };

// ---- the arena

/** Makes the winner the new champion and blesses his guild. */
export function crown(context: WorldContext, id: string): void {
  const { now } = context;
  context.world.temple.champion = id;
  // A champion without a guild gets the title alone. Nothing here ends an earlier guild's
  // blessing, which has its own end time.
  const guild = guildOf(context, id);
  if (guild) blessFromTemple(context, guild, { id: arenaOf(context).buffId, end: now + HOUR });
}

/**
 * Starts the champion's pause and tells everyone playing about the arena. After a victory, call it
 * after crown, so that the message is built with the new champion in place.
 */
export function rest(context: WorldContext): void {
  context.world.temple.restsUntil = context.now + REST;
  context.tell(context.playing, 'templeArena', arenaOf(context));
}

/**
 * The champion's id belongs either to a person known to the server or to a configured arena robot.
 * If neither is found, the challenge is refused.
 */
function championSide(context: Context, champion: string) {
  const holder = isPlayer(champion) ? anybody(context.server, champion) : undefined;
  if (holder) return playerSide(context.of(holder), -1);
  const robot = context.tables.ArenaRobotConfig?.[Number(champion)];
  const side = robot && robotSide(context, robot);
  if (!side) throw new Refusal('擂主不在');
  // The client adds the robot's looks by its id.
  return { ...side, entity: { ...side.entity, id: Number(champion) } };
}

/** The player with the blessing that his guild has while it holds the arena. */
function blessedSide(context: Context): Side {
  const side = playerSide(context);
  const { buff } = guildOf(context, context.player.id) ?? {};
  // The end time is compared at each fight, so an expired blessing has no effect even if it is
  // still stored.
  const { attrs } = (buff && buff.end > context.now && context.tables.TempleFightGuildBuffConfig?.[buff.id]) || {};
  if (!attrs) return side;
  // The attributes are copied first, so the sum does not change those of the original side.
  return { ...side, contender: { ...side.contender, attrs: addAttributes({ ...side.contender.attrs }, attrs) } };
}

const challenge: Deed = (context, { strParam }) => {
  const { player, now } = context;
  const { champion, restsUntil } = worldOf(context);
  if (champion === player.id) throw new Refusal('你就是擂主');
  // The client names the champion it has seen. If the title has changed hands since, the player
  // would otherwise fight somebody unexpected.
  if (text(strParam, 24) !== champion) throw new Refusal('擂主已经换人了');
  if (restsUntil > now) throw new Refusal('擂主正在歇息');
  const fightResult = fightBetween(
    context,
    FightType.TempleArena,
    blessedSide(context),
    championSide(context, champion),
  );
  if (fightResult.win) {
    crown(context, player.id);
    // The reward letter is sent for the first victory only; later ones bring just the title and
    // the blessing.
    if (!player.temple.mastered)
      sendLetter(context, {
        title: '云上擂主',
        text: '你登上了云上擂台，请收下擂主的奖励。',
        goods: baseOf(context).fightMasterReward,
      });
    player.temple.mastered = true;
  }
  // The pause follows a defeat as well, so the champion rests for 20 seconds after every
  // challenge.
  rest(context);
  progress(context, TaskContent.Arena);
  // champion was read before crown, so this is still the opponent of this fight and not the new
  // titleholder.
  return { result: 0, extra: { arenaPlayerId: champion, fightResult } };
};

// ---- bets

const placeBet: Deed = (context, { value, param }) => {
  const extra = bet(context, whole(value, 0, 1) as 0 | 1, whole(param, 1, MOST_ID));
  progress(context, TaskContent.Bet);
  return { result: 0, extra };
};

const counts: Deed = (context) => ({ result: 0, extra: { count: countsOf(context) } });

const watch: Deed = (context) => {
  // An open event is not enough here: the result is shown only in state 2.
  if (openingOf(context, TemplePart.Guess).state !== 2) throw new Refusal('胜负还没有分晓');
  const fightResult = resultOf(context);
  return { result: 0, extra: { count: countsOf(context), fightResult, round: 0, robotId: pairOf(context) } };
};

/** Event → handlers, by operation number. */
const deeds: Partial<Record<TemplePart, Deed[]>> = {
  [TemplePart.Tasks]: [answer, takeNpcGift],
  [TemplePart.Firework]: [firework(0, WEEKLY_COLORS)],
  [TemplePart.FestivalFirework]: [firework(1, FESTIVAL_COLORS)],
  [TemplePart.FestivalGift]: [takeRedPacket],
  [TemplePart.Arena]: [challenge],
  [TemplePart.Guess]: [counts, placeBet, watch],
};

export const operate: Deed = (context, fields) => {
  const part = whole(fields.id, 1, 100) as TemplePart;
  // The operation number is the position in the event's list, so for Guess 1 means placeBet. A
  // number past the end finds nothing and is refused.
  const deed = deeds[part]?.[whole(fields.operate, 0, 10)];
  if (!deed) throw new Refusal('暂未开放');
  if (context.player.map.mapId !== MAP) throw new Refusal('先到云上灯市来吧');
  if (!openingOf(context, part).state) throw new Refusal('时候还没到');
  return deed(context, fields);
};
