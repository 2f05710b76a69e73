import { SeededRandom } from '../../core/random/SeededRandom';
import { Battle, type Witness } from './battle';
import * as board from './board';
import { BOSS_ROUND, DefenderType, GameMode, HealthEvent, SeekType, Stage, StepEvent } from './consts';
import { BOARD } from './geometry';
import { addGain, newRecord, type PhaseRecord } from './record';
import { type DefenderRow, type RoundRow, roundRow, type TowerBase, type TowerTables } from './tables';

// A run without graphics: the player's values, the board and all actions. Used by the game, the local server and simulations.

/** Actions of the player on the board. */
export enum Act {
  Swap = 1,
  ThrowAway = 2,
  Climb = 3,
  Open = 4,
  Heal = 5,
  Undo = 6,
}

/** Steps that follow an action on the board. */
export enum Next {
  /** The action was not possible. */
  Nothing = 0,
  Stay = 1,
  Merge = 2,
  Drop = 3,
}

export interface Merged extends board.Merge {
  /** Swaps for those beyond the third. */
  gain: number;
}

const [KIND, FROM] = [10_000, 100];
/** Cells in reports: 0 to 35, then the left and the right tower. */
const TOWERS = [board.LEFT_TOWER, board.RIGHT_TOWER];
const CELLS = BOARD.columns * BOARD.rows;
const numberOf = (index: number): number => (index < 0 ? CELLS + TOWERS.indexOf(index) : index);
const indexBy = (number: number): number => (number < CELLS ? number : (TOWERS[number - CELLS] ?? Number.NaN));
/** An action as a number, for reports. */
export const codeOf = (act: Act, from = 0, to = 0): number => KIND * act + FROM * numberOf(from) + numberOf(to);
export const actIn = (code: number): [act: Act, from: number, to: number] => [
  Math.floor(code / KIND),
  indexBy(Math.floor((code % KIND) / FROM)),
  indexBy(code % FROM),
];

/** Each part of a round has its own random numbers. */
const seedOf = (seed: number, round: number, part: number): number =>
  (seed + round * 7919 + part * 104_729) % 2_000_000_011;
const [MERGING, FIGHTING, BOSS] = [0, 1, 2];

const REVIVED_HP = 5;

export class TowerRun {
  playerHp = 0;
  roundCount = 0;
  swapCount = 0;
  combo = 0;
  stage = Stage.None;
  mode = GameMode.Normal;
  seed = 1;
  readonly board: board.Board = new Map();
  preventionCheatData: PhaseRecord = newRecord(1, 0, 0);
  /** The last two swapped defenders, as long as the swap can be undone. */
  unDoSwapTower: board.Defender[] | undefined;
  private readonly random = new SeededRandom(1);
  /** Number of random values since the beginning of the round. */
  protected draws = 0;
  private static newest = 0;

  constructor(protected readonly getTables: () => TowerTables) {}

  get tables(): TowerTables {
    return this.getTables();
  }

  get base(): TowerBase {
    return this.tables.SynthTowerBaseConfig!;
  }

  get round(): RoundRow | undefined {
    return roundRow(this.tables, this.roundCount);
  }

  get isBossRound(): boolean {
    return this.round?.type === BOSS_ROUND;
  }

  // ---- start and continue

  /** Fills the board of a new run. */
  begin(seed: number): void {
    this.seed = seed;
    this.resume(0, 0, this.base.initPlayerHp, {});
    for (let x = 0; x < BOARD.columns; x++) for (let y = 0; y < BOARD.rows; y++) this.put(this.newDefender(x, y));
    this.gainHp(HealthEvent.BaseHealth, this.playerHp);
  }

  /** Continues in a round. `draws` is the number of random values that it has used already. */
  resume(round: number, swaps: number, hp: number, defenders: board.Placed, draws = 0): void {
    Object.assign(this, { roundCount: round, swapCount: swaps, playerHp: hp, combo: 0, unDoSwapTower: undefined });
    this.mode = GameMode.Normal;
    this.board.clear();
    for (const [index, { type, lv }] of Object.entries(defenders))
      if (this.rowOf(type, lv)) this.put(this.create(type, lv, board.cellOf(Number(index))));
    this.shuffleAnew();
    for (let i = 0; i < draws; i++) this.random.next();
    this.draws = draws;
  }

