/*
 * Draws the rows of the honours windows: progress of a collection, a total or best result, and a
 * dated event. Each row rewrites all its labels from its data, so nothing remains from an entry
 * shown before.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { GloryLine } from './modes';

export interface GloryMainInfoItem extends GloryMainInfoItemSkin {}
/** Number of owned items in a collection. */
export class GloryMainInfoItem extends ItemRenderer<{ name: number; count: number; maxCount: number }> {
  protected override dataChanged(): void {
    const { name, count, maxCount } = this.data;
    this.nameLab.text = text(name);
    // An empty collection counts 0 of 0; the bar then runs from 0 to 1 and stays empty.
    this.bar.maximum = Math.max(1, maxCount);
    this.bar.value = count;
  }
}

export interface GloryDetailTotalItem extends GloryDetailTotalItemSkin {}
export class GloryDetailTotalItem extends ItemRenderer<GloryLine> {
  protected override dataChanged(): void {
    // Best results come without a tip, so the empty default clears the label.
    const { name, icon, value, tip = '' } = this.data;
    this.icon.source = icon;
    this.nameLab.text = name;
    this.valueLab.text = value;
    this.tipLab.text = tip;
  }
}

export class GloryDetailHistoryItem extends GloryDetailTotalItem {}

export interface GloryDetailDescItem extends GloryDetailDescItemSkin {}
/** Row with an event and its date. */
export class GloryDetailDescItem extends ItemRenderer<{ text: number; value: number; time: number }> {
  protected override dataChanged(): void {
    // Renamed because `text` is also the function that looks up words.
    const { text: deed, value, time } = this.data;
    // Event times are in seconds, dates need milliseconds.
    const date = DateUtils.getGMT8Date(time * 1000);
    const [hour, minute] = [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0'));
    // Months count from 0, hence the 1. Only the time is padded: 7 March, 9:05 becomes "3-7
    // 09:05".
    this.timeLab.text = `${date.getMonth() + 1}-${date.getDate()} ${hour}:${minute}`;
    this.textLab.text = text(deed, value);
  }
}
