import { groups, NOTICE, notices } from './notices';

/** What the settings and the player's own services say. */
export const texts: Record<number, string> = {
  ...Object.fromEntries(notices.map(({ called }, i) => [NOTICE + i + 1, called])),
  ...Object.fromEntries(groups.map((name, i) => [NOTICE + 50 + i, name])),
  30020023: '请先输入内容',
  30020224: '我的名片',
  30020279: '确定要切换主界面吗？',
  30031500: '在此输入兑换码',
  30031501: '兑换码',
  30031503: '没有这个兑换码',
  30031504: '这个兑换码已经用过了',
  30031505: '兑换码已经过期',
  30031506: '设置',
  30031508: '编号：',
  30031516: '客服',
  30031520: '名字最多六个字',
  30031524: '同一批礼包只能领取一次',
  30031528: '消息提醒',
};
