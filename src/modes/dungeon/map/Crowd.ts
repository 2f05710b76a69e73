/*
 * Decides how much of the other players and pets is drawn on a floor, so that crowded floors stay
 * playable. Two values control this: a stored detail setting and an unsaved flag that hides
 * players, set from outside or by the frame rate watch. Neither setter touches the characters;
 * their effect appears with the next update, which goes through the whole entity list of the
 * scene.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { FrameRateWatch } from '../../../battle/map/FrameRateWatch';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { storage } from '../../../engine';

/** Setting for the number of displayed players. */
export enum ShowRoles {
  All = 0,
  Few = 1,
  Balanced = 2,
}

/** Number of players near the user drawn in detail, and the radius in px. */
const [balanceShowCount, balanceShowRange] = [5, 400];

const key = (): string => `DungeonShowRole_${UserInfo.UserID}_${UserInfo.ServerID}`;

interface Scene {
  readonly mEntityList: ReadonlyMap<string, MapEntity>;
}

/** Display of other players on a floor: all, some simplified, or none. */
export class Crowd {
  private hidePlayerFlag = false;
  /**
   * A missing or unreadable entry gives 0 or NaN, and both fall back to All. The key contains user
   * and server, so both must be known before a Crowd is created.
   */
  private setting = Number(storage.getItem(key())) || ShowRoles.All;
  /** Handles of characters that always stay visible. */
  private readonly kept = new Set<string>();
  private readonly watch = new FrameRateWatch({
    counts: () => !this.hidePlayerFlag && !GameModules.RaidMgr.mBattleRaid,
    hide: () => this.setHidePlayer(true),
  });

  constructor(private readonly scene: Scene) {}

  begin(): void {
    this.watch.begin();
  }

  end(): void {
    this.watch.end();
  }

  keep(id: string): void {
    this.kept.add(id);
  }

  isHidePlayer(): boolean {
    return this.hidePlayerFlag;
  }

  setHidePlayer(isHidden: boolean): void {
    this.hidePlayerFlag = isHidden;
    dispatch(MessageDef.DUNGEON_HIDE_EYE_SWITCH_UPDATE);
  }

  get showRoleSetting(): number {
    return this.setting;
  }

  SetShowRoleSetting(setting: number): void {
    this.setting = setting;
    storage.setItem(key(), String(setting));
  }

  /** Draws the nearest players in detail, depending on the setting. */
  update(role: MapEntity): void {
    const { setting, hidePlayerFlag: isHidden } = this;
    const half = balanceShowRange / 2;
    const ownPet = role.m_Info.followPetHandle;
    let near = 0;
    for (const entity of this.scene.mEntityList.values()) {
      const { type } = entity.m_Info;
      // The user's own pet stays visible in every case. Other pets disappear with Few as well as
      // with the hide flag.
      if (type === EntityType.Pet)
        entity.visible = entity.GetHandle() === ownPet || (setting !== ShowRoles.Few && !isHidden);
      if (type !== EntityType.DungeonActor || entity === role) continue;
      entity.visible = !isHidden || this.kept.has(entity.GetHandle());
      const isNear = Math.abs(entity.x - role.x) < half && Math.abs(entity.y - role.y) < half;
      // The counter rises only for players less than 200 px away on both axes. With seven of them,
      // the first five in list order are whole and the other two simplified.
      const isWhole = setting !== ShowRoles.Balanced || (isNear && near++ < balanceShowCount);
      entity.m_Model?.ShowSimple(!isWhole);
      entity.hideTraces(!isWhole || setting === ShowRoles.Few);
    }
  }
}
