/*
 * Keeps the player's stock of links and turns actions on them into requests: composing, changing
 * shape, placing on a board, switching a board's element. Replies about boards are written into
 * the shared `info` first, and events then tell the windows to redraw. Questions about a single
 * link go to `./links` together with the config tables. A placement can fulfil the condition for
 * the next board, so its reply also starts the check that requests that board, and the check
 * repeats after each board received.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';
import { FormationNodes } from './FormationNodes';
import { emptyNodes, sidesToOpen } from './graph';
import * as links from './links';
import { allOff, changesBetween, type Placement, placedByItself } from './placing';
import { type Formation, NONE, newKnots } from './rules';
import { nextFormation } from './strength';

enum Say {
  Placed = 30032808, // 已摆好当前最好的阵纹
  TakenOff = 30032809, // 阵纹已全部取下
}

/** The theme of packs with items for the boards, and the event that offers one if there are few links. */
const [PACKS, FEW_LINKS] = [18, 184];
/**
 * Read at each call instead of being kept, so a Config that is set after this module loads is
 * still found.
 */
const tables = () => GameModules.Config;
/**
 * Without a SoundManager the optional call does nothing; `void` drops whatever the call returns.
 */
const play = (sound: string): void => void GameModules.SoundManager?.PlayEffect(sound);

/** Links: the player's stock, and those placed on the boards. */
export abstract class FormationLinks extends FormationNodes {
  /**
   * The entries carry new totals, not differences, so applying the same message twice leaves the
   * same stock. The event follows the loop, so it is sent once for the whole batch.
   */
  protected onValhallaFormationConnectUpdate({ connects }: { connects: Stack[] }): void {
    for (const link of connects) this.updateConnectData(link);
    dispatch(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE);
  }

  /**
   * Replaces the entry of this id: with 5 in stock, a count of 3 leaves 3, not 8. A count of 0 or
   * less removes the entry. An updated link moves to the end of the list, so don't rely on its
   * position. Before `info` is there, the update is dropped.
   */
  private updateConnectData({ id, count }: Stack): void {
    if (!this.info) return;
    const others = this.info.connect.filter((link) => link.id !== id);
    this.info.connect = count > 0 ? [...others, { id, count }] : others;
  }

  /** Whether a free link fits an empty node just as it should be. */
  isHasUnplacedNodeInBag(formation: number): boolean {
    return (
      this.isFormationUnlock(formation) &&
      emptyNodes(tables(), this.boardOf(formation)).some((row) => {
        // The sides that the node should open are turned into a shape, and the stock must hold a
        // link of that shape. The level of the link plays no part.
        const shape = this.getShapeTypeByDir(sidesToOpen(tables(), row).safe);
        return shape !== NONE && this.isHasShapeConnect(shape);
      })
    );
  }

  // ---- links

  getConnectItemLevelById = (id: number): number => links.levelOf(tables(), id);
  getConnectItemShapeById = (id: number): number => links.shapeOf(tables(), id);
  /**
   * Goes from id to shape and then to kind, so links of one shape but different levels give the
   * same answer. The side count below works the same way.
   */
  getConnectItemDirById = (id: number): number => links.kindOf(tables(), links.shapeOf(tables(), id));
  getConnectItemDirCountById = (id: number): number => links.sidesOf(tables(), links.shapeOf(tables(), id)).length;
  getConnectItemIdByShapeAndLevel = (shape: number, level: number): number => links.linkOf(tables(), shape, level);
  getShapeTypeByDir = (sides: readonly number[]): number => links.shapeWith(tables(), sides);

  /**
   * Level rows are found by level and shape, not by id, so both are looked up first. The row may
   * be missing; the methods below then return empty values.
   */
  private linkLevel(id: number) {
    return links.levelRow(tables(), links.levelOf(tables(), id), links.shapeOf(tables(), id));
  }

