/*
 * Turns a fighter's data into four pictures. Each one is looked up in the config tables by id, and
 * an id that is absent or has no row gives no picture name.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Component } from '../../engine';
import type { FighterData } from './fighterData';

const qualityPicture = (id = 0): string => {
  const row = GameModules.Config.AssetsConfig?.[id];
  return row ? `battle_bm_pinzhi_${row.quality}` : '';
};

/**
 * An opponent without a kung-fu (0) is never beaten, even if the row lacks `inJob`.
 */
const beats = (job = 0, other = 0): boolean => !!other && GameModules.Config.RoleKungFuConfig?.[job]?.inJob === other;

export interface RaceBadge extends RaceBadgeSkin {}
/** Mark next to a player's health bar: his kung-fu, whether it beats the opponent's, and the quality of his companions. */
export class RaceBadge extends Component {
  setData({ selfKungfuId, enemyKungfuId, fate, enemyFate, petId, petSoulShowId }: FighterData): void {
    this.jobImg.source = selfKungfuId ? ResDataPath.GetKungfuTypeIcon(selfKungfuId) : '';
    // `fate` switches the comparison on for each side separately. If both sides qualify, the green
    // mark wins.
    const isStronger = !!fate && beats(selfKungfuId, enemyKungfuId);
    const isWeaker = !!enemyFate && beats(enemyKungfuId, selfKungfuId);
    this.markImg.source = isStronger ? 'common_bm_jtgreen02' : isWeaker ? 'common_bm_jtred02' : '';
    this.petImg.source = qualityPicture(petId);
    this.soulImg.source = qualityPicture(petSoulShowId);
  }
}
