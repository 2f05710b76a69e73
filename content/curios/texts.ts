/*
 * Collects the texts of the curio system in one record, keyed by numeric text id. Names and
 * descriptions come from the same lists that feed the tables, with an offset added to the id of
 * the item, shop, use or task. The fixed interface lines at the end are written out by hand.
 */
import { numbered } from '../kit';
import { kinds, Privilege, pieceOf, suits, Task, Use } from './kinds';
import { shops, TALK } from './shops';
import { generals, NAME, PRIVILEGE_TEXT, SHOP_NAME, SUIT_NAME, TASK_TEXT, TEXT, things, USE_NAME } from './tables';

/**
 * On equal ids a later entry replaces an earlier one without any warning, so the ranges behind the
 * offsets must stay apart. The names of fragments are put together here with the same wording as
 * in tables.ts; change both together. Placeholders such as {0} must survive any rewording, because
 * they mark where a number belongs.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries(
    [...things, ...generals, ...kinds].flatMap(({ id, name, says }) => [
      [NAME + id, name],
      [TEXT + id, says],
    ]),
  ),
  ...Object.fromEntries(
    kinds.flatMap(({ id, name }) => [
      [NAME + pieceOf(id), `${name}碎片`],
      [TEXT + pieceOf(id), `集齐后可合成秘宝「${name}」，也用于它的升星`],
    ]),
  ),
  /** What no shop sells. */
  [SHOP_NAME]: '奇遇',
  ...Object.fromEntries(
    Object.entries(shops).flatMap(([key, { name, talk }]) => [
      [SHOP_NAME + Number(key), name],
      ...Object.entries(numbered(talk, TALK + Number(key) * 10)),
    ]),
  ),
  ...numbered(
    suits.map(({ name }) => name),
    SUIT_NAME + 1,
  ),
  [USE_NAME + Use.Attack]: '攻伐',
  [USE_NAME + Use.Guard]: '护身',
  [USE_NAME + Use.Luck]: '灵巧',
  [USE_NAME + Use.Wonder]: '奇物',
  [TASK_TEXT + Task.Level]: '人物每 {0} 级',
  [TASK_TEXT + Task.Box]: '宝箱每 {0} 级',
  [TASK_TEXT + Task.Pets]: '出战灵宠的等级之和每 {0} 级',
  [TASK_TEXT + Task.Wings]: '羽翼每 {0} 阶',
  [TASK_TEXT + Task.Companion]: '灵伴每 {0} 阶',
  [TASK_TEXT + Task.Artifacts]: '佩戴法宝的等级之和每 {0} 级',
  [TASK_TEXT + Task.Bloodline]: '血脉每 {0} 阶',
  [TASK_TEXT + Task.Mount]: '骑乘坐骑每 {0} 级',
  [PRIVILEGE_TEXT + Privilege.BoxExperience]: '宝箱特权卡的修为加成',
  [PRIVILEGE_TEXT + Privilege.DailyKeys]: '挂机特权卡每日钥匙',
  [PRIVILEGE_TEXT + Privilege.FreeBosses]: '每日免费召唤妖王',
  [PRIVILEGE_TEXT + Privilege.MountOffers]: '每日免费刷新坐骑',
  [PRIVILEGE_TEXT + Privilege.EggHaste]: '林间灵蛋恢复加快',
  30038302: '秘宝阁',
  30038303: '已收集 ',
  30038310: '共鸣',
  30038318: '全部',
  30038322: '当前次数',
  30038323: '合计',
  30038324: '请先选一只柜子',
  30038325: '三只柜子都已看透，放心挑吧',
  30038326: '每开一柜，慧眼便充盈一成。充满后可看透三只柜子中物品的品质与种类；若不中意，还能让掌柜换上一批。',
  30038327: '全部集齐',
  30038328: '全部达到 {0} 星',
  30038329: '星级加成 {0}',
  30038332: '觉醒',
  30038333: '请先选择要分解的碎片',
  30038335: '已停止连开',
  30038336: '聚宝砂已满，先去市集里逛逛吧',
  30038337: '临时行囊已满，连开停下了',
  30038338: '淘宝街',
  30038341: '慧眼还未充盈',
  30038343: '这只柜子里没有最好的那件，确定要开它吗？',
  30038344: '临时行囊已满，请先取出',
  30038345: '掌柜正在忙，稍等片刻',
  30038346: '确定放弃这三柜，换上一批新的吗？',
  30038347: '这一批里没有五品以上的好物，确定要用慧眼吗？',
  30038348: '宝匣还没有攒满',
  30038349: '连开会一次买下三只柜子，并接着开下去，直到临时行囊装满。所得都存在临时行囊中。确定开始吗？',
  30038351: '今日使用万用碎片时不再提示',
  30038352: '今日使用万用碎片与兑换材料时不再提示',
  30038353: '慧眼已充盈，连开停下了',
  30038355: '只列出没有用处的碎片：秘宝合成与升到满星所需的碎片，都会替你留着。',
};
