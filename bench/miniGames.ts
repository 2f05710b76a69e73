/**
 * Plays the flying game, the block puzzle and the gold miner without graphics, with a random player and one who plans
 * a move ahead. Prints the median and the best of their results. Gold miners also play with all purchases that make them faster or richer.
 *
 * node --import @oxc-node/core/register bench/miniGames.ts [RUNS] [GAME]
 */
import '../src/engine/headless';

/**
 * Loaded in the body and not by static imports, so that the headless engine has been evaluated
 * completely before any game module runs.
 */
const { chanceFrom } = await import('../sandbox/chance');
const { GameModules } = await import('../src/core/modules/GameModules');
const features = await import('../src/features');
const { FlappyManBirdController } = await import('../src/modes/flappyMan/FlappyManBirdController');
const flyer = await import('../src/modes/flappyMan/data');
const { PIPE_OFFSET_X, pieceOf } = await import('../src/modes/flappyMan/rules');
const blocks = await import('../src/modes/blockMaster/board');
const miner = {
  ...(await import('../src/modes/goldenMiner/rules')),
  ...(await import('../src/modes/goldenMiner/tables')),
};
const { startUi } = await import('../src/ui/testStage');
const { gather } = await import('../tools/build/gather');

const runs = Number(process.argv[2] ?? 50);
const wanted = process.argv[3] ?? '';
const STEP = 1000 / 60;
console.warn = () => {};

const { tables, languages } = await gather();
startUi(features, { ...tables, LanguageConfig: languages });
GameModules.InitConfig();
// Game code that calls Math.random becomes repeatable too. All games and both players draw from
// this one sequence, so another number of runs or another choice of games also changes the results
// that come later.
Math.random = chanceFrom(1);
const config = GameModules.Config;

/**
 * Sorts the given array in place, so callers must pass a copy of their own. With an even count it
 * takes the upper of the two middle values: 3 for [1, 2, 3, 4].
 */
const middle = (values: number[]): number => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];
function show(game: string, play: (isClever: boolean) => number[], units: string[]): void {
  if (!game.includes(wanted)) return;
  for (const isClever of [false, true]) {
    const results = Array.from({ length: runs }, () => play(isClever));
    // Column i of each result belongs to units[i], so the units passed to `show` must have the
    // order of the array that the game returns. Each column has its own median, which may come
    // from different runs.
    const values = units.map((unit, i) => {
      const all = results.map((result) => result[i]);
      return `${middle(all).toFixed(0)} ${unit} (at most ${Math.max(...all).toFixed(0)})`;
    });
    console.log(`${game.padEnd(20)} ${isClever ? 'clever' : 'random'}: ${values.join(', ')}`);
  }
}

/** Plays one flight with the first mount. */
function fly(isClever: boolean): number[] {
  // The controller is shared by all flights. Its data, bird and GameOver are replaced each time,
  // so that the callback sets the `isOver` of the current flight.
  const game = features.FlappyManGameController.ins();
  game.data = flyer.newGame(config, 1, 1);
  game.bird = new FlappyManBirdController(game, game.data);
  game.gamePhase = 1;
  game.SaveLocalGameData = () => {};
  let isOver = false;
  game.GameOver = () => {
    isOver = true;
    game.gamePhase = 2;
  };
  let seconds = 0;
  for (; !isOver && seconds < 900; seconds += STEP / 1000) {
    // Phase 3 holds the flight between two levels. Nobody is there to go on, so the loop moves to
    // the next level itself.
    if ((game.gamePhase as number) === 3) {
      game.CheckToNextLevel();
      game.gamePhase = 1;
    }
    const { x, y, mount } = game.bird;
    // A pipe stays the target until the bird is 70 past its offset position. Behind the last pipe
    // the index is -1 and `gap` is undefined, so 640 becomes the height to hold.
    const index = pieceOf(config, game.data.level).piece.findIndex((pipe) => pipe.x + PIPE_OFFSET_X + 70 > x);
    const gap = pieceOf(config, game.data.level).piece[index];
    const low = gap ? game.GetMovePipePosY(x, game.bird.speed, index) + gap.dis / 2 - 95 : 640;
    // The clever player taps when y exceeds `low`, unless the mount still has an upSpeed of 100 or
    // more. The random one taps about 2.2 times a second (0.037 × 60).
    if (isClever ? y > low && mount.upSpeed < 100 : Math.random() < 0.037) mount.OnTouchBegin(0, true);
    game.onUpdate(STEP);
  }
  return [game.data.totalLevel, game.data.score, seconds];
}

