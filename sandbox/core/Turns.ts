/** Time slice per client in ms. */
const TURN = 5;

/** Does a small part of the work and returns whether there is more. */
type Work = () => boolean;

/** Processes long work in time slices, so that other clients do not have to wait. Short work runs immediately. */
export class Turns<Who extends object> {
  private readonly waiting = new Map<Who, Work>();
  private isGoingOn = false;

  serve(who: Who, work: Work): void {
    if (!this.waiting.has(who)) this.serveNow(who, work);
  }

  private serveNow(who: Who, work: Work): void {
    const end = performance.now() + TURN;
    let isMore = work();
    while (isMore && performance.now() < end) isMore = work();
    if (isMore) this.waiting.set(who, work);
    this.goOn();
  }

  /** Receives new messages between two time slices. */
  private goOn(): void {
    if (this.isGoingOn || !this.waiting.size) return;
    this.isGoingOn = true;
    setImmediate(() => {
      this.isGoingOn = false;
      const [[who, work]] = this.waiting;
      this.waiting.delete(who);
      this.serveNow(who, work);
    });
  }
}
