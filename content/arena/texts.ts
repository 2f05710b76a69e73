export const texts = {
  30020326: '消耗一枚门票，向对方复仇？',
};
