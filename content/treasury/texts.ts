/** Start ids of the texts: key, source, help and window. */
export const [NAME, DESCRIPTION, WAY, HELP] = [30_092_800, 30_092_801, 30_092_802, 30_092_803];

export const texts: Record<number, string> = {
  30033702: '连开十次',
  30033704: '绝世',
  30033705: '传世',
  30033706: '传世珍宝',
  30033707: '绝世奇珍',
  30033708: '珍稀宝物',
  30033709: '寻常好物',
  30033710: '概率 {0}%',
  30033711: '开一扇门',
  30033712: '秘钥不够了，要花<font color="#a26f1d">{0}</font>灵玉{2}吗？',
};
