/*
 * Fills one side of a fight result with avatar, name and score. `SetData` asks `look` who the
 * fighter is, and `look` tries three sources in turn: the current models if the id is the player's
 * own, the fight record if the id passes `isPlayer`, and otherwise a bot rebuilt from its numeric
 * id by `FashionModel`. The score part is handled separately and doesn't depend on whether the
 * fighter was found. The guild variant switches titles on and builds its bots differently, but
 * inherits the rest.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { Component } from '../../engine';
import { isPlayer } from './look';
import type { PlayerIconData } from './PlayerIcon';

/** Player data in a fight record. */
export interface Fighter {
  dbid: string;
  serverId?: number;
  name?: string;
  level?: number;
  power?: number;
  /** Fashion kind → fashion. */
  fashionMap?: Record<number, number>;
}

/** Fashion types. */
const TITLE = 101;
const HEAD = 102;
const FRAME = 103;

/** Fight types of the cross-server arena, and of revenge fights for it. */
const CROSS_ARENA = [16, 17];
/** Fight type → method that creates the data of its bots. */
const ROBOTS: Record<number, 'CreateRobotShowInfo' | 'CreateCrossArenaRobotShowInfo' | 'CreateTopArenaRobotShowInfo'> =
  {
    2: 'CreateRobotShowInfo',
    16: 'CreateCrossArenaRobotShowInfo',
    51: 'CreateTopArenaRobotShowInfo',
  };

const SCORE = 9;
const CROSS_ARENA_SCORE = 107;

export interface ArenaSettlementPlayerIcon extends ArenaSettlementPlayerIconSkin {}

/** One side of an arena fight: the player and his change of score. */
export class ArenaSettlementPlayerIcon extends Component {
  /**
   * Read by `icon` on each call, so a subclass changes it by overriding the field.
   */
  protected withTitle = false;

  SetData(fighter: Fighter, score: number, change: number, fightType: number): void {
    const known = this.look(fighter, fightType);
    // Without a match, icon and name stay as they are, while the score is still updated.
    if (known) {
      this.playerIcon.data = known.icon;
      this.nameLabel.text = known.name || GameConst.NAMELESS;
    }
    Util.setIncludeInLayoutVisible(this.scoreGroup, score > 0);
    if (score > 0) this.showScore(score, change, fightType);
  }

  private look(fighter: Fighter, fightType: number): { icon: PlayerIconData; name: string } | undefined {
    const { PlayerInfoModel, ActorModel, FashionModel } = GameModules;
    // Has to come before the `isPlayer` test, which would take the player's own data from the
    // record instead of the current models.
    if (fighter.dbid === ActorModel?.actorID) {
      const worn = (kind: number) => FashionModel?.GetCurFashionSkin(kind);
      const { level = 0, name = '' } = PlayerInfoModel?.playerInfo ?? {};
      return { icon: this.icon(level, worn), name };
    }
    if (isPlayer(fighter.dbid))
      return { icon: this.icon(fighter.level, (kind) => fighter.fashionMap?.[kind]), name: fighter.name ?? '' };
    const robot = this.robot(Number.parseInt(fighter.dbid, 10), fightType);
    // Bots are recreated from their id; real players have their data in the record.
    const { level, name } = robot ?? fighter;
    // A rebuilt bot is accepted even without a name, but a record needs one. Bots get only a level
    // here, with no avatar, frame or title.
    return robot || name ? { icon: { lv: level }, name: name ?? '' } : undefined;
  }

  private icon(lv: number | undefined, worn: (kind: number) => number | undefined): PlayerIconData {
    return { lv, avatar: worn(HEAD), frame: worn(FRAME), title: this.withTitle ? worn(TITLE) : 0 };
  }

  protected robot(id: number, fightType: number): Fighter | null | undefined {
    const make = ROBOTS[fightType];
    // A fight type without an entry gives undefined, so `look` falls back to the record. Type 17
    // is such a case.
    return make && GameModules.FashionModel?.[make](id);
  }

  private showScore(score: number, change: number, fightType: number): void {
    // A change of 0 counts as a gain and is shown as "+0". Negative numbers bring their own sign,
    // so -12 becomes "-12".
    const gain = change >= 0;
    this.scoreLabel.text = String(score);
    this.scoreLabel.strokeColor = gain ? 0x5a4a13 : 0x303955;
    this.changeLabel.text = gain ? `+${change}` : String(change);
    this.changeLabel.textColor = gain ? 0x57d47d : 0xf85f62;
    this.scoreBg.source = gain ? 'settlement_bm_jifentiao1' : 'settlement_bm_jifentiao2';
    this.scoreIcon.source = ResDataPath.GetImgByID(CROSS_ARENA.includes(fightType) ? CROSS_ARENA_SCORE : SCORE);
  }
}

/** Like `ArenaSettlementPlayerIcon`, with titles, for guild fights. */
export class GuildSettlementPlayerIcon extends ArenaSettlementPlayerIcon {
  protected override withTitle = true;

  /**
   * Ignores the fight type, so bots don't depend on `ROBOTS` here.
   */
  protected override robot(id: number): Fighter | null | undefined {
    return GameModules.FashionModel?.CreateGuildRobotShowInfo(id);
  }
}