  /**
   * Key 0 holds the base attributes and 1 the extra ones. Both keys are absent if the link has no
   * level row.
   */
  getConnectItemAttrsById(id: number): { 0?: Attributes; 1?: Attributes } {
    const row = this.linkLevel(id);
    return row ? { 0: row.baseAttrs, 1: row.extraAttrs } : {};
  }

  getConnectItemSpecialAttrOrder = (id: number): number[] => this.linkLevel(id)?.extraAttrsC ?? [];
  getConnectItemAttrsByIdAfterPunish = (id: number, punish: number): { 0?: links.LinkValue[]; 1?: links.LinkValue[] } =>
    links.punishedAttributes(tables(), id, punish);

  getConnectDataList(): Stack[] {
    return links.linkList(this.info);
  }

  /**
   * Hands out the stock entry itself. An update puts a new object in its place, so a caller that
   * keeps the old one goes on reading the old count.
   */
  getConnectDataById(id: number): Stack | null {
    return this.info?.connect.find((link) => link.id === id) ?? null;
  }

  /**
   * Before loading, the left side is null, and for a link that is on no board it is undefined;
   * both become 0.
   */
  getUsedConnectCountById = (id: number): number => (this.info && links.placedLinks(this.info).get(id)) ?? 0;

  isHasShapeConnect(shape: number): boolean {
    // Ids of 0 or below are passed over before their shape is looked up.
    return this.getConnectDataList().some(({ id }) => id > 0 && links.shapeOf(tables(), id) === shape);
  }

  getSelfMaxConnectLv(): number {
    // The leading 0 is the answer for an empty stock, where Math.max alone would give -Infinity.
    // Levels 2 and 5 give 5.
    return Math.max(0, ...(this.info?.connect ?? []).map(({ id }) => links.levelOf(tables(), id)));
  }

  /**
   * The reply just opens the reward window. The stock is not edited here, but in
   * updateConnectData.
   */
  sendConnectUpgrade(id: number, count: number, level: number, failed?: () => void): boolean {
    const done = ({ rewardInfo }: { rewardInfo: object }): void => GetRewardView.Open(rewardInfo);
    return this.askPerRow(RequestId.linkCompose, { id, count, level }, {}, done, failed);
  }

  /** Changes a link to the given shape, or with −1 to a random one. */
  sendConnectTransform(id: number, shape: number, done?: (reply: { rewardInfo: RewardInfo }) => void): boolean {
    // The event goes out first, then the caller's callback gets the same reply object.
    const told = (reply: { rewardInfo: RewardInfo }): void => {
      dispatch(MessageDef.VALHALLA_FORMATION_PALY_SHAPE_ANIM, reply);
      done?.(reply);
    };
    return this.askOnce(RequestId.linkTransform, { id, shape }, {}, told);
  }

  /** Offers a pack to a player who lacks links, unless one is already on sale. */
  triggerComposePackage(): void {
    if (!this.hasPack()) GameModules.ShopModel?.sendTriggerPackage(FEW_LINKS, 1);
  }

  /**
   * A board that the player doesn't own has no unplaced nodes by definition of isHasUnplacedNode,
   * so it triggers no offer.
   */
  triggerAutoInsetPackage(formation: number): void {
    if (this.isHasUnplacedNode(formation) && !this.hasPack()) GameModules.ShopModel?.tryShowPackage(PACKS, 1);
  }

  private hasPack(): boolean {
    // A pack is recognised by the tag of its shop row, so one without a row doesn't count. Without
    // a ShopModel the chain gives undefined, which `!!` turns into false.
    return !!GameModules.ShopModel?.getLimitPacks().some(({ id }) => tables().ShopConfig?.[id]?.tag === PACKS);
  }

  // ---- placing links

