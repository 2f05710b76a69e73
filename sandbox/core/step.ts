import { type Stack, take } from '../items/counts';
import type { Context } from './Context';
import { Refusal } from './Feature';

const ALWAYS = 10_000;

interface Growth<Answer> {
  /** Whether the rules allow the upgrade. */
  allowed: unknown;
  /** Costs from the table; undefined at the highest level. */
  costs: readonly Stack[] | undefined;
  /** Success rate in 1/10000. The costs are also charged for a failure. */
  chance?: number;
  /** Applies the change and returns the reply. */
  change: () => Answer;
  /** Called instead of `change` after a failure. */
  failed?: () => Answer;
}

/** Standard course of an upgrade request: check, pay, roll, change, reply. */
export function step<Answer extends object>(context: Context, growth: Growth<Answer>): Answer {
  const { allowed, costs, chance = ALWAYS, change, failed = change } = growth;
  if (!allowed || !costs) throw new Refusal('现在不能提升');
  take(context, costs);
  return context.random() * ALWAYS < chance ? change() : failed();
}