/** Plays one board. The clever player chooses the position that clears most and leaves the fewest holes. */
function puzzle(isClever: boolean): number[] {
  const board = blocks.emptyBoard();
  const placed: Record<number, number> = {};
  const cleared: Record<number, number> = {};
  let count = 0;
  for (;;) {
    const row = blocks.dealRow(config, board, blocks.levelAt(blocks.pointsOf(config, placed, cleared)), Math.random);
    while (row.length) {
      const moves = row.flatMap((id, slot) =>
        blocks.placesOf(config, board, id).map(({ x, y }) => ({ id, slot, x, y })),
      );
      // The game ends when no block left in the row fits anywhere. The limit on `count` ends a
      // board that would otherwise go on without end.
      if (!moves.length || count > 3000) return [blocks.pointsOf(config, placed, cleared), count];
      const put = ({ id, x, y }: (typeof moves)[number], on: number[][]) => {
        for (const [r, c] of blocks.cellsOf(config, id)) on[x + r][y + c] = 1;
        const lines = blocks.fullLines(on);
        blocks.clearLines(on, lines);
        return lines.rows.length + lines.cols.length;
      };
      const worth = (move: (typeof moves)[number]): number => {
        // The rows are copied too, because `put` writes into them and clears lines. A copy of the
        // outer array alone would change the real board while moves are only compared.
        const next = board.map((cells) => [...cells]);
        const lines = put(move, next);
        let edges = 0;
        for (const [r, cells] of next.entries())
          for (const [c, cell] of cells.entries()) {
            // Counts borders between full and empty cells, to the right and below. Outside the
            // board counts as full, so an empty cell at the right or lower edge adds one, and a
            // full one does not.
            if (!!cell !== !!(cells[c + 1] ?? 1)) edges++;
            if (!!cell !== !!(next[r + 1]?.[c] ?? 1)) edges++;
          }
        // One line outweighs 12 borders: a move with one line and 30 borders is worth -18 and
        // beats a move without lines and 19 borders, worth -19.
        return lines * 12 - edges;
      };
      const move = isClever
        ? moves.reduce((best, one) => (worth(one) > worth(best) ? one : best))
        : moves[Math.floor(Math.random() * moves.length)];
      const lines = put(move, board);
      placed[move.id] = (placed[move.id] ?? 0) + 1;
      // The key is the number of lines cleared at once: two lines in one move add 1 to cleared[2],
      // not 2 to cleared[1].
      if (lines) cleared[lines] = (cleared[lines] ?? 0) + 1;
      row.splice(move.slot, 1);
      count++;
    }
  }
}

/** Levels after which a run counts as endless. */
const MOST_LEVELS = 60;
const USEFUL = [miner.GoldenMinerPorpType.strong, miner.GoldenMinerPorpType.diamondWorth];

/** Plays a run. The clever player aims at the items with the highest value per second. */
function mine(isClever: boolean, buys = false): number[] {
  // All runs share this model. InitGame starts each of them afresh, and the replaced levelOver
  // only raises the flag that ends the loop below.
  const model = GameModules.GoldenMinerModel;
  model.save = () => {};
  let isOver = false;
  model.levelOver = () => {
    isOver = true;
  };
  model.InitGame();
  let score = 0;
  for (let level = 1; ; level++) {
    isOver = false;
    model.enterlevel(level);
    const data = model.GetGameData();
    while (!isOver) {
      if (!data.isOnMine) {
        const angle = (model.getHookUseAng() * Math.PI) / 180;
        // Any good item in line with the hook is enough for a throw; items are not ranked. The
        // position is that of this moment, so the aim does not lead a moving item.
        const aimsAt = data.mineDatas.some(({ isVaild }, index) => {
          if (!isVaild) return false;
          const { pos } = model.getItemPos(index, data.timer);
          const [dx, dy] = [pos.x - miner.MINER_POS.x, pos.y - miner.MINER_POS.y];
          const far = Math.hypot(dx, dy);
          const { width, worth } = miner.mineOf(config, level, index);
          const isGood = worth >= 50 || data.timer > 40_000;
          // Both angles are in radians, 0 for an item at the same x and a larger y. The tolerance
          // shrinks with distance: a width of 60 at a distance of 300 allows 60 / 3 / 300 ≈ 0.067,
          // about 3.8 degrees.
          return isGood && Math.abs(Math.atan2(-dx, dy) - angle) < width / 3 / far;
        });
        if (isClever ? aimsAt : Math.random() < 0.03) model.throwHook();
      }
      model.LogicOnUpdate(STEP);
    }
    score = data.score;
    // The level returned is the one whose target was missed, not the last one passed, unless the
    // run reached the limit.
    if (score < model.getTargetScore(level) || level >= MOST_LEVELS) return [level, score];
    // BuyItem takes the position in the shop, not the id. Purchases come after a passed level and
    // before the next enterlevel.
    if (buys) for (const [i, { id }] of data.shopItems.entries()) if (USEFUL.includes(id)) model.BuyItem(i);
  }
}

show('flyer', fly, ['levels', 'points', 's']);
show('blocks', puzzle, ['points', 'blocks']);
show('miner', (isClever) => mine(isClever), ['levels', 'points']);
show('miner with purchases', (isClever) => mine(isClever, true), ['levels', 'points']);
process.exit();
