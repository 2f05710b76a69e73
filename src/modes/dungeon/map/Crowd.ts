import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { getFrameRateSetting } from '../../../core/util/userSettings';
import { frame, storage } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';

/** How much of the other players is drawn. */
export enum ShowRoles {
  All = 0,
  Few = 1,
  Balanced = 2,
}

const SLOW = 30036956;
/** Of the last pictures it is measured how many there are a second; pauses do not count. */
const [MEASURED, PAUSE, TOO_SLOW] = [300, 500, 0.7];
/** So many near the player are drawn in full, and how near that is. */
const [balanceShowCount, balanceShowRange] = [5, 400];

const key = (): string => `DungeonShowRole_${UserInfo.UserID}_${UserInfo.ServerID}`;

interface Scene {
  readonly mEntityList: ReadonlyMap<string, MapEntity>;
}

/** The other players on a floor: all of them, some of them as simple pictures, or nobody. */
export class Crowd {
  private hidePlayerFlag = false;
  private setting = Number(storage.getItem(key())) || ShowRoles.All;
  /** Who stays to be seen, whatever the player has chosen. */
  private readonly kept = new Set<string>();
  private readonly dtQueue: number[] = [];
  private dtTotal = 0;
  private lastTimeStamp = 0;
  private isWarned = false;

  constructor(private readonly scene: Scene) {}

  begin(): void {
    frame.start(this.updateCheckFrame, this);
  }

  end(): void {
    frame.stop(this.updateCheckFrame, this);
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

  /** Who is nearest is drawn in full, when that is wanted. */
  update(role: MapEntity): void {
    const { setting, hidePlayerFlag: isHidden } = this;
    const half = balanceShowRange / 2;
    const ownPet = role.m_Info.followPetHandle;
    let near = 0;
    for (const entity of this.scene.mEntityList.values()) {
      const { type } = entity.m_Info;
      if (type === EntityType.Pet)
        entity.visible = entity.GetHandle() === ownPet || (setting !== ShowRoles.Few && !isHidden);
      if (type !== EntityType.DungeonActor || entity === role) continue;
      entity.visible = !isHidden || this.kept.has(entity.GetHandle());
      const isNear = Math.abs(entity.x - role.x) < half && Math.abs(entity.y - role.y) < half;
      const isWhole = setting !== ShowRoles.Balanced || (isNear && near++ < balanceShowCount);
      entity.m_Model?.ShowSimple(!isWhole);
      entity.hideTraces(!isWhole || setting === ShowRoles.Few);
    }
  }

  /** On a slow device the player is asked once whether to hide the others. Fights neither count nor are interrupted. */
  updateCheckFrame(now: number): boolean {
    const elapsed = now - this.lastTimeStamp;
    this.lastTimeStamp = now;
    if (GameModules.RaidMgr.mBattleRaid) return false;
    if (this.isWarned || elapsed <= 0 || elapsed >= PAUSE || this.hidePlayerFlag) return false;
    if (this.dtQueue.length > MEASURED) this.dtTotal -= this.dtQueue.shift()!;
    this.dtQueue.push(elapsed);
    this.dtTotal += elapsed;
    if (this.dtQueue.length <= MEASURED) return false;
    const rate = (1000 * this.dtQueue.length) / this.dtTotal;
    if (rate >= TOO_SLOW * getFrameRateSetting()) return false;
    this.isWarned = true;
    askInTurn([{ text: text(SLOW) }], () => this.setHidePlayer(true));
    return false;
  }
}
