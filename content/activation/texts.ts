export const texts = { 30091821: '活跃通行证' };
