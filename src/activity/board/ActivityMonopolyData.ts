import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { isOpen } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import { BoxState, boxState, evenPage, type ScoreBox } from '../base/milestones';
import type { BoardFate, BoardMove } from './messages';
import { BOARD, type BoardRow, type TileRow } from './rows';
import { EXTRA, FATE, levelOf, tileAt, tilesOf } from './rules';

const PAGE = 4;
/** Key of the player's choice to skip animations. */
const SKIPS = 'skipAnim';

/** Board game event. `record` is the player's tile; `records` holds the levels of tiles and the current fate. */
export class ActivityMonopolyData extends BaseActivityData {
  /** Number of tiles. */
  static readonly TileCount = 24;
  override activityType = BOARD;

  /** Skips the animations of dice and movement. Stored on the device. */
  get isSkipAnim(): boolean {
    return this.getActivitySetting(SKIPS, '') === '1';
  }

  set isSkipAnim(value: boolean) {
    this.setActivitySetting(SKIPS, value ? '1' : '');
  }

  getRecord(): number {
    return this.record;
  }

  /** Below 0, a card must be drawn. */
  get fate(): number {
    return this.getRecordsCount(FATE);
  }

  get tiles(): number[] {
    return tilesOf(GameModules.Config, this.id);
  }

  tileAt(tile: number, level = levelOf(this.records, tile)): TileRow | undefined {
    return tileAt(GameModules.Config, this.id, tile, level);
  }

  getTypeConfig(): BoardRow | undefined {
    return GameModules.Config.Activity21TypeConfig?.[this.id];
  }

  getThemeSuffix(): string {
    return this.getTypeConfig()?.theme ?? '';
  }

  // ---- score rewards

  getBoxReward(): ScoreBox[] {
    return evenPage(this.id, (score) => this.getRewardBoxState(score), PAGE);
  }

  getRewardBoxState(score: number): BoxState {
    return boxState(this, score);
  }

  isExtraRewardGet(): boolean {
    return this.recordList.includes(EXTRA);
  }

  isExtraRewardWaiting(): boolean {
    const { score, rewards } = this.getTypeConfig() ?? {};
    return !!score && !!rewards && this.score >= score && !this.isExtraRewardGet();
  }

  isBoxWaiting(): boolean {
    return this.getBoxReward().some(({ state }) => state === BoxState.Waiting);
  }

  // ---- pushes

  /** Records without a fate mean that there is none. */
  private moveTo({ record, records }: Pick<BoardMove, 'record' | 'records'>): void {
    this.record = record;
    this.records = { ...this.records, [FATE]: 0, ...records };
  }

  /** If the player has closed the window during a throw, show the rewards directly. */
  onMove(move: BoardMove): void {
    this.moveTo(move);
    if (isOpen('MonopolyMainView')) MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_MONOPOLY_MOVE, move);
    else GetRewardView.Open(move.rewardInfo);
  }

  onFate(fate: BoardFate): void {
    this.moveTo(fate);
    if (isOpen('MonopolyMainView')) MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_MONOPOLY_FATE, fate);
    else GetRewardView.Open(fate.rewardInfo);
  }
}
BaseActivityData.Type<ActivityMonopolyData>(BOARD, {
  boardMove: (data, move) => data.onMove(move),
  boardFate: (data, fate) => data.onFate(fate),
})(ActivityMonopolyData);
