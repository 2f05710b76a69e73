/*
 * Tests the boards in two groups. The first calls the rule functions directly with a five-node
 * board and small hand-made tables, so each expected number can be worked out by hand. The second
 * starts one simulated game, changes boards through the client model, lets time pass for the
 * replies, and compares the model with the server's own state. Its tests share that game and run
 * in order: later ones rely on the board, links and items that earlier ones leave behind.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { powerOf } from '../../../../sandbox/core/strength';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { cellAt, idOfCell, placeOfCell } from './cells';
import { awakeNodes, boardLevel, linesOf, nodesInReach } from './graph';
import { echoesOf, effectsOf } from './knots';
import { linkList } from './links';
import { changesBetween, placedByItself } from './placing';
import {
  type BoardsInfo,
  type BoardTables,
  type Formation,
  type Knot,
  Node,
  type NodeRow,
  type SkillRow,
} from './rules';
import { boardAttributes, helpOfSkill, nextFormation, reachedLevels, skillsOfBoard } from './strength';
import { isWanted } from './washing';

/**
 * Ids of the test links. UP opens side 0, DOWN side 3, BOTH and TOP open both; TOP has level 5,
 * the others level 3.
 */
const [UP, DOWN, BOTH, TOP] = [1, 2, 3, 4];
/**
 * Uses the same sides for the adjacent node (`shapeC`) and the nodes a line leads to (`shapeS`),
 * so lines run straight to the neighbour. A test with path nodes has to override `shapeS`.
 */
const node = (id: number, type: Node, sides: Record<number, number[]>, more: Partial<NodeRow> = {}): NodeRow => ({
  ...{ id, mapId: 1, type, x: 5, y: 2 * id },
  shapeC: sides,
  shapeS: sides,
  ...more,
});
/** A column of the start, two normal nodes, a penalty node and a skill node. */
const column = {
  1: node(1, Node.Start, { 3: [2] }),
  2: node(2, Node.Normal, { 0: [1], 3: [3] }, { insertOrder: 1 }),
  3: node(3, Node.Normal, { 0: [2], 3: [4] }, { insertOrder: 2 }),
  4: node(4, Node.Punish, { 0: [3], 3: [5] }, { punishLevel: -2 }),
  5: node(5, Node.Skill, { 0: [4] }),
};
/**
 * Holds just the rows these tests need, hence the cast. Link levels 1, 2, 3 and 5 all give the
 * same attributes, so differences in a result come from the knots and not from the level.
 */
const tables = {
  ValhallaFormationKnotConfig: { 1: column },
  ValhallaFormationConnectShapeConfig: {
    1: { id: 1, connect: [0], dir: 1 },
    2: { id: 2, connect: [3], dir: 1 },
    3: { id: 3, connect: [0, 3], dir: 1 },
  },
  ValhallaFormationConnectItemConfig: {
    [UP]: { id: UP, shape: 1, level: 3 },
    [DOWN]: { id: DOWN, shape: 2, level: 3 },
    [BOTH]: { id: BOTH, shape: 3, level: 3 },
    [TOP]: { id: TOP, shape: 3, level: 5 },
  },
  ValhallaFormationConnectConfig: Object.fromEntries(
    [1, 2, 3, 5].map((level) => [level, { 1: { baseAttrs: { 1: 100 }, extraAttrs: { 2: 10 }, extraAttrsC: [2] } }]),
  ),
  ValhallaFormationKnotWashConfig: { 4: { extraRate: 1500 } },
  ValhallaFormationKnotEntryConfig: { 1: { buff: [1, 2] }, 2: { buff: [3] } },
  ValhallaFormationEntryBuffConfig: {
    1: { type: 4, args: [2, 10_000] },
    2: { type: 1, args: [1, 500] },
    3: { type: 3, args: [4, 2] },
  },
  ValhallaFormationEntryEchoConfig: { 4: { trigger: 1, maxTrigger: 4 } },
  ValhallaFormationConfig: { 1: { 1: { skillGroup: { 5: 9 } } } },
  ValhallaFormationSkillConfig: { 9: { 0: { activeLevel: 0 }, 10: { activeLevel: 10 }, 20: { activeLevel: 20 } } },
  ValhallaFormationBaseConfig: { entryShow: [1, 2], formationUnlock: { 2: 6 } },
} as unknown as BoardTables;

/**
 * A plain knot passes on its link's attributes unchanged: 10,000 is a share of 100%, with no bonus
 * and no entries.
 */
