import { type Stack, take } from '../items';
import type { Context } from './Context';
import { Refusal } from './Feature';

const ALWAYS = 10_000;

interface Growth<Answer> {
  /** Whether the rules let him. */
  allowed: unknown;
  /** Where a table names none there is nothing left to grow. */
  costs: readonly Stack[] | undefined;
  /** Of 10,000. The costs are gone in any case. */
  chance?: number;
  /** Makes the change, and answers what the client is told. */
  change: () => Answer;
  /** The same when luck was against him. */
  failed?: () => Answer;
}

/** What most requests to grow something do: check, take, roll, change, answer. */
export function step<Answer extends object>(context: Context, growth: Growth<Answer>): Answer {
  const { allowed, costs, chance = ALWAYS, change, failed = change } = growth;
  if (!allowed || !costs) throw new Refusal('现在不能提升');
  take(context, costs);
  return context.random() * ALWAYS < chance ? change() : failed();
}
