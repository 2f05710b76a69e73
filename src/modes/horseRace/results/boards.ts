/*
 * Shows the ranking after a round and after the whole match. `OnOpen` fills four rows in the order
 * of the previous places and lets them drop in. One timer then adds the gained points, and a later
 * one moves the rows to their new places. The two subclasses supply title and hints, and the final
 * one also closes the race and may lead on to the result of the match.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { chain, FRAME, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, Ease } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';
import { HorseRaceCreateRoomType, MATCH_MUSIC } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { RoomInfo, RoomPlayer } from '../messages';
import { frameOf, headOf, nameOf } from '../riders';
import { type Competition, formatTime, standings } from '../rules';

/**
 * Height in px from one row to the next. Both the opening and the rank change use it, so that
 * moved rows land exactly on places.
 */
const PITCH = 154;
/** Distance in px from which a row drops into its place. */
const DROP = 186;
const STAYS = 5000;
/** Time in ms after the opening at which the scores are added up. */
const COUNTS = 1500;
/**
 * A rank outside of 1 to 4, such as 0, falls back to the badge for 1.
 */
const badge = (rank: number): string => `ui_ptjj_bm_d${rank >= 1 && rank <= 4 ? rank : 1}_png`;

export interface HorseRaceSettleHorseIcon extends HorseRaceSettleHorseIconSkin {}
/** A player's horse and time in one round. */
export class HorseRaceSettleHorseIcon extends Component {
  setData(horse: number, time: number, hasWon: boolean): void {
    const profile = GameModules.Config.HorseRaceHorseConfig?.[horse]?.profile;
    this.horseImg.visible = !!profile;
    if (profile) this.horseImg.source = profile;
    this.timeLab.text = formatTime(time);
    this.winImg.visible = hasWon;
  }

  hideBottomTime(isHidden: boolean): void {
    this.timeLab.visible = !isHidden;
  }
}

export interface HorseRaceSettlementPlayerSlot extends HorseRaceSettlementPlayerSlotSkin {}
/** A player's row. It moves from his previous place to the new one. */
export class HorseRaceSettlementPlayerSlot extends Component {
  private entry: Competition | undefined;

  setData(entry: Competition | undefined, player: RoomPlayer | undefined, isMe: boolean): void {
    this.entry = entry;
    this.visible = !!entry;
    if (!entry) return;
    const { playerIndex, history, prevRank, totalScore } = entry;
    this.bgImg.source = isMe ? 'sm_pp_xxdi_2_png' : 'sm_pp_xxdi_1_png';
    this.rankImg.source = badge(prevRank);
    this.playerName.text = nameOf(player);
    this.playerIcon.data = headOf(player);
    this.headFrameImg.source = `${frameOf(playerIndex)}_png`;
    // The row starts with the score before this round. A total of 12 with 5 from the last round
    // reads 7 and +5 until `playScoreChangeAnim` shows 12. An empty history counts as 0.
    const gained = history.at(-1)?.score ?? 0;
    this.scoreLab.text = `${totalScore - gained}`;
    this.addLab.text = `+${gained}`;
    for (const [i, icon] of [this.round1Horse, this.round2Horse, this.round3Horse].entries()) {
      // Rounds that have not been run have no entry, and their icons are hidden.
      const round = history[i];
      icon.visible = !!round;
      if (round) icon.setData(round.horseType ?? 0, round.time ?? 0, round.rank === 1);
    }
  }

  playEmoji(emoji: number): void {
    this.emojiBubble.visible = true;
    this.emojiBubble.ShowEmoji(emoji, () => {
      this.emojiBubble.visible = false;
    });
  }

  playScoreChangeAnim(): void {
    if (!this.entry) return;
    this.scoreLab.text = `${this.entry.totalScore}`;
    this.addLab.text = '';
    chain(this.scoreLab, [
      [3, scale(1.3), Ease.cubicOut],
      [4, scale(1)],
    ]);
  }

  playRankChangeAnim(): void {
    if (!this.entry) return;
    const { prevRank, totalRank } = this.entry;
    if (prevRank === totalRank) return;
    // Rows lie from top to bottom. Rising from place 3 to 1 gives 154 × -2 = -308, which moves the
    // row up by two places.
    const way = PITCH * (totalRank - prevRank);
    // Both halves start from this one value, so the row must have finished its opening move by
    // now.
    const { y } = this;
    // Draw a player who overtakes others above them.
    if (way < 0) this.parent!.addChild(this);
    chain(this, [[6, { y: y + way / 2 }, Ease.cubicIn]]).call(() => {
      this.rankImg.source = badge(totalRank);
      chain(this, [[6, { y: y + way }, Ease.cubicOut]]);
    });
  }
}

