import { registry } from '../../../src/core/modules/registry';
import { Button, type Container, type DisplayObject } from '../../../src/engine';
import type { Place } from './Finger';
import { lookOf, partsIn, wordsOf } from './screen';

// How players play the mini games. Like a person, they see only what is on the screen.

/** A touch, or a drag to another place. Without a place, the player only watches. */
export interface Move {
  from?: Place;
  to?: Place;
  /** Time in seconds until the finger moves, for example because it lifts a card, and until it lets go. */
  rests?: number;
  stays?: number;
  /** Time in seconds until the next look at the game. */
  waits?: number;
}
/** Decides what to do next in the window of a game. Without an idea, the player touches any place. */
export type Skill = (window: DisplayObject) => Move | undefined;

interface Thing extends Place {
  part: Container;
  words: string;
  look: string;
  rotation: number;
  /** The number that it shows. */
  count: number;
}

/** Names of the figures in a part, such as those of defenders. */
const figuresIn = (part: DisplayObject): string =>
  partsIn(part)
    .map((one) => (one as { res?: string }).res ?? '')
    .join('');

/** The visible things of a kind, at the points where they stand. */
const thingsIn = (window: DisplayObject, kind: string | ((part: DisplayObject) => unknown)): Thing[] =>
  partsIn(window)
    .filter(typeof kind === 'string' ? (part) => registry.nameOf(part) === kind : kind)
    .map((part) => ({
      part: part as Container,
      ...part.localToGlobal(0, 0),
      rotation: part.rotation,
      words: wordsOf(part),
      look: `${lookOf(part)}${figuresIn(part)}`,
      count: countOn(part),
    }));

function countOn(part: DisplayObject): number {
  const [, digits, unit] = /([\d.]+)([万亿]?)/.exec(wordsOf(part)) ?? [];
  return Number(digits) * (unit === '亿' ? 1e8 : unit ? 1e4 : 1);
}

const middleOf = ({ part }: Thing): Place => part.localToGlobal(part.width / 2, part.height / 2);
const far = (one: Place, other: Place): number => Math.hypot(one.x - other.x, one.y - other.y);
const anyOf = <Item>(items: readonly Item[]): Item | undefined => items[Math.floor(Math.random() * items.length)];

/** Distance in px at which enemies are dangerous, and time in seconds until the player looks again. */
const [NEAR, GLANCE] = [300, 0.2];

/** Walks with the joystick to the nearest find or weaker enemy, and away from the others. */
const walk =
  (player: string, find: string, enemy: string): Skill =>
  (window) => {
    const middle = { x: window.width / 2, y: window.height / 2 };
    const nearest = (things: readonly Thing[], to: Place): Thing | undefined =>
      things.toSorted((one, other) => far(one, to) - far(other, to))[0];
    const me = nearest(thingsIn(window, player), middle) ?? { ...middle, count: 0 };
    const others = thingsIn(window, enemy).filter((one) => far(one, me) > 1);
    const isWeaker = ({ count }: Thing) => count < me.count;
    const way = { x: 0, y: 0 };
    const add = ({ x, y }: Place, weight: number): void => {
      way.x += (x - me.x) * weight;
      way.y += (y - me.y) * weight;
    };
    for (const one of others) if (!isWeaker(one) && far(one, me) < NEAR) add(one, -90 / far(one, me) ** 2);
    const goal = nearest([...thingsIn(window, find), ...others.filter(isWeaker)], me);
    if (goal) add(goal, 0.5 / (far(goal, me) || 1));
    const hasGoal = way.x || way.y;
    const angle = hasGoal ? Math.atan2(way.y, way.x) : Math.random() * 2 * Math.PI;
    const from = { x: middle.x, y: window.height * 0.75 };
    const to = { x: from.x + 90 * Math.cos(angle), y: from.y + 90 * Math.sin(angle) };
    return { from, to, rests: 0, stays: hasGoal ? GLANCE : 2 };
  };

