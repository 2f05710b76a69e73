import { say } from '../../core/text/say';

const [CHILD, TEENAGER, ADULT] = [8, 16, 18];

/** Reason why a minor may not pay this amount; undefined if he may. Amounts in yuan. */
export function refusalFor(age: number, paidThisMonth: number, price: number): string | undefined {
  if (age >= ADULT) return undefined;
  if (age < CHILD) return say('根据防沉迷政策，您当前年龄不符合充值要求');
  const [month, once] = age < TEENAGER ? [200, 50] : [400, 100];
  if (paidThisMonth + price > month) return say('根据防沉迷政策，您本月累计充值金额不得超过{0}元', month);
  if (price > once) return say('根据防沉迷政策，您的单次充值金额不得超过{0}元', once);
  return undefined;
}
