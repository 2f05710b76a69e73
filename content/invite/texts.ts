/**
 * Maps text numbers to the strings about invitations; the mail's title and content take their keys
 * from the exported letter.
 */
export const RULES = 95_112_010;
export const letter = { title: 95_112_020, content: 95_112_021, sender: 95_103_000 };

export const texts = {
  30020231: '每日邀请',
  30030503: '领取',
  30033863: '第{0}位好友',
  30033865: '好友充值，你可得到其中{0}%的仙玉\n每位好友最多积存{1}仙玉',
  30033918: '好友充值后，这里会有你的红包',
  [letter.title]: '好友来访',
  [letter.content]:
    '道友：\n\n    <font color=#a26f1d>{0}</font> 循着你的请帖来到了云上仙乡。\n    备好的谢礼已放在“邀请好友”里，得空去取吧。',
};
