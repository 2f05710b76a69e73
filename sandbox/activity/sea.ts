import type { Bottle } from '../../src/activity/vortex/messages';
import type { BottleRules } from '../../src/activity/vortex/rows';
import { peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { text } from '../core/fields';
import { pick } from '../core/pick';
import { isClean } from '../core/words';
import type { Run } from './Kind';

/** A bottle in the sea. */
export interface Afloat extends Bottle {
  id: number;
  writer: string;
  /** Scheduled reactions of bots: a like each, with an optional comment. */
  to: { at: number; name: string; says?: string }[];
}

declare module '../core/records' {
  interface World {
    /** Id of the last bottle, and the time at which a bot threw the last one. */
    sea?: { last: number; at: number };
  }
}

const MOST = 200;
const MOST_COMMENTS = 20;
const [MINUTE, HOUR] = [60_000, 3_600_000];
/** Interval in ms at which bots throw bottles, and the initial number of bottles. */
const [OTHERS_THROW, FIRST] = [10 * MINUTE, 24];
/** Probability of finding an own bottle, if there is one, and a story bottle. */
const [OWN, STORY] = [0.25, 0.25];
const NAMELESS = '无名修士';

const LINES = [
  '今日钓起一条金尾鲤，又放了回去。愿它记得我。',
  '若你捞到这只瓶子，抬头看看，我们看的是同一轮月亮。',
  '渡劫失败第三次。写在这里，就算扔掉了。',
  '有没有人知道竹影溪的鳜鱼爱吃什么？',
  '师兄说钓鱼能静心。我钓了一天，只想骂鱼。',
  '祝捡到这只瓶子的人，下一竿就是传说。',
  '攒了三个月的灵石，今天全换了鱼饵。不后悔。',
  '我家的鹤把我的午饭吃了，还嫌咸。',
  '海的那边是不是也有人在等浮漂动一下？',
  '此瓶随潮而去，替我看看远方。',
  '昨夜风大，木筏漂到了别人的梦里。',
  '第一次写信给陌生人，不知道说什么，就说声早安吧。',
];
const ANSWERS = [
  '同感！',
  '祝你好运',
  '看完笑了好久',
  '我也是这么想的',
  '下次一起钓鱼吧',
  '收到啦，一切都好',
  '写得真好',
];

/** Reads a player's text. Refuses it if it is empty, too long or has forbidden words. */
export function wordsIn(content: unknown, most: number): string {
  const words = text(content, 4 * most)
    .replace(/\p{C}/gu, ' ')
    .trim();
  if (!words) throw new Refusal('先写点什么吧');
  if (words.length > most) throw new Refusal('写得太长了');
  if (!isClean(words)) throw new Refusal('这些话不能写给别人看');
  return words;
}

/** All bottles by id, for changes. Each is a member of its own, so that a comment does not write all others. */
export function bottlesIn({ server: { stores }, worldId }: WorldContext): Record<number, Afloat> {
  const store = stores.of<Record<number, Afloat>>('bottles');
  store.lend(worldId);
  return store.get(worldId) ?? store.add(worldId, {});
}

const someone = (context: Context): string => pick(context.random, peopleOf(context.server, context.world)).name;

function float(context: Context, bottle: Pick<Afloat, 'writer' | 'title' | 'content'>, more: Partial<Afloat> = {}) {
  const id = ++context.world.sea!.last;
  const bottles = bottlesIn(context);
  bottles[id] = { id, textId: 0, score: 0, titles: [], contents: [], to: [], ...bottle, ...more };
  for (const old of Object.keys(bottles).map(Number).slice(0, -MOST)) delete bottles[old];
}

/** Applies the actions of bots since the last call, then returns all bottles. `applauded` is called with the writer of each liked bottle. */
export function seaOf(context: Context, applauded: (writer: string) => void): Afloat[] {
  const { world, now, random } = context;
  world.sea ??= { last: 0, at: now - FIRST * OTHERS_THROW };
  const { sea } = world;
  // Limit the work after a long downtime.
  sea.at = Math.max(sea.at, now - MOST * OTHERS_THROW);
  for (; sea.at + OTHERS_THROW <= now; sea.at += OTHERS_THROW)
    float(
      context,
      { writer: '', title: someone(context), content: pick(random, LINES) },
      { score: Math.floor(12 * random()) },
    );
  const bottles = Object.values(bottlesIn(context));
  for (const bottle of bottles) {
    const due = bottle.to.filter(({ at }) => at <= now);
    if (!due.length) continue;
    bottle.to = bottle.to.filter(({ at }) => at > now);
    for (const { name, says } of due) {
      bottle.score++;
      applauded(bottle.writer);
      if (says) comment(bottle, name, says);
    }
  }
  return bottles;
}

export function comment(bottle: Bottle, name: string, says: string): void {
  bottle.titles.push(name || NAMELESS);
  bottle.contents.push(says);
  if (bottle.titles.length <= MOST_COMMENTS) return;
  bottle.titles.shift();
  bottle.contents.shift();
}

/** Adds a player's bottle and schedules reactions of bots within one hour. */
export function throwBottle(context: Context, content: string): void {
  const { now, random, player } = context;
  const readers = 2 + Math.floor(4 * random());
  const to = Array.from({ length: readers }, () => ({
    at: now + 3 * MINUTE + Math.floor((HOUR - 5 * MINUTE) * random()),
    name: someone(context),
    ...(random() < 0.5 && { says: pick(random, ANSWERS) }),
  }));
  float(context, { writer: player.id, title: player.name || NAMELESS, content }, { to });
}

/** Picks a bottle of another player, a story, or an own bottle. */
export function findBottle(context: Context, bottles: readonly Afloat[]): Afloat | { story: number } {
  const { random, player, tables } = context;
  const own = bottles.filter(({ writer }) => writer === player.id);
  if (own.length && random() < OWN) return pick(random, own);
  const stories = Object.keys(tables.Activity33TextConfig ?? {}).map(Number);
  const others = bottles.filter(({ writer }) => writer !== player.id);
  if (stories.length && (!others.length || random() < STORY)) return { story: pick(random, stories) };
  return pick(random, others.length ? others : own);
}

export const bottleRules = ({ context }: Run): BottleRules => {
  const rules = context.tables.Activity33BaseConfig;
  if (!rules) throw new Refusal('暂未开放');
  return rules;
};