  private shuffleAnew(): void {
    this.random.reset(seedOf(this.seed, this.roundCount, MERGING));
    this.draws = 0;
  }

  protected put(defender: board.Defender): void {
    board.put(this.board, defender, defender.x, defender.y);
  }

  private create(type: number, lv: number, { x, y }: { x: number; y: number }): board.Defender {
    return { uid: ++TowerRun.newest, type, lv, x, y };
  }

  private newDefender = (x: number, y: number): board.Defender => {
    const types = Object.keys(this.tables.SynthTowerDefenderConfig ?? {}).map(Number);
    this.draws++;
    const type = types[Math.min(this.random.nextVal(0, types.length), types.length - 1)];
    return this.create(type, 0, { x, y });
  };

  rowOf(type: number, lv: number): DefenderRow | undefined {
    return this.tables.SynthTowerDefenderConfig?.[type]?.[lv];
  }

  rowFor({ type, lv }: board.Defender): DefenderRow {
    return this.rowOf(type, lv)!;
  }

  // ---- values

  /** Changes the number of swaps and records the reason. */
  changeSwapCount(change: number, reason: StepEvent): void {
    this.swapCount += change;
    if (change < 0) this.preventionCheatData.stepCost -= change;
    else if (reason) addGain(this.preventionCheatData.eventToAddStepNew, { type: reason, value: change });
  }

  /** Overridden by the game for modes that use time instead of swaps. */
  handleSwapChange(change: number, reason: StepEvent): void {
    this.changeSwapCount(change, reason);
  }

  private gainHp(reason: HealthEvent, value: number): void {
    addGain(this.preventionCheatData.eventToAddHealthNew, { type: reason, value });
  }

  /** Returns false if the player already has the maximum. */
  changePlayerHp(change: number, reason?: HealthEvent): boolean {
    if (this.playerHp + change > this.base.playerHpMax) return false;
    this.playerHp += change;
    if (reason) this.gainHp(reason, change);
    return true;
  }

  revive(): void {
    this.changePlayerHp(REVIVED_HP - this.playerHp, HealthEvent.Revive);
  }

  // ---- a round

  beginRound(): void {
    this.roundCount++;
    this.shuffleAnew();
    this.handleSwapChange(this.base.addSwapCount, StepEvent.BaseStep);
  }

  /** Merges all groups at once. Returns undefined if there are none. */
  merge(swapped?: readonly board.Defender[]): Merged[] | undefined {
    const groups = board.groupsOn(this.board, ({ type, lv }) => !this.rowOf(type, lv + 1));
    if (!groups.length) return undefined;
    this.unDoSwapTower = undefined;
    return groups.map((group) => {
      const merged = board.mergeGroup(this.board, group, swapped);
      const { target, consumed } = merged;
      const gain = (consumed.length - (board.LEAST - 1)) * (this.base.levelStepsBonus[target.lv] || 1);
      target.lv++;
      this.combo++;
      if (gain) this.handleSwapChange(gain, StepEvent.MultiEliminate);
      return { ...merged, gain };
    });
  }

  /** Closes all gaps and fills the board from above. */
  drop(): board.Fall[] {
    return Array.from({ length: BOARD.columns }, (_, x) => board.dropColumn(this.board, x, this.newDefender)).flat();
  }

  /** Gives additional swaps for a chain of at least three merges. */
  settleCombo(): number {
    const gain = Math.max(0, this.combo - 2);
    this.combo = 0;
    if (gain) this.handleSwapChange(gain, StepEvent.Combo);
    return gain;
  }

  /** Repeats merging and falling until nothing changes. */
  settle(swapped?: readonly board.Defender[]): void {
    for (let pair = swapped; this.merge(pair); pair = undefined) this.drop();
    this.settleCombo();
  }

  // ---- actions

