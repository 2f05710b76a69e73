/** A value of a figure or skill with additions in percent and in absolute numbers. */
export class Attribute {
  additionPercent = 0;
  additionValue = 0;
  currentValue: number;

  constructor(
    readonly type: number,
    public baseValue: number,
  ) {
    this.currentValue = baseValue;
  }

  setAddition(percent: number, value: number): void {
    this.additionPercent = percent;
    this.additionValue = value;
    this.updateCurrentValue();
  }

  addAddition(percent: number, value: number): void {
    this.setAddition(this.additionPercent + percent, this.additionValue + value);
  }

  updateCurrentValue(): void {
    this.currentValue = this.baseValue * (1 + this.additionPercent / 100) + this.additionValue;
  }
}
