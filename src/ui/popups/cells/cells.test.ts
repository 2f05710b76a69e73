import { expect, test } from 'vitest';
import * as features from '../../../features';
import { startUi } from '../../testStage';
import { AttrItem, AttrItem2, type AttrItemData } from './AttrItem';

const names = ['', '攻击', '暴击率', '最终伤害减免'];
const stage = startUi(features, {
  LanguageConfig: Object.fromEntries(names.map((cn, id) => [id, { cn }])),
  AttrConfig: Object.fromEntries([1, 2, 3].map((id) => [id, { id, name: id, desc: id, type: 1, priority: id }])),
});

test.each<[string, new () => AttrItem, AttrItemData, [string, number]]>([
  ['a gain', AttrItem, { id: 1, val: 30, isAdd: true }, ['+30', 22]],
  ['no gain', AttrItem, { id: 1, val: 0, isAdd: true }, ['0', 22]],
  ['in a size of its own', AttrItem, { id: 1, val: 5, size: 30 }, ['5', 30]],
  ['smaller, however often it is filled', AttrItem, { id: 1, val: 5, adjustSizeScale: 0.5 }, ['5', 11]],
  ['with a short name', AttrItem2, { id: 1, val: 5 }, ['5', 20]],
  ['with a longer one', AttrItem2, { id: 2, val: 5 }, ['5', 17]],
  ['with the longest', AttrItem2, { id: 3, val: 5 }, ['5', 14]],
])('an attribute cell: %s', (_what, Cell, data, expected) => {
  const cell = stage.addChild(new Cell());
  for (let times = 0; times < 3; times++) cell.data = { ...data };
  stage.validateNow();
  expect([cell.labVal.text, cell.labVal.size]).toEqual(expected);
  cell.removeFromParent();
});