/** Directions in which a player can walk, and distances in px at which he imagines himself there. */
const WAYS = Array.from({ length: 16 }, (_, i) => ({ x: Math.cos((i * Math.PI) / 8), y: Math.sin((i * Math.PI) / 8) }));
const AHEAD = [60, 130, 210, 300];
/** Distance in px at which enemies hurt the player soon, and how fast they are compared with him. */
const [TOUCHES, PURSUIT] = [130, 0.35];

/** A monster, or one of its projectiles, which are darker than the player's. */
const isDanger = (part: DisplayObject): boolean =>
  registry.nameOf(part) === 'SurviveEnemyBase' || !!(part as { kind?: { isEnemy?: boolean } }).kind?.isEnemy;

/** Walks through the gaps between monsters and their projectiles, and gathers what the defeated ones have dropped. */
const mow = (): Skill => {
  let last = WAYS[0];
  return (window) => {
    const [me] = thingsIn(window, 'SurvivePlayerEntity');
    if (!me) return undefined;
    const around = (kind: Parameters<typeof thingsIn>[1]) =>
      thingsIn(window, kind)
        .map(({ x, y }) => ({ x: x - me.x, y: y - me.y }))
        .filter(({ x, y }) => Math.abs(x) < window.width / 2 && Math.abs(y) < window.height / 2);
    const dangers = around(isDanger);
    const drops = around('SurviveFallProp');
    const worth = (way: Place): number => {
      let sum = 0.5 * (way.x * last.x + way.y * last.y);
      for (const ahead of AHEAD)
        for (const one of dangers) {
          const room = far(one, { x: way.x * ahead, y: way.y * ahead }) - ahead * PURSUIT;
          if (room < TOUCHES) sum -= 10 * (1 - ahead / 400) * (1 - Math.max(0, room) / TOUCHES) ** 2;
        }
      for (const { x, y } of drops) {
        const distance = Math.hypot(x, y) + 1;
        sum += (150 * (way.x * x + way.y * y)) / distance / (distance + 60);
      }
      return sum;
    };
    const rated = WAYS.map((way) => ({ way, worth: worth(way) }));
    last = rated.sort((one, other) => other.worth - one.worth)[0].way;
    const from = { x: window.width / 2, y: window.height * 0.75 };
    return { from, to: { x: from.x + 90 * last.x, y: from.y + 90 * last.y }, rests: 0, stays: GLANCE };
  };
};

/** Skills that defeat crowds while the player runs away, the best first. */
const FAVOURITES = ['炽焰吐息', '流火弹', '连珠火', '环身火轮', '天降流石', '御火', '迅捷', '青焰外环'];

/** Learns one of the favourite skills, or improves it. */
const learn: Skill = (window) => {
  const offered = thingsIn(window, 'SuviveSelectSkillCell');
  const favourite = FAVOURITES.map((name) => offered.find(({ words }) => words.includes(name))).find(Boolean);
  const chosen = favourite ?? anyOf(offered);
  return chosen && { from: { x: chosen.x + 40, y: chosen.y + 40 } };
};

/** How often the hero takes equipment although he has not looked around for weaker enemies once more. */
const TAKES = 0.15;

/** Fights the weakest enemy first. Equipment multiplies the hero's own number, so it comes last. */
const conquer: Skill = (window) => {
  const [hero] = thingsIn(window, 'PlayingPlayerEntity');
  const seen = thingsIn(window, 'HeroRoadMapEntity').filter(({ y }) => y > 100 && y < window.height);
  const isEquip = ({ look }: Thing) => look.includes('×');
  // Gifts lie behind enemies that are about as strong.
  const risk = ({ look, count }: Thing) => (look.includes('+') ? 2.5 * count : count);
  const weaker = seen.filter((one) => !isEquip(one) && risk(one) <= hero.count);
  const [next = Math.random() < TAKES ? seen.find(isEquip) : undefined] = weaker.sort((a, b) => risk(a) - risk(b));
  if (next) return { from: next };
  const from = { x: window.width / 2, y: window.height / 2 };
  return { from, to: { x: from.x, y: from.y + (Math.random() < 0.5 ? 400 : -400) } };
};

