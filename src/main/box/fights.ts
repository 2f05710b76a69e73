/*
 * Plays what follows an opened box on the map: the hero's fight and the dropped loot, or the
 * arrival of a summoned boss. Both functions turn callbacks of animations and windows into
 * promises, so a caller can wait for one step before starting the next. A callback that never came
 * would leave the caller waiting forever.
 */
import { IdleFightHelper } from '../../battle/idle/IdleFightHelper';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { FullScreenDialogType } from '../../core/view/ViewManager';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { openWindow } from '../../ui/windows';
import type { IdleMapRaid } from '../map/IdleMapRaid';
import type { BoxLayerModel } from './BoxLayerModel';
import type { OpenInfo } from './messages';

/** Handle of the player's own boss on the map. */
export const BOSS = 'boss';
const BOSS_NAME = 30020172; // 妖王
const CRIT = 30;
const ATTACK = 2;

/** Shows a fight decided by the server, until the loot has reached the player. */
export async function fight(model: BoxLayerModel, { items, seed, count, lv }: OpenInfo, target: string): Promise<void> {
  const { DroppedItemModel: drops, SoundManager: sounds, ActorModel: own, RoleModel: role } = GameModules;
  const plan = IdleFightHelper.CreateRandActionData({
    idA: own.actorID,
    idB: target,
    atk: role.getAllAttr()[ATTACK] ?? 0,
    critRatio: CRIT,
    count,
    lev: lv,
    randSeed: seed,
    isBoss: target === BOSS,
  });
  // Without a plan there is no fight, and the items are not dropped either.
  if (!plan) return;
  const bus = MessageCenter.ins();
  // Listeners are told about the start and the end of the attack, so the two messages must stay
  // paired.
  bus.dispatch(MessageDef.SELF_HERO_IN_ATTACK_ACTION, true);
  await new Promise<void>((ended) => IdleFightHelper.PlayMoveToAttack({ ...plan, isSelf: true }, ended));
  bus.dispatch(MessageDef.SELF_HERO_IN_ATTACK_ACTION, false);
  bus.dispatch(MessageDef.IDLE_MAP_MARK_UPDATE);
  if (model.isOpenSpeedUp) model.sendOpenBoxSpeedUp(false);
  if (drops.CheckContainHighItem(items)) sounds.PlayEffect('effect_itme_drop_mp3', 1);
  const landed = new Promise<void>((done) => drops.DropItem(own.actorID, items, target, done));
  // In a series the drop has already begun, but nobody waits for it, so the next box can follow
  // while items still fall. The pickup sound is left out too.
  if (model.isSeriesOpen) return;
  await landed;
  sounds.PlayEffect('effect_itemPickup_mp3', 1);
}

/** Lets a summoned boss appear and speak. Returns false if this is not possible, for example on a map without bosses. */
export async function callBoss(model: BoxLayerModel, map: IdleMapRaid | undefined): Promise<boolean> {
  const role = map?.CreateMapBoss && map.getMainRole();
  const { appearance } = appearanceOf(model.bossLook);
  if (!role || !appearance) return false;
  const name = `${role.m_Info.entityName}${text(BOSS_NAME)}`;
  const boss = map!.CreateMapBoss(BOSS, role, appearance, name);
  // The boss speaks only after its figure has loaded.
  await new Promise<void>((loaded) => boss.setLoadEndFun(loaded));
  await new Promise<void>((seen) => {
    const { RaidMgr, ViewManager } = GameModules;
    const isAway = !!RaidMgr.mBattleRaid || ViewManager.haveFullScreenDialog() !== FullScreenDialogType.None;
    // The window calls seen when it closes. If the player is elsewhere or it does not open, seen
    // is called here, since the promise would otherwise stay pending.
    if (isAway || !openWindow('BossCommingView', model.bossLook, seen)) seen();
  });
  return true;
}
