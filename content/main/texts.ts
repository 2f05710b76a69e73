/**
 * Display strings by text id; {0} is replaced by a value.
 */
export const texts = {
  30032712: '{0}不足',
  30020259: '地图',
};
