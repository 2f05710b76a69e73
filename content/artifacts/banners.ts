import { banner } from '../rigs/effects/scenes';
import type { Figure } from '../rigs/figure';

const [RED, INK, JADE] = ['#c5523f', '#4c5a68', '#286257'];
const [GOLD, ASH, MINT] = ['#e9a63c', '#8d97a0', '#93c9b8'];
/** The font size for four characters on the ribbon. */
const SIZE = 80;

const glad = (text: string) => (): Figure => banner({ text, color: RED, cloth: GOLD, glad: true, size: SIZE });
const sad = (text: string) => (): Figure => banner({ text, color: INK, cloth: ASH, glad: false, size: SIZE });

/** The results shown above an artifact after an upgrade. */
export const artifactBanners: Record<string, () => Figure> = {
  sp_ui_shenbing_qianghua_cg: glad('提升成功'),
  sp_ui_shenbing_qianghua_sb: sad('提升失败'),
  sp_ui_shenbing_tupo_cg: glad('突破成功'),
  sp_ui_shenbing_tupo_sb: sad('突破失败'),
  sp_ui_shenbing_qihe: glad('器魂契合'),
  sp_ui_shenbing_shiqi: sad('契合已失'),
  sp_ui_shenbing_duancheng: () => banner({ text: '锻造完成', color: JADE, cloth: MINT, glad: false, size: SIZE }),
};
