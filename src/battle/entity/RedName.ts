/*
 * Shows a looping glow and a centred row of stars, depending on the level that a player's pkValue
 * gives. The glow and the star group are built once; setData then decides visibility, picks the
 * glow's animation and rebuilds the stars, so it can be called again whenever the data changes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Group, Image } from '../../engine';
import { ShowDataKey, type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import type { BattleEntityData } from './BattleEntityData';

const GLOW = 'sp_skill_jjgc_buff_hm_normal';
const STAR = 22;

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/entity/RedName': {
      DungeonBaseConfig?: { sinJudge?: number };
      DungeonSinConfig?: Record<number, { star: number } | undefined>;
    };
  }
}

/** Red mark below players who have killed many others. */
export class RedName extends Group {
  private readonly glow: SkeletonAnimation | null = SpineHelper.createAsyncSpine(GLOW);
  private readonly stars = new Group();

  constructor() {
    super();
    if (this.glow) {
      this.glow.scaleX = this.glow.scaleY = 0.3;
      this.addChild(this.glow);
    }
    this.stars.y = 15;
    this.addChild(this.stars);
  }

  setData({ pkValue = 0, roleShowData }: BattleEntityData): void {
    const { DungeonBaseConfig, DungeonSinConfig } = GameModules.Config;
    const level: number = GameModules.DungeonRaidModel?.getPkLvByVal(pkValue) ?? 0;
    // Without a configured sinJudge the threshold is infinite, so the mark stays hidden; level 0
    // hides it too, even if sinJudge is 0.
    this.visible = level > 0 && level >= (DungeonBaseConfig?.sinJudge ?? Number.POSITIVE_INFINITY);
    this.stars.removeChildren();
    if (!this.visible) return;
    const rides = (roleShowData?.[ShowDataKey.sword] ?? 0) > 0;
    this.glow?.setAnimation(0, rides ? 'a_2' : 'a_1', true);
    const count = DungeonSinConfig?.[level]?.star ?? 0;
    for (let i = 0; i < count; i++) {
      const star = Object.assign(new Image('yr_bm_star_1'), { width: STAR, height: STAR });
      // Centres the row on x = 0: three stars start at -33, -11 and 11, and the last ends at 33.
      star.x = (i - count / 2) * STAR;
      this.stars.addChild(star);
    }
  }
}