  sendFormationSet(
    formation: number,
    nodes: number[],
    items: number[],
    then?: () => void,
    failed?: () => void,
  ): boolean {
    const fields = { formation, knots: nodes, connects: items };
    // The order matters: the board from the reply is stored before the check for the next board
    // and before the events, so both work with the new placement. The caller's `then` runs last.
    const done = (reply: { formation: Formation }): void => {
      this.putFormation(reply.formation);
      // A change made up of NONE alone, such as clearing a board, places nothing and stays silent.
      if (items.some((item) => item !== NONE)) play('effect_gem_on_mp3');
      this.updateFormationUnlockState();
      this.changed(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, MessageDef.VALHALLA_FORMATION_NODE_UPDATE);
      then?.();
    };
    return this.askOnce(RequestId.boardSet, fields, {}, done, failed);
  }

  /** Fills the board with the best free links. */
  autoAllPlace(formation: number): void {
    const board = this.getFormationInfo(formation);
    if (!this.info || !board) return;
    const offer = (): void => this.triggerAutoInsetPackage(formation);
    const change = changesBetween(board.nodeMap, placedByItself(tables(), this.info, board));
    this.place(formation, change, Say.Placed, offer);
    // With nothing to change, `place` sent no request and will not call `offer`, so the tip and
    // the offer are given here. A board that already has links gets the usual tip; an empty one
    // gets the message that there are no links to place.
    if (change.nodes.length) return;
    tip(Object.keys(board.nodeMap).length ? Say.Placed : () => say('没有可以摆放的阵纹'));
    offer();
  }

  autoAllTakeOff(formation: number): void {
    const board = this.getFormationInfo(formation);
    if (board) this.place(formation, allOff(board), Say.TakenOff);
  }

  /**
   * An empty change sends nothing, shows no tip and doesn't call `then`. Otherwise both wait for
   * the reply, so a failed request doesn't announce success.
   */
  private place(formation: number, { nodes, items }: Placement, words: Say, then?: () => void): void {
    if (!nodes.length) return;
    this.sendFormationSet(formation, nodes, items, () => {
      tip(words);
      then?.();
    });
  }

  /**
   * Replaces the board with the same id or appends it, and returns true just for an appended one.
   * Without `info` the board is dropped and the answer is false.
   */
  private putFormation(formation: Formation): boolean {
    if (!this.info) return false;
    const at = this.info.formation.findIndex(({ id }) => id === formation.id);
    if (at >= 0) this.info.formation[at] = formation;
    else this.info.formation.push(formation);
    return at < 0;
  }

  /** Requests the next board when the previous ones have reached the required level. */
  protected updateFormationUnlockState(): void {
    const next = this.info && nextFormation(tables(), this.info);
    if (next) this.sendFormationGetInfo(next);
  }

  private sendFormationGetInfo(id: number): void {
    this.askOnce(RequestId.boardOpen, { formation: id }, {}, ({ formation }) => {
      // Knots are added for a new board alone; a repeated reply for a known board would otherwise
      // add them twice.
      if (this.putFormation(formation)) this.info?.knot.push(...newKnots(tables(), formation.id));
      dispatch(MessageDef.VALHALLA_FORMATION_INFO_UPDATE);
      // The new board may already fulfil the condition for the one after it. The chain ends when
      // nextFormation finds nothing.
      this.updateFormationUnlockState();
    });
  }

  sendFormationSwitchElement(formation: number, element: number, failed?: () => void): boolean {
    const done = (reply: { formation: number; element: number }): void => {
      const board = this.getFormationInfo(reply.formation);
      if (!board) return;
      // Changes the stored board in place and before the events, so listeners that ask for the
      // element get the new one. The board is the one named in the reply, not in the request.
      board.element = reply.element;
      dispatch(MessageDef.VALHALLA_FORMATION_ELEMENT_UPDATE, reply.element);
      // Active skills and the strength of entries may have changed.
      this.changed();
    };
    return this.askOnce(RequestId.boardElement, { formation, element }, {}, done, failed);
  }
}
