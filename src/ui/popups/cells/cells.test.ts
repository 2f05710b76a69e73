/*
 * Checks the text and font size of attribute cells, and the switch of prices to platform coins.
 * All cases share one stage with small made-up config tables, so each case removes its component
 * at the end.
 */
import { expect, test } from 'vitest';
import * as features from '../../../features';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { PayPriceItem } from '../../currency/PayPriceItem';
import { startUi } from '../../testStage';
import { AttrItem, AttrItem2, type AttrItemData } from './AttrItem';

/**
 * The position in this array is the text id, and each attribute uses its own id as its name.
 * Attributes 1, 2 and 3 thus have names of 2, 3 and 6 characters, which the AttrItem2 cases need
 * for the sizes 20, 17 and 14.
 */
const names = ['', '攻击', '暴击率', '最终伤害减免'];
const stage = startUi(features, {
  LanguageConfig: Object.fromEntries(names.map((cn, id) => [id, { cn }])),
  AttrConfig: Object.fromEntries([1, 2, 3].map((id) => [id, { id, name: id, desc: id, type: 1, priority: id }])),
});

test.each<[string, new () => AttrItem, AttrItemData, [string, number]]>([
  ['an increase has a plus sign', AttrItem, { id: 1, val: 30, isAdd: true }, ['+30', 22]],
  ['a given text replaces the value', AttrItem, { id: 1, val: 30, strVal: '+0.30%' }, ['+0.30%', 22]],
  ['an increase of 0 has no sign', AttrItem, { id: 1, val: 0, isAdd: true }, ['0', 22]],
  ['with a given font size', AttrItem, { id: 1, val: 5, size: 30 }, ['5', 30]],
  [
    'the font is scaled only once if the data is set repeatedly',
    AttrItem,
    { id: 1, val: 5, adjustSizeScale: 0.5 },
    ['5', 11],
  ],
  ['normal font size for a short name', AttrItem2, { id: 1, val: 5 }, ['5', 20]],
  ['smaller font size for a long name', AttrItem2, { id: 2, val: 5 }, ['5', 17]],
  ['smallest font size for a very long name', AttrItem2, { id: 3, val: 5 }, ['5', 14]],
])('an attribute cell: %s', (_what, Cell, data, expected) => {
  const cell = stage.addChild(new Cell());
  // Sets a fresh copy three times to expose changes that add up. A scale of 0.5 must give 22 * 0.5
  // = 11; scaling the result again would give 5.5.
  for (let times = 0; times < 3; times++) cell.data = { ...data };
  stage.validateNow();
  expect([cell.labVal.text, cell.labVal.size]).toEqual(expected);
  cell.removeFromParent();
});

test.each([
  ['TTIOSPay', 'ui_prop_daoju_ttios'],
  ['MYIOSPay', 'ui_prop_daoju_myios'],
] as const)("with %s, prices are in the host's own currency", (pays, coin) => {
  const item = stage.addChild(new PayPriceItem());
  item.setPrice(6);
  expect([item.countLabel.text, item.iconGr.visible]).toEqual(['￥6', false]);
  AppInfo[pays] = true;
  // The same item is priced again, so the flag must take effect at the time of the call: 6 turns
  // from ￥6 into 60 coins.
  item.setPrice(6);
  // AppInfo is shared, so the flag is cleared before the assertion. A failed expectation then
  // cannot leave it on for the next case.
  AppInfo[pays] = false;
  expect([item.countLabel.text, item.iconGr.visible, item.iconImage.source]).toEqual(['60', true, coin]);
  item.removeFromParent();
});