/** Releases a weapon that nothing blocks. Weapons leave to the left or downwards. */
const release: Skill = (window) => {
  const weapons = thingsIn(window, 'ExorciseEquipItem');
  const isFree = ({ x, y, rotation }: Thing) =>
    !weapons.some((other) =>
      rotation < 0 ? other.x < x && Math.abs(other.y - y) < 40 : other.y > y && Math.abs(other.x - x) < 40,
    );
  const from = anyOf(weapons.filter(isFree)) ?? anyOf(weapons);
  return from && { from };
};

/** Drags people from the row at the bottom to their places, and remembers where each belongs. */
const arrange = (): Skill => {
  const homes = new Map<string, string>();
  const wrong = new Set<string>();
  let last: { name: string; at: string } | undefined;
  return (window) => {
    const cards = thingsIn(window, 'RelativeNetworkItem').map((card) => ({ ...card, x: card.x + 54, y: card.y + 67 }));
    const row = cards.filter(({ y }) => y > window.height - 276);
    if (last && row.some(({ words }) => words === last?.name)) wrong.add(`${last.name} ${last.at}`);
    else if (last) homes.set(last.name, last.at);
    const moves = row
      .filter(({ x }) => x > 0 && x < window.width)
      .flatMap((from) =>
        cards.flatMap((to) => {
          const at = `${Math.round(to.x)} ${Math.round(to.y)}`;
          const canBe = !to.words && !wrong.has(`${from.words} ${at}`);
          return canBe ? [{ from, to, at, isSure: homes.get(from.words) === at, rests: 0.5 }] : [];
        }),
      );
    const move = moves.find(({ isSure }) => isSure) ?? anyOf(moves);
    last = move && { name: move.from.words, at: move.at };
    return move;
  };
};

/** The button with a caption or picture. */
const button = (window: DisplayObject, caption: string): Move | undefined => {
  const fits = (part: DisplayObject) => wordsOf(part).startsWith(caption) || lookOf(part).startsWith(caption);
  const found = partsIn(window).find((part) => part instanceof Button && fits(part));
  return found && { from: found.localToGlobal(found.width / 2, found.height / 2) };
};

/** How often the player begins a fight although there may be room for another fighter. */
const BEGINS = 0.07;
/** Lets the game go on for some seconds. */
const WATCHES: Move = { waits: 5 };

/** Places fighters on free fields, then begins the fight, and skips it. */
const lineUp: Skill = (window) => {
  const begin = button(window, '开战');
  if (!begin) return button(window, '跳过') ?? WATCHES;
  const from = anyOf(thingsIn(window, 'TeamFightBattlePanelHeroCell').filter(({ words }) => !words.includes('已上阵')));
  const to = anyOf(thingsIn(window, 'TeamFightHexTileCell').filter(({ look }) => look.includes('grid_b')));
  if (!from || !to || Math.random() < BEGINS) return begin;
  return { from: { x: from.x + 50, y: from.y + 50 }, to, rests: 0.5 };
};

/** Raises heroes on the ship, takes others on board, and saves coins in between. */
const crew: Skill = (window) => {
  const cards = thingsIn(window, 'DoubleTowerHeroHeadCell').map((card) => ({
    ...card,
    x: card.x + 74,
    y: card.y + 100,
  }));
  const raised = cards.find(({ words }) => words.includes('升至'));
  if (raised) return { from: raised };
  const wish = Math.random();
  const card = anyOf(cards);
  if (wish < 0.4 && card) return { from: card };
  return (wish < 0.6 ? button(window, '升级') : wish < 0.7 ? button(window, '换牌') : undefined) ?? { waits: 2 };
};

