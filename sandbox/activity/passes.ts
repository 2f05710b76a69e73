import { creditTo, dueRewards, levelAt, type PassSettings } from '../../src/activity/base/passes/rules';
import { mergeStacks } from '../../src/ui/rows';
import { Refusal } from '../core/Feature';
import { take } from '../items/counts';
import { sendLetter } from '../mail/letters';
import type { Kind, Run } from './Kind';
import { takeDoneTasks } from './taskPoints';

const NOTHING = '暂时无法领取';

/** The player's finished tasks become credit. False when there is none. */
function creditTasks(run: Run, { scores }: PassSettings): boolean {
  const done = takeDoneTasks(run);
  for (const { id } of done) run.progress.score += scores[id]?.score ?? 0;
  return done.length > 0;
}

function takeCredit(run: Run, pass: PassSettings): undefined {
  if (!creditTasks(run, pass)) throw new Refusal(NOTHING);
}

function takeRewards({ progress }: Run, pass: PassSettings) {
  const due = dueRewards(pass, progress);
  if (!due.length) throw new Refusal(NOTHING);
  for (const { level, side } of due) progress.records[level] = (progress.records[level] ?? 0) | (1 << side);
  return due.flatMap(({ rewards }) => rewards);
}

/** Credit is sold in whole levels, up to the last one. */
function buyCredit({ context, progress }: Run, pass: PassSettings, credit: number): undefined {
  const target = levelAt(pass.levels, progress.score + credit).lv;
  if (credit <= 0 || creditTo(pass, progress, target) !== credit) throw new Refusal('不能购买');
  take(context, [{ id: pass.buyExp.id, count: pass.buyExp.count * credit }]);
  progress.score += credit;
}

/** Sends earned or purchased but unclaimed rewards by mail. */
function sendRest(run: Run, pass: PassSettings | undefined): void {
  const { context, progress } = run;
  if (!pass) return;
  creditTasks(run, pass);
  if (!dueRewards(pass, progress).length) return;
  const goods = mergeStacks(takeRewards(run, pass));
  sendLetter(context, { title: '战令奖励', text: '本期战令已经结束，你尚未领取的奖励都在信中。', goods });
}

type End = Required<Pick<Kind, 'dayOver' | 'over' | 'bought'>>;

/** Handles the end of a day and of the run for a pass, and payments that complete after the end. */
export const passEnd = (passOf: (run: Run) => PassSettings | undefined): End => ({
  dayOver(run) {
    const pass = passOf(run);
    if (pass) creditTasks(run, pass);
  },
  over: (run) => sendRest(run, passOf(run)),
  bought(run, { shopId }) {
    const pass = passOf(run);
    if (!pass || run.context.now < run.turn.end || ![pass.payId, pass.advancedPayId].includes(shopId)) return false;
    sendRest(run, pass);
    return true;
  },
});

/** Requests of an activity with a pass. Each side is sold once, by `ActivityShopConfig`. */
export const passModules = (passOf: (run: Run) => PassSettings | undefined): NonNullable<Kind['operate']> => {
  const known = (run: Run): PassSettings => {
    const pass = passOf(run);
    if (!pass) throw new Refusal('暂未开放');
    return pass;
  };
  return {
    0: (run) => takeCredit(run, known(run)),
    1: (run) => takeRewards(run, known(run)),
    2: (run, credit) => buyCredit(run, known(run), credit),
  };
};
