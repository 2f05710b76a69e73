import { BaseClass } from '../modules/BaseClass';

/** A pop-up that waits for its turn. */
export class MessageType {
  constructor(
    public viewName: string,
    /** Opens the window; without an answer the next one has its turn. */
    public valueFunc: () => unknown,
    public firstLeval = 1,
  ) {}
}

/** Shows pop-up windows one after another, the lowest number first. */
export class PopPanelMgr extends BaseClass {
  private actLis: MessageType[] = [];
  private curMessage: string | null = null;

  Add(viewName: string, valueFunc: () => unknown, priority = 1): void {
    this.actLis.push(new MessageType(viewName, valueFunc, priority));
    this.actLis.sort((a, b) => a.firstLeval - b.firstLeval);
    this.check();
  }

  check(): void {
    while (!this.curMessage && this.actLis.length) {
      const next = this.actLis.shift()!;
      const answer = next.valueFunc();
      if (answer !== null && answer !== undefined) this.curMessage = next.viewName;
    }
  }

  DoNext(viewName: string): void {
    if (!this.curMessage || this.curMessage !== viewName) return;
    this.curMessage = null;
    this.check();
  }

  Reset(): void {
    this.curMessage = null;
    this.actLis = [];
  }
}