/** Takes tiles that complete a group of three in the row at the bottom, or at least can do so next. */
const collect: Skill = (window) => {
  const tiles = thingsIn(window, 'SearchTreasureBlock').map((tile) => ({ ...tile, x: tile.x + 40, y: tile.y + 44 }));
  // Covered tiles are grey.
  const isFree = ({ part }: Thing) => (part.getChildAt(0) as { tint?: number }).tint === 0xffffff;
  const inRow = tiles.filter(({ y }) => y > window.height * 0.72);
  const free = tiles.filter((tile) => !inRow.includes(tile) && isFree(tile));
  const worth = ({ look }: Thing) => {
    const [taken, others] = [inRow, free].map((list) => list.filter((other) => other.look === look).length);
    return (taken + others > 2 ? 100 : 0) + 10 * taken + Math.random();
  };
  const [from] = free.sort((one, other) => worth(other) - worth(one));
  if (!from) return undefined;
  const isFull = inRow.length > 4 && worth(from) < 100 && Math.random() < 0.5;
  const tool = anyOf(['yichu', 'daluan', 'chehui'])!;
  return (isFull && button(window, `treasure_btn_${tool}_png`)) || { from };
};

const SOON: Move = { waits: 0.1 };

/** Throws the hook when it points at something. */
const fish: Skill = (window) => {
  const pictures = thingsIn(window, 'Image');
  const [knot, hook] = ['knot', 'hook'].map((name) => pictures.find(({ look }) => look === `hdmz_${name}_png`));
  if (!knot || !hook) return undefined;
  const angleTo = ({ x, y }: Place) => Math.atan2(y - knot.y, x - knot.x);
  const isAimed = (thing: Thing) => Math.abs(angleTo(thing) - angleTo(hook)) < 0.07;
  if (!thingsIn(window, 'GoldenMinerMineItem').some(isAimed)) return SOON;
  return { from: { x: window.width / 2, y: window.height * 0.8 } };
};

/** Flies through the gaps between the pillars: each touch lifts the rider. */
const fly: Skill = (window) => {
  const [rider] = thingsIn(window, 'RoleShowSpine');
  if (!rider) return undefined;
  const [gap] = thingsIn(window, 'FlappyManPipeView')
    .filter(({ x }) => x > rider.x - 70)
    .sort((one, other) => one.x - other.x);
  if (rider.y < (gap?.y ?? window.height / 2) + 20) return SOON;
  return { from: { x: window.width / 2, y: window.height / 2 }, rests: 0, waits: 0 };
};

/** Distance in px between two cells of the board, their number in a row, and height in px of a lifted block above the finger. */
const [CELL, CELLS, LIFT] = [62, 10, 110];

/** Rows and columns of the blocks' cells that lie in a part, counted from a corner. */
const cellsFrom = ({ x, y }: Place, part: DisplayObject, size = CELL): { row: number; col: number }[] =>
  thingsIn(part, (one) => /^hyaxc_cell_\d+_png$/.test(lookOf(one))).map((cell) => ({
    row: Math.round((cell.y - y) / size),
    col: Math.round((cell.x - x) / size),
  }));

/** Puts a block where it fits, often where it completes a line. If none fits, asks for others or puts one into the box. */
const build: Skill = (window) => {
  const [board] = thingsIn(window, (part) => lookOf(part) === 'hyaxc_grid_png');
  const blocks = thingsIn(window, 'BlockMasterGameBlock').map((block) => ({
    ...block,
    from: middleOf(block),
  }));
  if (!board || !blocks.length) return { waits: 1 };
  const taken = cellsFrom(board, board.part.parent!);
  const isTaken = (row: number, col: number) => taken.some((cell) => cell.row === row && cell.col === col);
  const all = Array.from({ length: CELLS ** 2 }, (_, i) => ({ row: Math.floor(i / CELLS), col: i % CELLS }));
  const moves = blocks.flatMap(({ part, x, y, from }) => {
    const shape = cellsFrom({ x, y }, part, CELL * part.scaleX);
    return all.flatMap((corner) => {
      const cells = shape.map(({ row, col }) => ({ row: corner.row + row, col: corner.col + col }));
      if (cells.some(({ row, col }) => row >= CELLS || col >= CELLS || isTaken(row, col))) return [];
      const isFull = (line: 'row' | 'col') =>
        [...taken, ...cells].filter((cell) => cell[line] === cells[0][line]).length === CELLS;
      const to = {
        x: board.x + corner.col * CELL + part.width / 2,
        y: board.y + corner.row * CELL + part.height / 2 + LIFT,
      };
      return { from, to, stays: 0.4, worth: Number(isFull('row') || isFull('col')) + 2 * Math.random() };
    });
  });
  const [best] = moves.sort((one, other) => other.worth - one.worth);
  if (best) return best;
  const [box] = thingsIn(window, (part) => lookOf(part) === 'hyaxc_lid_png');
  const store = { from: anyOf(blocks)!.from, to: { x: box.x + 56, y: box.y + 90 }, stays: 0.4 };
  return Math.random() < 0.5 ? button(window, '换一批') : store;
};

