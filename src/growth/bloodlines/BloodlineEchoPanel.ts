/*
 * Compares the echo bonuses of the config table with the highest tier from the model. `echoRows`
 * gives each row a state, which selects the skin state of its item and also decides how far the
 * list is scrolled. Everything is computed once in `OnOpen`; the panel observes no messages, so a
 * later rise of the tier appears at the next opening.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { frame, type LinearLayout } from '../../engine';
import type { Attributes } from '../../ui/values/attributes';
import { linesOf, tierText } from './describe';

const TITLE = 30035629; // 共鸣
const REACHES = 30036616; // 血脉达到{0}阶
/** State of an echo, relative to the highest tier reached. */
export enum Echo {
  Later = 0,
  Next = 1,
  Active = 2,
  Passed = 3,
}
/**
 * Indexed by the values of `Echo`, so both must keep the same order.
 */
const STATES = ['later', 'next', 'active', 'passed'];

interface EchoRow {
  state: Echo;
  tier: number;
  maxTier: number;
  attrList: Attributes;
}

export const echoRows = (rows: readonly { level: number; attributeType: Attributes }[], maxTier: number): EchoRow[] => {
  // Takes the first higher level, which is the nearest one only if the rows ascend. With levels 3,
  // 6, 9, 12 and a highest tier of 6 the states are Passed, Active, Next, Later; with 7 the 6 is
  // Passed too and no row is Active.
  const next = rows.find(({ level }) => level > maxTier)?.level;
  const stateOf = (level: number): Echo => {
    if (level < maxTier) return Echo.Passed;
    if (level === maxTier) return Echo.Active;
    return level === next ? Echo.Next : Echo.Later;
  };
  return rows.map(({ level, attributeType }) => ({
    state: stateOf(level),
    tier: level,
    maxTier,
    attrList: attributeType,
  }));
};

export interface BloodlineEchoItem extends BloodlineEchoItemSkin {}
export class BloodlineEchoItem extends ItemRenderer<EchoRow> {
  protected override dataChanged(): void {
    const { state, tier, maxTier, attrList } = this.data;
    this.currentState = STATES[state];
    this.descLab.text = text(REACHES, tier);
    this.scoreLab.text = `(${maxTier}/${tier})`;
    this.attrList.updateData(linesOf(attrList).map((line) => ({ ...line, size: 20 })));
  }
}

export interface BloodlineEchoPanel extends BloodlineEchoPanelSkin {}
/** Permanent bonuses for the highest tier ever reached. */
export class BloodlineEchoPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(): void {
    const maxTier = GameModules.BloodlineModel.getMaxTier();
    const rows = echoRows(records(GameModules.Config.BloodlineEchoConfig), maxTier);
    this.tierLab.text = maxTier ? say('最高达到过{0}', tierText(maxTier)) : say('还没有血脉升过阶');
    this.list.updateData(rows);
    // Relies on the numeric order of `Echo`: Active and Passed are its two highest values.
    const passed = rows.filter(({ state }) => state >= Echo.Active).length;
    // Scroll so that the active and the next echo are visible.
    frame.afterRender(() => {
      const { list } = this;
      // Measured after rendering because the content height depends on the new rows. With 4
      // reached echoes the list starts at index 2, so the active one at index 3 is followed by the
      // next. Fewer than 2 stay at the top, and `most` prevents scrolling past the end.
      const most = Math.max(0, list.contentHeight - list.height);
      const start = (list.layout as LinearLayout).elementStart(Math.max(0, passed - 2));
      list.scrollV = Math.min(most, passed < 2 ? 0 : start);
    }, this);
  }
}
