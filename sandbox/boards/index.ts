/*
 * Connects the boards to the server: it opens the first board, answers the player's requests,
 * supplies attributes and equips bots. Requests look up the board or knot through the state
 * helpers, which refuse unknown ones, then check the rules, charge items and change the player's
 * record. A wash may end at once or leave a pending result, which blocks further washes on that
 * board until the player confirms or declines it. A full copy of the boards is pushed on entry, on
 * unlock and on a new day, while other changes travel in replies or smaller messages.
 */
import { nodesOf } from '../../src/modes/valhalla/boards/graph';
import { helps, isNextWashFree, washRow } from '../../src/modes/valhalla/boards/knots';
import { linkRow, placedLinks } from '../../src/modes/valhalla/boards/links';
import { filled } from '../../src/modes/valhalla/boards/placing';
import { BOARDS, Echo, formationOf, LINK, NONE, Node, valuesOf } from '../../src/modes/valhalla/boards/rules';
import { boardAttributes, boardSkills, nextFormation } from '../../src/modes/valhalla/boards/strength';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { list, whole } from '../core/fields';
import { countOf, take } from '../items/counts';
import { conditionsHold } from '../unlock';
import { linkCompose, linkTransform } from './composing';
import { boardFor, changeLinks, isOpen, knotFor, MOST_ID, openBoard, putKnot } from './state';
import { errandClaim, errandRefresh, errandStart, renewTasks, shownTask, tellEnds } from './tasks';
import { mustAsk, washed } from './washing';

const MOST_CHANGES = 200;
/** Bots: level from which they own boards, and links per board. */
const [BEGINS, FOUND] = [40, 40];

/** Gives the first board and some links when the system is unlocked. */
function begin(context: Context): boolean {
  const { boards } = context.player;
  // An existing board makes a second call do nothing, and the false result tells callers that
  // nothing was given.
  if (!isOpen(context) || boards.formation.length) return false;
  openBoard(context, 1);
  const { initialLinks } = context.tables.ValhallaFormationBaseConfig!;
  // Links without a table row are dropped first, since changeLinks would refuse the whole batch
  // because of one of them.
  changeLinks(
    context,
    initialLinks.filter(({ id }) => linkRow(context.tables, id)),
  );
  renewTasks(context);
  return true;
}

function tell(context: Context): void {
  // Tasks are sent separately through shownTask, so the client cannot read the result of a running
  // task too early.
  const { tasks, ...boards } = context.player.boards;
  context.push('boards', { ...boards, tasks: tasks.map((task) => shownTask(task, context.now)) });
}

