export { hostPages, TTGameStationIconRule, WeCareIconRule, WeWanyouFestivaIconlRule, ZfbWufuIconRule } from './feature';
