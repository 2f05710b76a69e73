/**
 * Keeps a help text number and the fund texts by number.
 */
export const HELP = 30_092_520;

export const texts: Record<number, string> = {
  30033625: '点',
  30033899: '{0}活跃',
  30034106: '{0}只',
  30033780: '解锁后，每天一份收益\n七日集齐，霓裳相赠',
};