export interface HorseRaceSettlementView extends HorseRaceSettlementViewSkin {}
/** The ranking after a round. */
export abstract class HorseRaceSettlementView extends BaseEuiView {
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  protected abstract readonly look: { title: string; tips: [number, number] };
  protected room: RoomInfo | null = null;

  constructor() {
    super();
    this.skinName = 'HorseRaceSettlementViewSkin';
  }

  protected override initUI(): void {
    this._AddClick(this.emojiBtn, () => void openWindow('HorseRacePopupEmojiPanel', this.emojiBtn));
  }

  protected override OnOpen(room: RoomInfo | null): void {
    this.room = room;
    GameModules.SoundManager?.playWindowBgm(this, MATCH_MUSIC);
    const { title, tips } = this.look;
    this.titleImg.source = `${title}_png`;
    this.tips1.text = text(tips[0]);
    this.tips2.text = text(tips[1]);
    const { HorseRaceModel: race } = GameModules;
    this.multiShowGp.visible = race.doubleCount > 0;
    const list = standings(race.roomStatus.result);
    const hasBefore = list.some(({ hasPrev }) => hasPrev);
    const slots = [this.player1, this.player2, this.player3, this.player4];
    // Sorts a copy by the previous place, because `playRankChangeAnim` moves each row from there.
    const before = [...list].sort((a, b) => a.prevRank - b.prevRank);
    for (const [i, slot] of slots.entries()) {
      // With fewer than four players `entry` is undefined. No seat has the index -1, so `isMe`
      // stays false and the history is not read.
      const entry = before[i];
      const player = room?.playerMap?.[entry?.playerIndex ?? -1];
      const isMe = !!player && player.dbid === race.perspectiveActorId;
      slot.setData(entry, player, isMe);
      const last = isMe && entry.history.at(-1);
      if (last) dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SETTLEMENT_UPDATE_DATA, last.rank);
      const y = PITCH * i;
      // Row i waits 5 + i frames, falls in 4, overshoots by 8 px and returns in 2. The fourth row
      // rests after 8 + 4 + 2 = 14 frames.
      chain(slot, [[0, { alpha: 0, y: y - DROP }], [5 + i], [4, { alpha: 1, y: y + 8 }, Ease.cubicOut], [2, { y }]]);
    }
    this.emojiBtn.visible = room?.type === HorseRaceCreateRoomType.NORMAL && !race.isSpector;
    // Emojis come with a seat, but the slots follow `before`. A seat that is not found gives -1
    // and no slot, so nothing plays.
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EMOJI, (seat, emoji) =>
      slots[before.findIndex(({ playerIndex }) => playerIndex === seat)]?.playEmoji(emoji),
    );
    chain(this.titleImg, [
      [0, scale(3)],
      [6, scale(0.9), Ease.cubicOut],
      [4, scale(1)],
    ]);
    this.AddTimer(COUNTS, 1, () => {
      for (const slot of slots) slot.playScoreChangeAnim();
    });
    // Without previous places there is nothing to move from, so the rows stay.
    if (!hasBefore) return;
    this.AddTimer(COUNTS + 14 * FRAME, 1, () => {
      for (const slot of slots) slot.playRankChangeAnim();
    });
  }
}

export class HorseRaceRoundSettlementView extends HorseRaceSettlementView {
  protected readonly look = { title: 'sm_js_txt_bljs', tips: [20075028, 20075029] as [number, number] }; // 稍事休息 / 下一轮马上开始
}

export class HorseRaceFinalSettlementView extends HorseRaceSettlementView {
  protected readonly look = { title: 'sm_js_txt_smjs', tips: [20075030, 20075276] as [number, number] }; // 三轮已毕 / 看看谁是今天的冠军

  protected override OnOpen(room: RoomInfo | null): void {
    super.OnOpen(room);
    // In other rooms the server ends the match.
    if (room?.type === HorseRaceCreateRoomType.MATCH) this.AddTimer(STAYS, 1, () => this.CloseSelf());
  }

  protected override OnClose(): void {
    closeWindow('HorseRaceGameLayer');
    const isOver = !GameModules.HorseRaceModel.matchInfo?.stage;
    // The matching type proves that the room is not null. The rank view gets no `SettleResult`
    // here, since it needs one only for ranked matches.
    if (this.room?.type === HorseRaceCreateRoomType.MATCH && !isOver)
      openWindow('HorseRaceSettlementRankView', this.room!);
  }
}
