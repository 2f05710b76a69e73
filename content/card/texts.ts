/** Buttons on the player's profile card. */
export const texts: Record<number, string> = {
  95130001: '公告',
  95130002: '兑换码',
  95130003: '客服',
  95130004: '绑定手机',
  95130005: '用户协议',
  95130006: '隐私政策',
  95130007: '社区',
  95130008: '贵宾',
  95130009: '生日',
};
