/*
 * Puts automatic washing settings into one sentence. Marks and a higher score are joined to the
 * required grade, while skills and awakening are listed as alternatives, just as they bypass the
 * score in `isWanted`.
 */
import { say } from '../../core/text/say';
import type { AutoWashSetting } from './stopping';

/** Names of the grades and marks. */
export const grades = () => [...say('凡灵宝仙神')];
export const marks = (type: number): string => (type === 2 ? say('达到“极”') : say('达到“优”'));

/** Description of the conditions that `isWanted` checks. */
export function stopsWhen(setting: AutoWashSetting, canAwaken: boolean): string {
  const { score, highScore, operator, mark1, markCnt1, markType1, mark2, markCnt2, markType2 } = setting;
  const marked = [
    ...(mark1 > 0 ? [say('{0}项主属性{1}', markCnt1, marks(markType1))] : []),
    ...(mark2 > 0 ? [say('{0}项属性{1}', markCnt2, marks(markType2))] : []),
  ];
  const higher = highScore > 0 ? [say('高于现在的评分')] : [];
  const wanted = [...marked, ...higher];
  // With operator 0 and two conditions, the brackets keep “或者” together, so that the “，且” added
  // below applies to the whole group. A single condition needs neither.
  const joined = operator === 1 || wanted.length < 2 ? wanted.join(say('，且')) : `（${wanted.join(say('，或者'))}）`;
  const first = say('评分达到“{0}”', grades()[score]) + (joined ? say('，且{0}', joined) : '');
  const others = [
    ...(setting.skill > 0 ? [say('被动技能达到{0}个', setting.skillCnt)] : []),
    ...(setting.sp > 0 && canAwaken ? [say('出现神异')] : []),
  ];
  return (
    [first, ...others].join(say('；或')) +
    (canAwaken ? say('时停止。首次异化、材料不足时也会停止。') : say('时停止。材料不足时也会停止。'))
  );
}
