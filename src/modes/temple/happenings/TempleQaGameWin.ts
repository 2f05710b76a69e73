/*
 * Shows one quiz question with its answers in random order and reveals the result after the player
 * has picked one. OnOpen hands the question id to updateUI, which resets the labels and shuffles
 * the options, while each option keeps its index in the table. A touch leads to submit, which
 * locks further picks and sends that index. When the callback arrives, showAnswer marks the list
 * and makes the button that closes the window visible.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import type { TempleTaskPartData } from '../parts/TempleTaskPartData';

/** The correct answer comes first in the table. */
const CORRECT = 0;
const show = Util.setIncludeInLayoutVisible;

/**
 * The item assigns these values to currentState, so they have to match the state names of its
 * skin.
 */
enum Mark {
  None = 'normal',
  Right = 'right',
  Wrong = 'wrong',
}

interface Answer {
  /** Index in the table. */
  index: number;
  desc: string;
  mark: Mark;
}

export interface TempleQaGameItem extends TempleQaGameItemSkin {}
/** A possible answer. */
export class TempleQaGameItem extends ItemRenderer<Answer> {
  protected override dataChanged(): void {
    this.descLab.text = this.data.desc;
    this.currentState = this.data.mark;
  }
}

export interface TempleQaGameWin extends TempleQaGameWinSkin {}
/** A quiz question of a character on the square. */
export class TempleQaGameWin extends BaseEuiView {
  private _items: Answer[] = [];
  private _questionId = -1;
  private _npcId = -1;
  private _isSubmit = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ itemIndex }: { itemIndex: number }) => this.submit(this._items[itemIndex]));
    this._AddClick(this.sureBtn, () => this.CloseSelf());
  }

  protected override OnOpen(question = -1, npc = -1): void {
    this._npcId = npc;
    this.updateUI(question);
  }

  private updateUI(question: number): void {
    const row = GameModules.Config.TempleQuestionConfig?.[question];
    if (!row) {
      this.CloseSelf();
      return;
    }
    this._questionId = question;
    this._isSubmit = false;
    for (const label of [this.correctLabel, this.wrongLabel, this.explainLabel, this.sureBtn]) show(label, false);
    show(this.tipLabel, !!row.hint);
    this.tipLabel.textFlow = parseMarkup(row.hint ? text(row.hint) : '');
    this.descLabel.textFlow = parseMarkup(text(row.question));
    this.explainLabel.textFlow = parseMarkup(text(row.explain));
    this._items = this.shuffleOptionList(
      row.option.map((words, index) => ({ index, desc: text(words), mark: Mark.None })),
    );
    this.list.updateData(this._items);
  }

  private shuffleOptionList(answers: Answer[]): Answer[] {
    const rest = [...answers];
    // The copy loses one entry per draw, so no answer appears twice and none is lost. The loop
    // runs over the untouched original, because the copy shrinks meanwhile.
    return answers.map(() => rest.splice(MathUtils.limitInteger(0, rest.length - 1), 1)[0]);
  }

  private submit(answer: Answer | undefined): void {
    const part = partOf<TempleTaskPartData>(TemplePart.Tasks);
    // The lock stays on after an answer is shown, so later touches do nothing. It opens again
    // through the second callback or with a new question.
    if (!answer || !part || this._isSubmit) return;
    this._isSubmit = true;
    const again = () => {
      this._isSubmit = false;
    };
    // The table index is sent, since the position on screen is random. The window may be closed by
    // the time of the reply, hence the check of m_IsOpen.
    part.sendQuestion(
      this._questionId,
      answer.index,
      this._npcId,
      () => this.m_IsOpen && this.showAnswer(answer),
      again,
    );
  }

  /** Marks the correct answer, and explains it. */
  private showAnswer({ index: chosen }: Answer): void {
    const isRight = chosen === CORRECT;
    // With 2 chosen, index 0 becomes Right, 2 becomes Wrong and the others stay None. With 0
    // chosen, the first test wins and nothing is marked Wrong.
    const markOf = (index: number) => (index === CORRECT ? Mark.Right : index === chosen ? Mark.Wrong : Mark.None);
    this._items = this._items.map((answer) => ({ ...answer, mark: markOf(answer.index) }));
    this.list.updateData(this._items);
    show(this.correctLabel, isRight);
    show(this.wrongLabel, !isRight);
    show(this.explainLabel, true);
    show(this.tipLabel, false);
    show(this.sureBtn, true);
  }
}
