/*
 * Shows one patch of herbs and offers the actions that fit the viewer. The scene passes the patch
 * in through setData, which decides the visible buttons; taps then go to the room model with the
 * id of the current patch. setData must run before the collector is read.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Component } from '../../../engine';
import { CrossRivalBoxStatus, RivalPlace } from '../constants';
import type { CrossRivalMapRaid } from '../scene/CrossRivalMapRaid';
import type { RivalBox } from '../scene/raid';

const HERBS: Record<number, string> = { [RivalPlace.Box]: 'xyzf_herbs_2', [RivalPlace.LargeBox]: 'xyzf_herbs_1' };

export interface CrossRivalBox extends CrossRivalBoxSkin {}
/** A patch of herbs that players collect for score. */
export class CrossRivalBox extends Component {
  private box!: RivalBox;
  private raid: CrossRivalMapRaid | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const rooms = GameModules.CrossRivalRoomModel;
    const tap = (button: Component, act: () => void): void => button.addClickEvent(act, this);
    // The request is handed to approach as the action for the arrival, unlike cancelling, which is
    // sent at once.
    tap(this.openBtn, () => this.raid?.approach(this, () => rooms.sendBoxOpen(this.box.id)));
    // The collector can be attacked from any distance.
    for (const button of [this.breakBtn, this.robBtn])
      tap(button, () => this.raid?.getMainRole()?.isCanMove(true) && rooms.sendRobBox(this.box.id));
    tap(this.canlcelBtn, () => rooms.sendBoxCancel(this.box.id));
  }

  /** Id of the player who collects it. */
  get collector(): string {
    return this.box.playerId;
  }

  setData(raid: CrossRivalMapRaid, box: RivalBox): void {
    const isInMyCamp = raid.isHome;
    this.raid = raid;
    this.box = box;
    const { status, type, playerId, isHide } = box;
    const isOwn = playerId === GameModules.ActorModel.actorID;
    const isOpening = status === CrossRivalBoxStatus.opening;
    // A collector who is not found among the entities counts as an enemy, so the patch can still
    // be robbed.
    const isEnemy = !isOwn && !raid.GetEntity(playerId)?.m_Info.isSelfCamp;
    this.boxIcon.source = HERBS[type] ?? '';
    this.openBtn.visible = !isInMyCamp && status === CrossRivalBoxStatus.can;
    this.canlcelBtn.visible = !isInMyCamp && isOpening && isOwn;
    this.robBtn.visible = !isInMyCamp && isOpening && isEnemy;
    // At home this is the only button, and it appears only while someone is collecting.
    this.breakBtn.visible = isInMyCamp && isOpening;
    this.robBtn.enabled = this.breakBtn.enabled = !isHide;
  }

  dispose(): void {
    // Without a raid, later taps on opening, breaking or robbing do nothing.
    this.raid = undefined;
    this.removeFromParent();
  }
}
