import type { ProgressBar } from '../../engine';

/** Lets a bar grow to a value. The bar of another level shows its own value at once. */
export function rise(bar: ProgressBar, value: number, maximum: number): void {
  const isSame = maximum === bar.maximum && value >= bar.value;
  bar.maximum = maximum;
  if (isSame) bar.value = value;
  else bar.setValueNow(value);
}
