/** Start ids of the texts: items with descriptions, sources and help. */
export const [NAME, WAY, HELP] = [30_093_150, 30_093_160, 30_093_162];

export const texts: Record<number, string> = {
  30020174: '奖励预览',
  30033902: '<font color="#f6da92">{0}</font>，奖池最多可攒{1}',
  30033911: '开宝箱时捡到',
  30033912: '闯关、比武捡到',
  30033913: '召唤妖王时捡到',
  30033914: '一直投掷，直到取消或飞刀用完。开始吗？',
  30033921: '第{0}～{1}关',
  30033923: '第<font color="#f6da92">{0}</font>关',
};
