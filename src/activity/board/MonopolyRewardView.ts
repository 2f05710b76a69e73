/*
 * Lists the score rewards along a line with their current state. The window turns the score rows
 * into entries for the list, and each MonopolyRewardItem displays one of them.
 */
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import { scoreRows } from '../base/milestones';
import type { ActivityMonopolyData } from './ActivityMonopolyData';
import { BOARD } from './rows';

const TIP = 30033769; // 经过莲蓬可以拾到莲子，攒够了就来领奖
const [LINE, GROUND] = ['xgtb_bm_line_2', 'xgtb_bm_rewardBg'];

interface Entry {
  point: number;
  itemData: Stack;
  /** Alternates the entries between both sides of a line. */
  isLeft: boolean;
  line: string;
  bg: string;
  state: RewardState;
}

export interface MonopolyRewardItem extends MonopolyRewardItemSkin {}
export class MonopolyRewardItem extends ItemRenderer<Entry> {
  protected override dataChanged(): void {
    const { point, itemData, isLeft, line, bg, state } = this.data;
    this.currentState = isLeft ? 'left' : 'right';
    // Copies the stack to add the state, so the shared config row is not altered.
    this.itemIcon.data = { ...itemData, state };
    this.scoreLab.text = String(point);
    this.lineImg.source = line;
    this.scoreImg.source = bg;
  }
}

export interface MonopolyRewardView extends MonopolyRewardViewSkin {}
/** All score rewards, highest first. */
export class MonopolyRewardView extends eventWindow<ActivityMonopolyData>({ type: BOARD, guard: Guard.Quiet }) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityMonopolyData): void {
    // Each picture has its own default, so an event without a theme config still gets the common
    // line and score background, while the other three stay empty.
    const { bg: [ground = '', stem = '', line = LINE, scoreGround = GROUND, title = ''] = [], color } =
      data.getTypeConfig() ?? {};
    this.bgImg.source = ground;
    this.stemImg.source = stem;
    this.titleImg.source = title;
    if (color !== undefined) this.tipLab.textColor = color;
    this.tipLab.textFlow = TextFlowUtils.generateTextFlow(text(TIP));
    const [once, again] = scoreRows(data.id);
    // Rows without a reward are removed first, as a gap would put two neighbours on the same side.
    const entries = once
      .filter(({ rewards }) => rewards.length)
      .map(({ score, rewards: [itemData] }, i): Entry => {
        // Compares with the real score and not the one animated on the board; a score in
        // recordList has been claimed.
        const state = rewardState(data.score >= score, data.recordList.includes(score));
        return { point: score, itemData, isLeft: i % 2 === 0, line, bg: scoreGround, state };
      });
    // The sides were assigned before sorting. They still alternate afterwards, provided that the
    // config rows come in order of score.
    this.list.updateData(entries.sort((a, b) => b.point - a.point));
    // The first repeating row that has a reward stands for all later milestones, and its icon is
    // shown without a count.
    const later = again.find(({ rewards }) => rewards.length)?.rewards[0];
    this.laterGr.visible = !!later;
    if (later) this.laterIcon.data = { id: later.id };
  }
}
