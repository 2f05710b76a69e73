import { SPIN, WHEEL, type WheelRow } from '../../../src/activity/wheel/rows';
import { spinsLeft, spinsOf, wheelAt, wheelsOf } from '../../../src/activity/wheel/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';

const leftOf = ({ context, row, progress }: Run): number =>
  spinsLeft(spinsOf(context.tables, row.id), progress.score, progress.record);

/** Spins the next wheel. All fields have the same probability. */
function spin({ context, row, progress }: Run): { cost: Stack; won: Stack } {
  const wheel: WheelRow = wheelAt(wheelsOf(context.tables, row.id), ++progress.record)!;
  const { id, count } = pick(context.random, wheel.rewards);
  return { cost: wheel.cost, won: { id, count } };
}

/** Sends the profit of unused spins by mail if the player has paid. */
function sendRest(run: Run): void {
  if (!run.progress.score) return;
  let gain = 0;
  let item = 0;
  while (leftOf(run) > 0) {
    const { cost, won } = spin(run);
    if (won.id !== cost.id) continue;
    item = won.id;
    gain += Math.max(0, won.count - cost.count);
  }
  const text = '转盘已经停下。没有转完的次数已替你转过，扣去花费后的所得在信中。';
  if (gain) sendLetter(run.context, { title: '幸运转盘', text, goods: [{ id: item, count: gain }] });
}

/** Payments give spins. Each spin returns more than it costs. */
export const wheel: Kind = {
  type: WHEEL,
  bought(run, { paid, at }) {
    if (!paid || at >= run.turn.end) return false;
    run.progress.score += paid;
    // A payment that completes after the end.
    if (run.context.now >= run.turn.end) sendRest(run);
    return true;
  },
  operate: {
    [SPIN](run, index) {
      if (index !== 1 || leftOf(run) <= 0) throw new Refusal('没有转动次数了');
      const { cost, won } = spin(run);
      take(run.context, [cost]);
      return [won];
    },
  },
  over: sendRest,
};