/** Swaps two neighbours on a board, so that three equal ones are in a line. */
const align =
  (kind: string): Skill =>
  (window) => {
    const rows: Thing[][] = [];
    for (const thing of thingsIn(window, kind).sort((one, other) => one.y - other.y)) {
      const row = rows.at(-1);
      if (row && thing.y - row[0].y < 40) row.push(thing);
      else rows.push([thing]);
    }
    for (const row of rows) row.sort((one, other) => one.x - other.x);
    const lookAt = (row: number, col: number) => rows[row]?.[col]?.look;
    /** Number of stones in the lines through a cell. */
    const lineAt = (row: number, col: number): number => {
      const equals = (down: number, right: number): number =>
        lookAt(row + down, col + right) === lookAt(row, col)
          ? 1 + (Math.abs(down + right) < 2 ? equals(2 * down, 2 * right) : 0)
          : 0;
      const lines = [equals(0, 1) + equals(0, -1), equals(1, 0) + equals(-1, 0)];
      return lines.reduce((sum, others) => sum + (others > 1 ? others + 1 : 0), 0);
    };
    const moves = rows.flatMap((cells, row) =>
      cells.flatMap((from, col) =>
        [
          [row + 1, col],
          [row, col + 1],
        ].flatMap(([otherRow, otherCol]) => {
          const to = rows[otherRow]?.[otherCol];
          if (!to) return [];
          const swap = () => {
            [rows[row][col], rows[otherRow][otherCol]] = [rows[otherRow][otherCol], rows[row][col]];
          };
          swap();
          const gain = lineAt(row, col) + lineAt(otherRow, otherCol);
          swap();
          return gain ? [{ from: middleOf(from), to: middleOf(to), gain }] : [];
        }),
      ),
    );
    return moves.sort((one, other) => other.gain - one.gain)[0];
  };

/** Strokes over the whole hand, which chooses the best combination, and plays it. */
const playCards: Skill = (window) => {
  const cards = thingsIn(window, 'HorseRaceCardItem').sort((one, other) => one.x - other.x);
  return button(window, '出牌') ?? (cards.length ? { from: middleOf(cards[0]), to: middleOf(cards.at(-1)!) } : WATCHES);
};

/** Chooses a horse, and waits for the others. */
const chooseHorse: Skill = (window) => {
  const horse = anyOf(thingsIn(window, 'HorseRaceSelectHorseIcon'));
  return horse && { from: middleOf(horse), waits: 3 };
};

/** Window of a game → how to play it. */
export const skills: Record<string, Skill> = {
  RelativeNetworkMainView: arrange(),
  SoldierDefenseGameView: align('SoldierDefenseStone'),
  RotateKnifeBattlePanel: walk('RotateKnifeFighter', 'RotateKnifeFind', 'RotateKnifeFighter'),
  SurviveBattlePanel: mow(),
  TeamFightBattlePanel: lineUp,
  DoubleTowerBattleLayer: crew,
  SearchTreasureGameView: collect,
  GoldenMinerGameView: fish,
  FlappyManMainView: fly,
  BlockMasterGameView: build,
  SynthTowerMainPanel: align('SynthTowerDefenderModel'),
  SurviveSelectSkillPanel: learn,
  HeroRoadMapPanel: conquer,
  ExorciseMainView: release,
  HorseRaceSelectHorseView: chooseHorse,
  HorseRaceShowSelectView: () => WATCHES,
  HorseRaceGameLayer: playCards,
  HorseRaceRoundSettlementView: () => WATCHES,
};
