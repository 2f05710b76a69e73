/*
 * Writes coloured amounts and links into labels. The amounts are first built as markup by
 * `StringUtils.addColor` and then parsed into runs by `TextFlowUtils`, while links set their
 * single run directly.
 */
import type { Label } from '../../engine';
import { StringUtils } from '../text/StringUtils';
import { TextFlowUtils } from '../text/TextFlowUtils';
import { CommonUtils } from '../util/CommonUtils';

const RED = 0xd64e4e;
const GREEN = 0x0ca53b;
const GREY = 0x444444;

/** The number may be negative, for example if a card with additional attempts has ended. */
export function setLeftTimesLabel(
  label: Label | null | undefined,
  count: number,
  maximum?: number,
  prefix = '',
  prefixOnly = false,
  prefixColor = GREY,
): void {
  if (!label) return;
  const before = prefix ? StringUtils.addColor(prefix, prefixColor) : '';
  // A count of 3 with a maximum of 5 gives "3/5", and without a maximum, or with 0, just "3".
  // Counts of 0 or less show "0" alone, in red.
  const amount = count <= 0 ? '0' : maximum ? `${count}/${maximum}` : String(count);
  const after = prefixOnly ? '' : StringUtils.addColor(amount, count <= 0 ? RED : GREEN);
  label.textFlow = TextFlowUtils.generateTextFlow(before + after);
}

/** Formats "3/10", in red if `isBad`. */
const progress =
  (isBad: (current: number, maximum: number) => boolean) =>
  (label: Label | null, current: number, maximum: number, decimals = 0, short = false, unit = ''): void => {
    if (!label) return;
    // `decimals` has no effect when `short` is set. The unit follows both numbers.
    const show = (value: number) => (short ? CommonUtils.overLength(value) : value.toFixed(decimals)) + unit;
    const color = isBad(current, maximum) ? RED : GREEN;
    label.textFlow = TextFlowUtils.generateTextFlow(StringUtils.addColor(`${show(current)}/${show(maximum)}`, color));
  };

/**
 * 3 of 10 is red and 10 of 10 is green.
 */
export const setProgressLabel = progress((current, maximum) => current < maximum);
/** Like `setProgressLabel`, but red when the limit is reached. */
export const setProgressLabelSP = progress((current, maximum) => current >= maximum);

export function SetLinkStyleLabel(label: Label, text = label.text): void {
  label.textFlow = [{ text, style: { underline: true, href: '' } }];
}
