/*
 * Shows how a run ended: remaining lives, stages won, the new score with its change, and the
 * progress within the rank. OnOpen receives the run's record and fills the view from it, the model
 * and the config. Closing the view calls a handler set beforehand, through which the caller can
 * continue.
 */
import { chain, FRAME } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { showOutcome } from '../../base/miniGames/outcome';
import type { RunEnd } from './messages';
import { lives } from './rules';
import { showDanBar } from './TeamFightEntranceMainPanel';

const LIVES = 30094020; // 剩余生命
const STAGES = 30094021; // 获胜关卡
const SCORE = 30094022; // 积分
const [BRIGHT, UP, DOWN] = [0xf7e763, 0x57d47d, 0xbc4242];
/** Duration of the arrow's appearance and of its stay in ms. */
const [FADE, STAY] = [200, 600];
const flow = (name: number, words: string) => TextFlowUtils.generateTextFlow(`${text(name)}：${words}`);

export interface TeamFightResultItem extends TeamFightResultItemSkin {}
/** A stage of the run, won or lost. */
export class TeamFightResultItem extends ItemRenderer<boolean> {
  protected override dataChanged(): void {
    Util.setGray(this, !this.data);
  }
}

export interface TeamFightAllSettlementView extends TeamFightAllSettlementViewSkin {}
/** Result of a run and its effect on the score. */
export class TeamFightAllSettlementView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, this.CloseSelf);
  }

  setCloseHandler(closed: () => void): void {
    this.closed = closed;
  }

  protected override OnOpen({ record }: RunEnd): void {
    const { TeamFightModel: model, Config } = GameModules;
    const { scoreChange, score, stage } = record;
    // The model may no longer know the run.
    const left = lives(Config, record);
    const bright = (value: number): string => StringUtils.addColor(String(value), BRIGHT);
    this.hpLab.textFlow = flow(LIVES, bright(left));
    this.hpList.updateData(model.getHpListDAta(left));
    this.resultLab.textFlow = flow(STAGES, bright(stage));
    // The list has one entry per stage: with a maxStage of 8 and 3 stages won, the first three are
    // true and the other five false, which the renderer turns gray. Without a config it is empty.
    const { maxStage = 0 } = Config.TeamFightBaseConfig ?? {};
    const stages = Array.from({ length: maxStage }, (_, i) => i < stage);
    showOutcome(stage >= maxStage ? 'won' : 'over', this.spViewEff, this.spViewEffBG);
    this.resultList.updateData(stages);
    // A negative number brings its own sign, so only a gain needs one added: 15 becomes (+15), -15
    // becomes (-15).
    const isUp = scoreChange > 0;
    const change = StringUtils.addColor(`(${isUp ? '+' : ''}${scoreChange})`, isUp ? UP : DOWN);
    this.scoreChangeLab.textFlow = flow(SCORE, bright(score) + change);
    this.showArrow(isUp);
    // showDanBar also sets the bar and returns its label, so bar and text show the same progress.
    this.barLabelDisplay.text = showDanBar(this.danBar, score);
    this.rankIcon.data = { rank: model.info?.dan ?? null, order: model.info?.rank };
  }

  private showArrow(isUp: boolean): void {
    this.upImg.visible = isUp;
    this.downImg.visible = !isUp;
    const arrow = isUp ? this.upImg : this.downImg;
    arrow.alpha = 0;
    // Fades in, stays and fades out, 200 + 600 + 200 = 1000 ms in all; the chain gets these times
    // divided by FRAME.
    chain(arrow, [[FADE / FRAME, { alpha: 1 }], [STAY / FRAME], [FADE / FRAME, { alpha: 0 }]]);
  }

  protected override OnClose(): void {
    const { closed } = this;
    // Cleared before the call, so that a handler runs once even if it closes or reopens the view
    // itself.
    this.closed = undefined;
    closed?.();
  }
}
