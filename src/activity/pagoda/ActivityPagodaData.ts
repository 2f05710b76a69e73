import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { whenFree } from '../../ui/interruptions';
import { type RewardInfo, rewardList, shownItems } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { openWindow } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { BoxState, boxState, evenPage, type ScoreBox, scoreRows } from '../base/milestones';
import type { ScoreRow } from '../base/tables';
import { type LayerRow, ONCE, PAGODA, type PagodaRow, TEN, TICKET } from './rows';
import { type Chance, chancesOf, costsOf, layersOf } from './rules';

/** Key that hides the red dot for available draws after a visit until the next login. */
export const LOOKED = 'PagodaDraw';
/** Number of milestones per page. */
const PAGE = 4;

/** Event with a five-layer pagoda. `score` counts the draws, `record` is the player's layer. */
export class ActivityPagodaData extends BaseActivityData {
  override activityType = PAGODA;
  private hasDrawn = false;

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    this.hasDrawn = (record.score ?? 0) !== this.score;
    super.updateActvityData(record, message);
  }

  protected override showRewards(rewards: RewardInfo): void {
    if (this.hasDrawn) whenFree(() => openWindow('PagodaGetRewardPanel', this, rewards));
    else super.showRewards(rewards);
  }

  // ---- tables

  getTypeConfig(): PagodaRow | undefined {
    return GameModules.Config.Activity23TypeConfig?.[this.id];
  }

  get layers(): LayerRow[] {
    return layersOf(GameModules.Config, this.id);
  }

  getChances(layer: LayerRow): Chance[] {
    return chancesOf(layer, this.getTypeConfig()?.itemCount, this.records);
  }

  /** The lowest layer that contains a reward; −1 if none does. */
  getLayerByReward({ id, count }: Stack): number {
    const has = ({ rewards }: LayerRow): boolean =>
      records(rewards).some((one) => one.id === id && one.count === count);
    return this.layers.find(has)?.index ?? -1;
  }

  /** Drawn items in their original order. */
  listDrawn({ items, ...others }: RewardInfo): Stack[] {
    return [...shownItems(items, false), ...rewardList(others, false)];
  }

  /** Description of the possible movements after a draw; empty if the tables do not name their probabilities. */
  describeMoves(layer: number): string {
    const { rises, falls } = this.getTypeConfig() ?? NO_ROW;
    if (layer >= this.layers.length) return say('开启后回到第1层');
    if (rises === undefined || falls === undefined) return '';
    if (layer === 1) return say('开启后有{0}%的机会登上第2层', rises);
    return say('开启后有{0}%的机会登上第{1}层，{2}%的机会回到第1层', rises, layer + 1, falls);
  }

  // ---- prices

  private get tickets(): number {
    return GameModules.ItemModel.GetItemCount(TICKET);
  }

  getOnceCostItem(): Stack | undefined {
    return costsOf(ONCE, this.getTypeConfig() ?? NO_ROW, this.tickets)[0];
  }

  getTenCostItems(): Stack[] {
    const row = this.getTypeConfig();
    return row ? costsOf(TEN, row, this.tickets) : [];
  }

  // ---- milestones

  getScoreConfig(): ScoreRow[] {
    return scoreRows(this.id)[0];
  }

  getRewardBoxState(score: number): BoxState {
    return boxState(this, score);
  }

  getBoxReward(): ScoreBox[] {
    return evenPage(this.id, (score) => this.getRewardBoxState(score), PAGE);
  }

  // ---- packs

  get packs(): PackRow[] {
    const offers = records(GameModules.Config.ActivityShopConfig?.[this.id]);
    return packRows(offers, (shopId) => this.getBuyRecordCount(shopId), this.id);
  }

  isShowPackRedPoint(): boolean {
    return hasFreePack(this.packs);
  }

  /** Whether the player can afford `draws` draws and has not visited the event since login. */
  isDrawWaiting(draws: number): boolean {
    return this.tickets >= draws && !GameModules.TemporaryRecordsModel.checkLoginRecord(LOOKED);
  }

  isShowRedPoint(): boolean {
    if (!this.getActivityTimeRemaining()) return false;
    const hasBox = (): boolean => this.getBoxReward().some(({ state }) => state === BoxState.Waiting);
    return this.isDrawWaiting(ONCE) || hasBox() || this.isShowPackRedPoint();
  }
}
const NO_ROW: PagodaRow = { rises: 0, falls: 0 };
BaseActivityData.Type(PAGODA)(ActivityPagodaData);