  private charge(): void {
    this.handleSwapChange(-1, StepEvent.None);
  }

  private remove(defender: board.Defender): void {
    this.board.delete(board.indexOf(defender.x, defender.y));
  }

  /** Executes an action of the player if the rules allow it. Cells are indexes. */
  perform(act: Act, from = 0, to = 0): Next {
    if (this.mode === GameMode.Normal && this.swapCount <= 0) return Next.Nothing;
    const pair = this.unDoSwapTower;
    const next = act === Act.Undo ? this.undo(pair) : this.actOn(act, this.board.get(from), to);
    if (!next) return next;
    this.preventionCheatData.moves.push(codeOf(act, from, to));
    if (next !== Next.Merge) this.unDoSwapTower = undefined;
    return next;
  }

  private actOn(act: Act, defender: board.Defender | undefined, to: number): Next {
    if (!defender || defender.y < 0) return Next.Nothing;
    const { reward = 0, isAddHp } = this.rowFor(defender);
    const { x, y } = defender;
    switch (act) {
      case Act.Swap:
        return this.swap(defender, this.board.get(to));
      case Act.ThrowAway:
        if (x > 0 && x < BOARD.columns - 1 && y < BOARD.rows - 1) return Next.Nothing;
        this.charge();
        this.remove(defender);
        return Next.Drop;
      case Act.Climb:
        return this.climb(defender, to);
      case Act.Open:
        if (defender.type !== DefenderType.TQ || !reward || this.mode === GameMode.SwapToTime) return Next.Nothing;
        this.remove(defender);
        this.handleSwapChange(reward, StepEvent.Chest);
        return Next.Drop;
      case Act.Heal:
        if (!isAddHp || y || !this.changePlayerHp(1, HealthEvent.Coin)) return Next.Nothing;
        this.charge();
        this.remove(defender);
        return Next.Drop;
      default:
        return Next.Nothing;
    }
  }

  private swap(a: board.Defender, b: board.Defender | undefined): Next {
    const isNeighbour = b && b.y >= 0 && Math.abs(a.x - b.x) + Math.abs(a.y - b.y) === 1;
    if (!isNeighbour || (a.type === b.type && a.lv === b.lv)) return Next.Nothing;
    this.charge();
    board.exchange(this.board, a, b);
    this.unDoSwapTower = [a, b];
    return Next.Merge;
  }

  /** An archer in a tower can only be replaced by one of a higher level. */
  private climb(defender: board.Defender, tower: number): Next {
    const { type, lv, x, y } = defender;
    const canClimb = type === DefenderType.ZGL && this.rowFor(defender).atkType !== SeekType.None;
    const cell = board.cellOf(tower);
    if (!canClimb || y || cell.x !== x || !board.isTower(cell.x, cell.y)) return Next.Nothing;
    const there = this.board.get(tower);
    if (there && there.lv >= lv) return Next.Nothing;
    if (there) this.charge();
    this.remove(defender);
    board.put(this.board, defender, cell.x, cell.y);
    return Next.Drop;
  }

  private undo(pair: board.Defender[] | undefined): Next {
    if (!pair) return Next.Nothing;
    this.handleSwapChange(1, StepEvent.Undo);
    board.exchange(this.board, pair[0], pair[1]);
    return Next.Stay;
  }

  // ---- battle

  /** The column in which the boss of this round appears. */
  get bossColumn(): number {
    return new SeededRandom(seedOf(this.seed, this.roundCount, BOSS)).nextVal(0, BOARD.columns) % BOARD.columns;
  }

  fight(witness: Witness = {}): Battle {
    const random = new SeededRandom(seedOf(this.seed, this.roundCount, FIGHTING));
    const escaped: Witness['escaped'] = (monster) => {
      const { enemyEscaped } = this.preventionCheatData;
      enemyEscaped[monster.id] = (enemyEscaped[monster.id] ?? 0) + 1;
      witness.escaped?.(monster);
    };
    return new Battle(this.tables, this.roundCount, this.board, random, this, { ...witness, escaped }, this.bossColumn);
  }
}
