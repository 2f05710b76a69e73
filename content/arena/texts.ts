import { TEXT } from './tables';

export const texts = {
  [TEXT]: '武道大会',
  30020326: '消耗一枚门票，向对方复仇？',
};
