/*
 * Drops items on the map and flies them to their owner, and replays the boxes that other players
 * open. Such a push leads to a creep or a newly made boss, then to a short fight, and at its end
 * to DropItem. The items come from the message, so the fight is only for show. Pieces in flight
 * are counted per owner, and that count decides whether another player's next drop is shown.
 */
import { IdleFightHelper } from '../../battle/idle/IdleFightHelper';
import { GameMap } from '../../battle/map/GameMap';
import { records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import { text } from '../../core/text/words';
import { PushId } from '../../net/protocol/messages';
import type { Stack } from '../../ui/rows';
import { appearanceOf } from '../../ui/spine/avatarParts';
import type { IdleMapRaid } from '../map';
import type { DroppedItem } from './DroppedItem';
import { GetMatrixPos } from './lattice';
import type { Opening } from './messages';

const EQUIPMENT = 3;
const BOSS = -1;
const BOSS_NAME = 30020172; // 妖王
const STRENGTH = 100;
const CRIT = 30;

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/drops/DroppedItemModel': {
      BoxConfig?: Record<number, { itemShow?: number[] }>;
    };
  }
}

/** Ids of the visible items, one entry per piece. Experience is not shown. */
function pieces(items: readonly Stack[]): number[] {
  const kinds = GameModules.Config.AssetsConfig;
  const shown = items.filter(({ id }) => id !== Item.Experience);
  // Equipment appears once per piece, anything else once per stack: two swords and 500 coins give
  // three entries.
  return shown.flatMap(({ id, count }) =>
    kinds?.[id]?.type === EQUIPMENT ? Array.from({ length: count }, () => id) : [id],
  );
}

/** Dropped items, and the display of other players' fights. */
export class DroppedItemModel extends BaseSystem {
  /** Maximum number of visible items per other player. */
  static readonly MAX_DROP_COUNT = 8;
  /**
   * Pieces in flight, by the owner's handle. A set stays in the map when it runs empty and is used
   * again for the next drop.
   */
  private readonly allItems = new Map<string, Set<DroppedItem>>();
  private highItems: Set<number> | undefined;

  constructor() {
    super();
    this.regNetMsg(PushId.otherOpenBox, this.otherOpenBox);
    this.regNetMsg(PushId.otherOpenSpeedUp, this.otherOpenSpeedUp);
  }

  /** Drops of other players are visible only on the home map. */
  private get map(): IdleMapRaid | undefined {
    const map = GameModules.RaidMgr.mMapRaid as IdleMapRaid | undefined;
    // The cast above checks nothing at run time. The presence of enemyFor is what tells the home
    // map from others.
    return map?.enemyFor ? map : undefined;
  }

  GetDropCount(owner: string): number {
    return this.allItems.get(owner)?.size ?? 0;
  }

  /** Whether the items include one of the best that boxes contain. */
  CheckContainHighItem(items: readonly Stack[]): boolean {
    // Collected from all rows on the first call, then kept.
    this.highItems ??= new Set(records(GameModules.Config.BoxConfig).flatMap(({ itemShow = [] }) => itemShow));
    return items.some(({ id }) => this.highItems!.has(id));
  }

  /** Drops items from one character and flies them to another. `landed` runs after the last one. */
  DropItem(owner: string, items: readonly Stack[], source: string, landed?: () => void): void {
    const ids = pieces(items);
    // When there is nothing to show, landed still runs, at once, so a caller waiting for it can go
    // on.
    if (!ids.length) {
      landed?.();
      return;
    }
    const { x = 0, y = 0 } = this.map?.GetEntity(source) ?? {};
    const flying = this.allItems.get(owner) ?? new Set();
    this.allItems.set(owner, flying);
    // Shared by the callbacks of all pieces. They may arrive in any order; the one that brings it
    // to 0 runs landed.
    let left = ids.length;
    // Places and ids are paired by index, so GetMatrixPos must give one place per piece. With
    // fewer, left would not reach 0 and landed would not run.
    for (const [i, place] of GetMatrixPos(ids.length).entries()) {
      const item = ObjectPool.pop('DroppedItem');
      GameMap.GetMap().mMapEntityView.topLayer.addChild(item);
      item.SetItemData(ids[i]);
      flying.add(item);
      item.drop({ x, y }, { x: x + place.x, y: y + place.y }, owner, () => {
        // The item has already cleared itself when this runs, so it enters the pool without timers
        // or tweens.
        flying.delete(item);
        ObjectPool.push(item);
        if (!--left) landed?.();
      });
    }
  }

  // ---- other players

  private otherOpenBox(opening: Opening): void {
    const { id, index, speedUp } = opening;
    const player = this.map?.GetEntity(id);
    if (!player) return;
    // The server has ended the fight earlier than the animation, so kill the monster now.
    if (player.targetHandle) this.map!.GetEnitytFSM(player.targetHandle)?.die?.();
    if (index === BOSS) {
      this.OtherSummonBossFight(opening);
      return;
    }
    const creep = this.map!.enemyFor(player, String(index));
    // Without an opponent nothing is shown, and the player's speed stays as it was.
    if (creep === undefined) return;
    player.SetSpeedup(speedUp);
    this.fight(opening, creep);
  }

  /**
   * Relies on otherOpenBox having found the map and the player, hence the assertions.
   */
  private OtherSummonBossFight(opening: Opening): void {
    const player = this.map!.GetEntity(opening.id)!;
    const { appearance: figure } = appearanceOf(GameModules.BoxLayerModel.bossLook);
    const handle = `boss_${opening.id}`;
    // The handle is built from the player's id, so each player has one boss at a time. An opening
    // that arrives while that boss is still there is not shown.
    if (!figure || this.map!.GetEntity(handle)) return;
    const name = `${player.m_Info.entityName}${text(BOSS_NAME)}`;
    const boss = this.map!.CreateMapBoss(handle, player, figure, name);
    player.SetSpeedup(opening.speedUp);
    // The fight waits until the boss has loaded.
    boss.setLoadEndFun(() => this.fight(opening, handle));
  }

  private fight({ id, count, lv, seed, items }: Opening, target: string): void {
    // Seed, count and level come from the message, while strength and critical rate are fixed for
    // every player.
    const plan = IdleFightHelper.CreateRandActionData({
      idA: id,
      idB: target,
      atk: STRENGTH,
      critRatio: CRIT,
      count,
      lev: lv,
      randSeed: seed,
    });
    // Without a plan there is neither a fight nor a drop.
    if (!plan) return;
    IdleFightHelper.PlayMoveToAttack(plan, () => {
      // Checked when the attack has been played, since pieces may land meanwhile. With 8 in flight
      // the new drop is skipped as a whole.
      if (this.GetDropCount(id) >= DroppedItemModel.MAX_DROP_COUNT) return;
      this.DropItem(id, items, target);
      const isHeard = this.map?.GetEntity(id)?.m_Info.isPlaySoundEff;
      if (isHeard && this.CheckContainHighItem(items)) GameModules.SoundManager?.PlayEffect('effect_itme_drop_mp3', 1);
    });
  }

  private otherOpenSpeedUp({ id, speedUp }: { id: string; speedUp: boolean }): void {
    const player = this.map?.GetEntity(id);
    player?.SetSpeedup(speedUp);
    // Stops only a player who has no target; one in a fight keeps moving at the new speed.
    if (speedUp && player && !player.targetHandle) this.map!.GetMoveTeamByHandle(id)?.StopMove(true);
  }
}