const knot = (id: number, more: Partial<Knot> = {}): Knot => ({
  ...{ mapId: 1, id, quality: 4, add: 10_000, extra: false, lock: false, entries: [] },
  ...more,
});
const board = (nodeMap: Formation['nodeMap'], element = 1): Formation => ({ id: 1, nodeMap, element, echoEffect: [] });
const infoOf = (formation: Formation, more: Partial<BoardsInfo> = {}): BoardsInfo => ({
  ...{ formation: [formation], knot: [knot(2), knot(3)], knotWash: [], connect: [], tasks: [] },
  ...more,
});

describe('board rules', () => {
  test('a point on the board belongs to a cell with a unique number', () => {
    // (5 << 16) | 7 is 327,687. The corner is 5 × 81 − 70 = 335 and 7 × 47 − 60 = 269.
    expect([idOfCell(5, 7), placeOfCell({ x: 5, y: 7 })]).toEqual([327_687, { x: 335, y: 269 }]);
    // Offsets from the corner of the node: its centre, a point to the lower right and one on the
    // left edge. All three are nearer to the centre of this cell than to any neighbour's.
    for (const [dx, dy] of [
      [29, 29],
      [60, 40],
      [0, 10],
    ])
      expect(cellAt(335 + dx, 269 + dy)).toEqual({ x: 5, y: 7 });
    // Moving 94 down from the centre is one whole hexagon, which is two rows, so y goes from 7 to
    // 9. The nearest cell to x = −300 has a negative column and gives null.
    expect([cellAt(335 + 29, 269 + 29 + 94), cellAt(-300, 0)]).toEqual([{ x: 5, y: 9 }, null]);
  });

  // In the last case both links have level 3 and the active penalty node takes 2 from each, so the
  // level is 1 + 1 = 2. Node 5 becomes active too, because nodes other than normal ones are open
  // on every side.
  test.each<[string, Formation['nodeMap'], awake: number[], edge: number[], level: number]>([
    ['an empty board', {}, [1], [2], 0],
    ['a link that does not connect to the start is inactive', { 2: DOWN }, [1], [], 0],
    ['a connected link makes the next empty node available', { 2: BOTH }, [1, 2], [3], 3],
    ['a link that does not connect back is inactive', { 2: BOTH, 3: DOWN }, [1, 2], [], 3],
    ['a chain that ends before the penalty node', { 2: BOTH, 3: UP }, [1, 2, 3], [], 6],
    [
      'a chain that activates the penalty node reduces the levels, but not below 1',
      { 2: BOTH, 3: BOTH },
      [1, 2, 3, 4, 5],
      [],
      2,
    ],
  ])('%s', (_name, nodeMap, awake, edge, level) => {
    const own = board(nodeMap);
    expect([awakeNodes(tables, own), nodesInReach(tables, own), boardLevel(tables, own)]).toEqual([awake, edge, level]);
  });

  test('lines pass through path nodes if a node at their other end connects back', () => {
    // The start is next to path node 2, but its lines lead to nodes 3 and 4 behind it. This
    // difference between `shapeC` and `shapeS` is what makes `linesOf` search for a route.
    const paths = {
      1: node(1, Node.Start, { 3: [2] }, { shapeS: { 3: [3, 4] } }),
      2: node(2, Node.Path, { 0: [1], 2: [3], 4: [4] }),
      3: node(3, Node.Normal, { 5: [2] }),
      4: node(4, Node.Skill, { 1: [2] }),
    };
    const own = { ...tables, ValhallaFormationKnotConfig: { 1: paths } };
    // Sorts the sides, since their order in the set depends on the order in which the routes were
    // found.
    const lines = (nodeMap: Formation['nodeMap']) =>
      Object.fromEntries([...linesOf(own, board(nodeMap))].map(([id, sides]) => [id, [...sides].sort()]));
    // UP on node 3 opens side 0, but the path arrives at side 5, so that branch is dropped along
    // with the sides drawn while trying it. Skill node 4 is open everywhere and gets its line.
    expect(lines({ 3: UP })).toEqual({ 1: [3], 2: [0, 4], 4: [1] });
    // Now the same link opens side 5. Node 3 connects back, and path node 2 gains side 2.
    const joined = {
      ...own,
      ValhallaFormationConnectShapeConfig: { 1: { id: 1, connect: [5], dir: 1 } },
    } as typeof own;
    expect([...linesOf(joined, board({ 3: UP })).get(2)!].sort()).toEqual([0, 2, 4]);
  });

  test('a knot transmits its share, increased by its bonus and its entries', () => {
    const info = infoOf(board({ 2: BOTH }), { knot: [knot(2, { add: 9000, extra: true })] });
    // The share is 9000 plus the bonus of 1500 for quality 4, so 105%: 100 becomes 105 and 10
    // becomes 10.5.
    expect(boardAttributes(tables, info)).toEqual({ 1: 105, 2: 10.5 });
    const resonant = knot(2, { entries: [{ id: 1, param: {} }] });
    // An entry doubles the share on a board of its own element.
    expect([1, 2].map((element) => effectsOf(tables, resonant, element).shares[1])).toEqual([500, 1000]);
  });

  test('a board skill gives attributes and hero levels; unknown effects do nothing', () => {
    // Type 1 adds 100 to attribute 5 and type 2 adds 4 levels to hero 3. Type 3 stands for an
    // unknown effect and must leave no trace in the result.
    const effects = { 1: { type: 1, args: [5, 100] }, 2: { type: 2, args: [3, 4] }, 3: { type: 3, args: [5, 7, 9] } };
    const own = { ...tables, ValhallaFormationTBBuffConfig: effects };
    const skill = { type: 1, skillId: [1, 2, 3] } as SkillRow;
    expect(helpOfSkill(own, skill)).toEqual({ attributes: { 5: 100 }, heroes: { 3: 4 } });
  });

  test('skills rise with the level of the board, and echoes of active nodes lower their requirements', () => {
    const entries = [
      { id: 2, param: {} },
      { id: 2, param: {} },
    ];
    const own = board({ 2: TOP, 3: TOP });
    const info = infoOf(own, { knot: [knot(2, { entries })] });
    // Both links have level 5 and lose 2 to the penalty node, giving 3 + 3 = 6. The two equal
    // entries add 2 each to echo 4.
    expect([boardLevel(tables, own), echoesOf(tables, info, own)]).toEqual([6, { 4: 4 }]);
    // The board's level of 6 is 4 short of the skill level that needs 10, and the echoes make up
    // exactly that. Levels 0 and 10 are reached, 20 is not.
    expect([reachedLevels(tables, info, own, 9).length, skillsOfBoard(tables, info, own)]).toEqual([2, { 9: 10 }]);
    // Without a link on node 2 the chain breaks at once. The knot's echoes no longer count, and
    // skill node 5 is inactive, so not even the skill level with requirement 0 is given.
    const asleep = board({ 3: TOP });
    expect([echoesOf(tables, info, asleep), skillsOfBoard(tables, info, asleep)]).toEqual([{}, {}]);
    expect([nextFormation(tables, info), nextFormation(tables, infoOf(asleep))]).toEqual([2, undefined]);
  });

  test('the bag lists free links before placed ones, and better links first', () => {
    const connect = [
      { id: UP, count: 1 },
      { id: BOTH, count: 3 },
      { id: TOP, count: 1 },
    ];
    // `connect` counts placed links as well: of three BOTH one is on node 2, which leaves two
    // free. Placed links have negative ids, and the only TOP appears just as −TOP.
    expect(linkList(infoOf(board({ 2: BOTH, 3: TOP }), { connect }))).toEqual([
      ...[
        { id: BOTH, count: 2 },
        { id: UP, count: 1 },
      ],
      ...[
        { id: -TOP, count: 1 },
        { id: -BOTH, count: 1 },
      ],
    ]);
  });

  test('automatic filling avoids activating penalty nodes, and puts the best link on the best knot', () => {
    const connect = [
      { id: TOP, count: 2 },
      { id: BOTH, count: 1 },
      { id: UP, count: 1 },
    ];
    const fill = (own: Formation, more: Partial<BoardsInfo> = {}) =>
      placedByItself(tables, infoOf(own, { connect, ...more }), own);
    // Node 3 gets UP although a second TOP is free, because TOP would open side 3 towards the
    // penalty node.
    expect(fill(board({}))).toEqual({ 2: TOP, 3: UP });
    // If no link fits in all directions, the one with the most connections is used.
    expect(fill(board({}), { connect: [{ id: UP, count: 2 }] })[2]).toBe(UP);
    // Placed links keep their shape, and a link of the same level does not replace them.
    expect(fill(board({ 2: BOTH, 3: UP }))).toEqual({ 2: TOP, 3: UP });
    // There is one link of each kind and the better knot is on node 3, so the two links have to
    // change places.
    const before = { 2: TOP, 3: BOTH };
    const after = fill(board(before), {
      connect: [
        { id: TOP, count: 1 },
        { id: BOTH, count: 1 },
      ],
      knot: [knot(2, { add: 8000 }), knot(3, { add: 12_000 })],
    });
    expect(after).toEqual({ 2: BOTH, 3: TOP });
    // All removals, marked −1, come before the placements. With single copies, each link must be
    // off its old node before it can go on the new one.
    expect(changesBetween(before, after)).toEqual({ nodes: [2, 3, 2, 3], items: [-1, -1, BOTH, TOP] });
    expect(changesBetween(before, before).nodes).toEqual([]);
    // An unreachable link is removed from its node before it is placed on another one.
    const moved = fill(board({ 3: BOTH }), { connect: [{ id: BOTH, count: 1 }] });
    expect(moved).toEqual({ 2: BOTH });
    expect(changesBetween({ 3: BOTH }, moved)).toEqual({ nodes: [3, 2], items: [-1, BOTH] });
  });

  test('automatic washing stops at the requested result', () => {
    const setting = {
      valhalla_formation_wash_quality: 4,
      valhalla_formation_wash_match_attr: false,
      valhalla_formation_wash_special_attr: false,
      valhalla_formation_wash_base_attr_value: { isSelected: true, value: 5000 },
    };
    // The knot has the extra share in every case, so that only the settings decide whether it
    // counts.
    const ends = (quality: number, add: number, more = {}) =>
      isWanted(tables, { ...setting, ...more }, knot(2, { quality, add, extra: true }));
    // The base value is inclusive: 5000 is enough and 4999 is not. A quality below the requested
    // one fails however high the value is.
    expect([ends(4, 4999), ends(4, 5000), ends(3, 9000)]).toEqual([false, true, false]);
    // The extra share is an alternative to the base value, so 4999 is now accepted.
    expect(ends(4, 4999, { valhalla_formation_wash_match_attr: true })).toBe(true);
    expect(ends(4, 1, { valhalla_formation_wash_base_attr_value: { isSelected: false, value: 5000 } })).toBe(true);
  });
});

