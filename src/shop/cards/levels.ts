/*
 * Derives the state of a card level from its activation, the unlocked level and the recorded
 * progress, and shows it in two kinds of list rows. The benefit row uses all three states, while
 * the requirement row only asks whether the progress suffices on an active card.
 */
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';

/** A level of a growing card. */
export interface CardLevel {
  /** Activity id. */
  id: number;
  stage: number;
  level: number;
  rate: number;
  count: number;
  /** Price and conditions of the level. */
  consume: number;
  /**
   * Highest level already unlocked; it counts only while `isActive` is true.
   */
  unlockLv: number;
  record: number;
  isActive: boolean;
}

export enum LevelState {
  Unlock = 'unlock',
  CanUnlock = 'canUnlock',
  Lock = 'lock',
}

const isReached = ({ isActive, consume, record }: CardLevel): boolean => isActive && consume <= record;

export function levelState(entry: CardLevel): LevelState {
  // Checked before the progress, because an unlocked level has usually met its requirement too and
  // would otherwise appear as still to be unlocked.
  if (entry.isActive && entry.level <= entry.unlockLv) return LevelState.Unlock;
  return isReached(entry) ? LevelState.CanUnlock : LevelState.Lock;
}

const LEVEL = 30020021; // {0}级
const RATES: Record<number, number> = { 1: 30033546, 2: 30033550 }; // 开箱修为 +{0}% / 开箱修为 +{0}%
const COUNT = 30033547; // 每日钥匙 +{0}

export interface ActivityPrivilegeCardItem extends ActivityPrivilegeCardItemSkin {}
export class ActivityPrivilegeCardItem extends ItemRenderer<CardLevel> {
  protected override dataChanged(): void {
    const { stage, level, rate, count, unlockLv } = this.data;
    const state = levelState(this.data);
    this.currentState = state;
    UIUtils.setGray(this, state === LevelState.Lock);
    this.levelLab.text = text(LEVEL, level);
    this.rateLab.textFlow = parseMarkup(text(RATES[stage], rate));
    // Only stage 1 has a count; other stages clear the label, so no earlier text remains.
    this.countLab.textFlow = parseMarkup(stage === 1 ? text(COUNT, count) : '');
    // Marks just the highest unlocked level, not those below it.
    this.nowImg.visible = state === LevelState.Unlock && level === unlockLv;
  }
}

export interface ActivityPrivilegeCardlevelItem extends ActivityPrivilegeCardlevelItemSkin {}
/** Row with the requirement of a level. */
export class ActivityPrivilegeCardlevelItem extends ItemRenderer<CardLevel> {
  protected override dataChanged(): void {
    this.consumeLab.text = String(this.data.consume);
    UIUtils.setGray(this, !isReached(this.data));
  }
}
