import { BitmapLabel, Label } from '../../src/engine';
import { above } from './swipes';

/** Parts of a text whose value is missing. */
const ODD = /NaN|undefined|null|Infinity|\[object|\{0\}/;

/** Returns a function that throws an error if a text with a missing value is shown. */
export function watchTexts(): () => void {
  const odd = new Set<Label | BitmapLabel>();
  const watch = (type: typeof Label | typeof BitmapLabel, member: string): void => {
    const { get, set } = Object.getOwnPropertyDescriptor(type.prototype, member)!;
    Object.defineProperty(type.prototype, member, {
      get,
      set(this: Label | BitmapLabel, value) {
        set!.call(this, value);
        if (ODD.test(this.text)) odd.add(this);
        else if (odd.size) odd.delete(this);
      },
    });
  };
  watch(Label, 'textFlow');
  watch(BitmapLabel, 'text');
  return () => {
    for (const label of odd) {
      if (!label.stage || ![label, ...above(label)].every(({ visible }) => visible)) continue;
      odd.delete(label);
      throw new Error(`A value is missing in the text "${label.text}"`);
    }
  };
}