describe('with the server', () => {
  let playing: Playing;
  const model = () => GameModules.ValhallaFormationModel;
  // Runs once for the whole group. Item 229 is the one that washing spends, counted below as
  // `SAND`.
  beforeAll(async () => {
    playing = await startPlaying();
    await playing.gm('level 45');
    await playing.gm('boards 3 6');
    await playing.gm('give 229 500');
  });

  test('the first board is unlocked, can be filled automatically, and unlocks the next one', async () => {
    expect([model().isUnlockFormation(), model().isFormationLock(2)]).toEqual([true, true]);
    model().autoAllPlace(1);
    await playing.pass(2);
    expect(model().isHasUnplacedNode(1)).toBe(false);
    expect(model().isFormationUnlock(2)).toBe(true);
    // Compares the links of both boards on the server with those in the model, which also proves
    // that the server has exactly two boards.
    expect(playing.me.boards.formation.map(({ nodeMap }) => nodeMap)).toEqual(
      [1, 2].map((id) => model().getFormationNodeInfo(id)),
    );
    expect(model().getAttrs()[1]).toBeGreaterThan(0);
    expect(registry.get('ValhallaFormationModel')?.Auto_Wash).toBe(false);
  });

  test('a board whose unlock request was not answered is unlocked with the next update', async () => {
    const { boards } = playing.me;
    // Takes the second board and its knots away on the server only. The update after the command
    // then makes the model ask for the unlock again.
    boards.formation = boards.formation.slice(0, 1);
    boards.knot = boards.knot.filter(({ mapId }) => mapId === 1);
    await playing.gm('boards 1 1');
    await playing.pass(1);
    expect([model().isFormationUnlock(2), boards.formation.length]).toEqual([true, 2]);
  });

  test('after every change on a board client and server compute the same power', async () => {
    const power = () => GameModules.RoleModel.calAllPower();
    const seen = [power()];
    for (const change of [
      () => model().sendFormationSwitchElement(1, 2),
      () => model().sendFormationKnotWash(1, 3),
      () => model().autoAllTakeOff(1),
      () => model().autoAllPlace(2),
    ]) {
      change();
      await playing.pass(2);
      expect(power()).toBe(powerOf(playing.context()));
      seen.push(power());
    }
    // Of the five values at least four must differ. Otherwise the comparison above could succeed
    // with changes that had no effect.
    expect(new Set(seen).size).toBeGreaterThan(3);
    // Fills the first board again, which was emptied above.
    model().autoAllPlace(1);
    await playing.pass(1);
  });

  describe('washing knots', () => {
    const [FORMATION, NODE, SAND] = [1, 3, 229];
    const auto = () => registry.get('ValhallaFormationModel')!;
    const setting = () => registry.get('OpenBoxAutoSettingModel')!.autoConfig;
    const sand = () => GameModules.ItemModel.GetItemCount(SAND);
    // Looks the knot up in the server's state on each call. `put` therefore changes the server
    // alone, and the model learns of it with the next update.
    const knotThere = () => playing.me.boards.knot.find(({ mapId, id }) => mapId === FORMATION && id === NODE)!;
    const put = (changes: Partial<Knot>) => Object.assign(knotThere(), changes);
    const trouble = (knotWash: 'refused' | 'silent'): void => {
      playing.server.trouble = { knotWash };
    };
    const agree = () =>
      expect([model().getNodeData(FORMATION, NODE), model().getNodeDataByFormationId(FORMATION)]).toEqual([
        knotThere(),
        playing.me.boards.knotWash[0] ?? null,
      ]);
    // Answers a waiting result, if there is one: 0 discards it, 1 accepts it.
    const decide = async (confirm: number) => {
      if (model().getNodeDataByFormationId(FORMATION)) model().sendFormationKnotWashConfirm(FORMATION, NODE, confirm);
      await playing.pass(1);
    };

    test('automatic washing continues until the requested result and then stops', async () => {
      Object.assign(setting(), { valhalla_formation_wash_quality: 4 });
      const before = sand();
      // The second call returns false because washing is already running.
      expect([model().openAutoWash(FORMATION, NODE), model().openAutoWash(FORMATION, NODE)]).toEqual([true, false]);
      // Ends at the wanted result, or after 200 rounds so that bad luck cannot hang the test.
      for (let i = 0; i < 200 && !auto().IsHasAutoWash; i++) {
        await playing.pass(1);
        // A worse result waits for a decision and stops the washing. Discard it and start again.
        if (auto().Auto_Wash || auto().IsHasAutoWash) continue;
        await decide(0);
        model().openAutoWash(FORMATION, NODE);
      }
      expect([auto().Auto_Wash, knotThere().quality]).toEqual([false, 4]);
      const spent = before - sand();
      // Lets more time pass to prove that nothing is spent after the stop.
      await playing.pass(5);
      expect([spent > 0, before - sand()]).toEqual([true, spent]);
      agree();
      model().setHasAutoWash(false);
    });

    test.each<[string, () => void]>([
      ['the player stops it during a request', () => model().closeAutoWash()],
      ['the server refuses', () => trouble('refused')],
      ['there is no reply', () => trouble('silent')],
      ['the knot is locked during a request', () => void model().sendKnotLock(FORMATION, NODE, true)],
      ['the connection is lost', () => GameModules.OnSocketClose()],
    ])('%s: automatic washing stops and can be started again', async (_name, happens) => {
      // Asks for a higher quality than before, so that the event below and not a good result
      // should end the washing.
      Object.assign(setting(), { valhalla_formation_wash_quality: 9 });
      await decide(0);
      expect(model().openAutoWash(FORMATION, NODE)).toBe(true);
      // Short enough that the request is still under way when the event happens.
      await playing.pass(0.1);
      happens();
      await playing.pass(20);
      expect(auto().Auto_Wash).toBe(false);
      playing.server.trouble = {};
      const left = sand();
      await playing.pass(3);
      expect(sand()).toBe(left);
      // Undoes the lock of that one case, and then any waiting result is discarded, since either
      // would block the restart.
      if (knotThere().lock) model().sendKnotLock(FORMATION, NODE, false);
      await decide(0);
      agree();
      expect(model().openAutoWash(FORMATION, NODE)).toBe(true);
      model().closeAutoWash();
      await playing.pass(1);
    });

    test('a worse result waits for a decision, blocks further washing, and locking keeps the old knot', async () => {
      await decide(0);
      put({ quality: 7, lock: false });
      // The waiting result is a copy of the knot with a lower quality, written directly to the
      // server; the command then brings it to the model.
      playing.me.boards.knotWash = [{ ...knotThere(), quality: 6 }];
      await playing.gm('boards 1 1');
      expect(model().openAutoWash(FORMATION, NODE)).toBe(false);
      model().sendKnotLock(FORMATION, NODE, true);
      await playing.pass(1);
      // Accepting has no effect on a locked knot: quality 7 stays and the result keeps waiting.
      // Discarding it still works.
      await decide(1);
      expect([knotThere().quality, playing.me.boards.knotWash.length]).toEqual([7, 1]);
      await decide(0);
      expect([knotThere().quality, playing.me.boards.knotWash.length]).toEqual([7, 0]);
      agree();
    });
  });
});