/** Boards: nodes connected by links, and tasks that heroes perform for rewards. */
export const boards: Feature = {
  prepare(player) {
    player.boards ??= { formation: [], knot: [], knotWash: [], connect: [], tasks: [] };
  },
  entered(context) {
    begin(context);
    if (isOpen(context)) tell(context);
  },
  answered(context, name) {
    if (name === 'unlockSystem' && begin(context)) tell(context);
  },
  newDay(context) {
    if (!isOpen(context)) return undefined;
    // 0 makes the free wash available again; knotWash sets it to 1 when it is used.
    for (const board of context.player.boards.formation) board.echoEffect[Echo.FreeWash] = 0;
    renewTasks(context);
    tell(context);
    return undefined;
  },
  tick: tellEnds,
  attributes: (context) => boardAttributes(context.tables, context.player.boards),
  details(context) {
    const tables = context.tables;
    const { boards } = context.player;
    if (!isOpen(context)) return {};
    return { valhallaFormation: { attr: boardAttributes(tables, boards), skills: boardSkills(tables, boards) } };
  },
  settle(context, chance) {
    // A player who already has a board stops here, so boards are filled once.
    if (!begin(context)) return;
    const tables = context.tables;
    const { boards, level } = context.player;
    // The link level grows by one for every 6 player levels: level 60 gives 20 / 6, so links up to
    // level 3. The lower bound of 1 covers levels near or below 40.
    const kinds = valuesOf(tables.ValhallaFormationConnectItemConfig).filter(
      (link) => link.level <= Math.max(1, (level - BEGINS) / 6),
    );
    // The loop bound at level 60 is 1 + 20 / 8 = 3.5, so at most boards 1 to 3 are filled. It ends
    // earlier when nextFormation names no further board, which is asked only after the current one
    // is filled.
    if (!kinds.length) return;
    // Filling a board needs several player levels.
    for (let id: number | undefined = 1; id && id <= 1 + (level - BEGINS) / 8; id = nextFormation(tables, boards)) {
      // Board 1 already exists because begin opened it; later ones are opened here.
      const board = formationOf(boards, id) ?? openBoard(context, id);
      // The same kind may be drawn repeatedly; changeLinks adds up such duplicates.
      const found = Array.from({ length: FOUND }, () => kinds[Math.floor(chance() * kinds.length)]);
      changeLinks(
        context,
        found.map((link) => ({ id: link.id, count: 1 })),
      );
      board.nodeMap = filled(tables, boards, board).nodeMap;
    }
  },
  arrivals: {
    [LINK](context, id, count) {
      changeLinks(context, [{ id, count }]);
      return { links: [{ id, count }] };
    },
  },
  gm: {
    /** GM command: unlocks the boards, gives `count` links of each kind up to `level`, and raises all knots to `quality`. */
    boards(context, level = '3', count = '10', quality = '0') {
      const { unlocked } = context.player.unlock;
      const upTo = whole(Number(level), 1, 99);
      const many = whole(Number(count), 1, 9999);
      // The client also requests the unlock after the level-up, so this may run twice.
      const isReached = conditionsHold(context, context.row('SystemConfig', BOARDS)?.conditions);
      if (!isReached) throw new Refusal('先输入 level 45');
      if (!unlocked.includes(BOARDS)) unlocked.push(BOARDS);
      begin(context);
      const links = valuesOf(context.tables.ValhallaFormationConnectItemConfig).filter((row) => row.level <= upTo);
      changeLinks(
        context,
        links.map(({ id }) => ({ id, count: many })),
      );
      // Knots already at or above the wanted quality stay as they are. For the others, add is
      // replaced together with the quality, so that it comes from the row of the new quality.
      const row = washRow(context.tables, Number(quality));
      const { knot: knots } = context.player.boards;
      if (row)
        for (const knot of knots.filter((one) => one.quality < row.quality))
          putKnot(context, { ...knot, quality: row.quality, add: row.hitWeight[0][0] });
      tell(context);
    },
  },
  requests: {
    boardSet(context, fields) {
      const tables = context.tables;
      const { boards } = context.player;
      const board = boardFor(context, fields.formation);
      const nodes = list(fields.knots, MOST_CHANGES).map((node) => whole(node, 1, MOST_ID));
      const links = list(fields.connects, MOST_CHANGES).map((link) => whole(link, NONE, MOST_ID));
      // The two lists are read as pairs, so they must have equal lengths.
      if (!nodes.length || nodes.length !== links.length) throw new Refusal('参数错误');
      // Pairs apply one after another and the stock is checked after each placement, so order
      // matters. With a single link lying on A, clearing A and then filling B works, but filling B
      // first counts 2 placed against 1 owned and is refused.
      for (const [i, node] of nodes.entries()) {
        if (nodesOf(tables, board.id)[node]?.type !== Node.Normal) throw new Refusal('这里不能放置阵纹');
        delete board.nodeMap[node];
        if (links[i] === NONE) continue;
        if (!linkRow(tables, links[i])) throw new Refusal('没有这种阵纹');
        board.nodeMap[node] = links[i];
        const owned = boards.connect.find(({ id }) => id === links[i])?.count ?? 0;
        // Counts links on all of the player's boards, not just this one, because they share one
        // stock.
        if (placedLinks(boards).get(links[i])! > owned) throw new Refusal('阵纹数量不足');
      }
      return { formation: board };
    },
    boardElement(context, fields) {
      const board = boardFor(context, fields.formation);
      const element = whole(fields.element, 0, 9);
      if (!context.tables.ValhallaFormationConfig?.[board.id]?.[element]) throw new Refusal('不能切换为这种五行');
      board.element = element;
      return { formation: board.id, element };
    },
    boardOpen(context, fields) {
      const id = whole(fields.formation, 1, MOST_ID);
      const known = formationOf(context.player.boards, id);
      // Asking again for an open board returns it unchanged, so a repeated request cannot add it
      // twice.
      if (known) return { formation: known };
      if (!isOpen(context) || nextFormation(context.tables, context.player.boards) !== id)
        throw new Refusal('法阵总等级不足');
      return { formation: openBoard(context, id) };
    },
    knotWash(context, fields) {
      const tables = context.tables;
      const { boards } = context.player;
      const board = boardFor(context, fields.formation);
      const knot = knotFor(context, board.id, fields.knot);
      const helper = whole(fields.itemId, NONE, MOST_ID);
      const row = washRow(tables, knot.quality);
      if (!row || knot.lock) throw new Refusal('阵眼已锁定，请先解锁');
      // One pending result per board: the reply identifies it by the board's id alone.
      if (boards.knotWash.some(({ mapId }) => mapId === board.id)) throw new Refusal('请先决定是否采用上次洗练的结果');
      if (helper > 0 && !helps(tables, helper, knot)) throw new Refusal('这个道具不适用于当前阵眼的品质');
      // Must be read before the mark is set below, or the wash would no longer count as free.
      const free = isNextWashFree(tables, boards, board.id);
      // The player must have the materials even if none are consumed.
      if (row.washCosts.some(({ id, count }) => countOf(context, id) < count)) throw new Refusal('道具不足');
      // A free wash skips the materials but still uses up the helper item.
      take(context, [...(free ? [] : row.washCosts), ...(helper > 0 ? [{ id: helper, count: 1 }] : [])]);
      if (free) board.echoEffect[Echo.FreeWash] = 1;
      const data = washed(tables, knot, context.random, helper);
      if (!mustAsk(knot, data)) return { data: putKnot(context, data), free };
      // The knot keeps its old values until knotConfirm decides.
      boards.knotWash.push(data);
      return { data, tempId: board.id, free };
    },
    knotConfirm(context, fields) {
      const { boards } = context.player;
      const knot = knotFor(context, fields.formation, fields.knot);
      const found = boards.knotWash.find(({ mapId, id }) => mapId === knot.mapId && id === knot.id);
      if (!found) throw new Refusal('没有等待决定的洗练结果');
      const takes = whole(fields.confirm, 0, 1) === 1;
      // A knot can be locked while a result waits. Refusing before the removal below keeps the
      // result for later, and declining it still works on a locked knot.
      if (takes && knot.lock) throw new Refusal('阵眼已锁定，请先解锁');
      boards.knotWash = boards.knotWash.filter((one) => one !== found);
      return { knot: takes ? putKnot(context, { ...found, lock: knot.lock }) : knot };
    },
    knotLock(context, fields) {
      const knot = knotFor(context, fields.formation, fields.knot);
      return { knot: putKnot(context, { ...knot, lock: fields.lock === true }) };
    },
    linkCompose,
    linkTransform,
    errandStart,
    errandClaim,
    errandRefresh,
  },
};
