import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { Container, Image } from '../../../engine';
import { type EntryRule, entry } from '../../../ui/entries/entry';
import { classOf, inReview } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';

// Icons of one-time offers. During the first week they also appear in the related windows.

const WINDOW = 'FirstRechargeMainPanel';
const SHOP_TYPE = 9;
const FIRST_WEEK = 7;

/** Offers not seen yet. The first call creates the list. */
const unseen = (): number[] => classOf(WINDOW)?.getNewList() ?? [];
const open = (offer: number): boolean => openWindow(WINDOW, offer, false);

/** The first of these offers that is available now; 0 if there is none. */
function offered(ids?: readonly number[]): number {
  if (inReview() || !GameModules.ShopModel) return 0;
  const wanted: readonly number[] =
    ids ?? GameModules.ShopModel.getCfgListByType(SHOP_TYPE).map(({ id }: { id: number }) => id);
  const list: number[] = GameModules.ShopModel.getFirstRechargeIdList();
  return wanted.find((id) => list.includes(id)) ?? 0;
}

const inFirstWeek = (): boolean => DateUtils.getCurCreateTime() <= FIRST_WEEK;
const offeredEarly = (ids?: readonly number[]): number => (inFirstWeek() ? offered(ids) : 0);
const offeredLate = (ids?: readonly number[]): number => (inFirstWeek() ? 0 : offered(ids));

/** A mark on the icon while an offer is new. */
function showNews({ tar }: EntryRule): void {
  const holder = tar.children[0];
  if (!(holder instanceof Container)) {
    console.log('firstRechargBtn 传入错误，没有addChild');
    return;
  }
  let mark = holder.getChildByName('newIcon');
  if (!mark) {
    mark = new Image('common_bm_new');
    Object.assign(mark, { name: 'newIcon', top: 8, left: 8, rotation: -30, scaleX: 0.9, scaleY: 0.9 });
    holder.addChild(mark);
  }
  mark.visible = unseen().length > 0;
}

const offer = (find: (ids?: readonly number[]) => number, draw?: (rule: EntryRule) => void) =>
  entry(
    { window: WINDOW, shown: () => find(), bound: unseen, draw, tap: () => open(unseen()[0] ?? 0) },
    { checkShowIcon: find },
  );

export const FirstRechargeIconRule = offer(offered, showNews);
export const FirstRechargeIconRuleFirstWeek = offer(offeredEarly);
export const FirstRechargeIconRuleAfterFirstWeek = offer(offeredLate);

/** Creates the icon rule for offers that belong to a feature. */
const offerFor = (...ids: number[]) => {
  const find = (): number => offeredEarly(ids);
  return entry(
    { window: WINDOW, shown: find, bound: unseen, tap: () => open(find()) },
    { checkShowIcon: find, tapExecute: () => open(ids[0]) },
  );
};

export const MountFirstChargeIconRule = offerFor(11000004, 11000006);
export const GemFirstChargeIconRule = offerFor(11000005);
export const PetFirstChargeIconRule = offerFor(11000010);
export const ValhallaFirstChargeIconRule = offerFor(11000011);
export const BloodLineFirstChargeIconRule = offerFor(11000013);
export const LandFirstChargeIconRule = offerFor(11000014);
export const CuriosFirstChargeIconRule = offerFor(11000015);
