/*
 * Draws one camp's map as a tile that the entrance window fills, and enters the camp on a tap. The
 * window first calls initData with the tile's place in the list, which sets the pictures and the
 * name, and later updateData with the camp's latest numbers. These are kept in info, and each
 * redraw reads them again together with the stage held by the event's model. The protection
 * countdown calls back into updateInfoGroup, so the tile changes by itself when the flags lose
 * their protection. The bubble with the player's head runs apart from this, through
 * updateStayTime.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { Component, parseColor, parseMarkup, type Stage, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { PlayerIconData } from '../../../ui/people/PlayerIcon';
import { badgeOf } from '../../../ui/popups/cells/RankItem';
import { keepReadable } from '../../../ui/readable';
import { openWindow } from '../../../ui/windows';
import { CrossRivalCampConfig } from '../camps';
import { isFightStage, RivalPlace, RivalStage } from '../constants';
import type { CampInfo } from '../messages';
import { enterCamp } from './enter';

/**
 * Tint for the map while the land is closed, and for the flag picture outside the flag stage.
 */
const LOCKED = 0x757575;
/** In s. */
const DAY = 86_400;
const [CAN_ROB, NOTHING_TO_ROB] = ['#47ff54', '#ffb3a3'];

enum Words {
  Score = 30104005, // 积分{0}
  Cores = 30104006, // 阵眼{0}/{1}
  Flags = 30104007, // 本源{0}
  Robbable = 30104035, // 可夺{0}
  Safe = 30104036, // 不可夺取
}

const event = () => GameModules.CrossRivalModel;
const base = () => GameModules.Config.CrossRivalBaseConfig;
/**
 * Server time in ms. The stage times in the tables are seconds since the start of the day, hence
 * the factors of 1000 below.
 */
const now = (): number => GameServer.serverTimeMilli;
const show = Util.setIncludeInLayoutVisible;

/** Time of day at which the next stage begins; empty after the last one. */
function nextStart(): string {
  const row = GameModules.Config.CrossRivalOpenConfig?.[event().getCrossRivalId()];
  if (!row) return '';
  const today = DateUtils.getGMT8TodayStartTime(now());
  // The list must stay in ascending order, because find takes the first start that is still ahead.
  // With stages at 36,000 s and 72,000 s and a time of 75,600 s, both are over, so tomorrow's
  // first stage at 122,400 s is taken.
  const starts = [row.firstStageStart, row.secondtStageStart, row.firstStageStart + DAY];
  const next = starts.find((seconds) => today + 1000 * seconds > now()) ?? 0;
  // A start at or after the end of the event is not announced. The remainder turns tomorrow's
  // 122,400 s back into the time of day, 36,000 s.
  return today + 1000 * next < row.endTime ? DateUtils.getFormatBySecond(next % DAY, DateUtils.TIME_FORMAT_25) : '';
}

/** Additional score of a camp for its flags, as a text. */
export const bonusOf = (flags: number): string => `(${100 + Math.floor((flags * (base()?.flagBonus ?? 0)) / 100)}%)`;

/**
 * Merges with the class of the same name, so that the parts of the skin, such as scoreLab, are
 * typed as its members. It creates nothing at run time.
 */
export interface CrossRivalEntranceItem extends CrossRivalEntranceItemSkin {}
/** The map of a camp on the entrance window, with its score and rewards. A tap enters it. */
export class CrossRivalEntranceItem extends Component {
  private index = 0;
  private info: CampInfo | undefined;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(
      this,
      this.scoreLab,
      this.scoreRateLab,
      this.coreLab,
      this.coreRateLab,
      this.flagLab,
      this.flagStageLab,
      this.flagCdTip,
      this.flagCountLab,
    );
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this.touchGroup, this.baseGroup);
    this.touchGroup.addClickEvent(this.onTouchTap, this);
    this.flagInfoGroup.addClickEvent(() => openWindow('CrossRivalFlagInfoPanel', this.flagInfoGroup), this);
    // Hidden until updateStayTime finds that the player still has a place on this map.
    this.stayGroup.visible = false;
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    Tween.removeTweens(this.stayGroup);
  }

  /**
   * The index is the camp's place in the list, not its id. A camp without a row in the table keeps
   * the colours its name already has.
   */
  initData(index: number): void {
    this.index = index;
    this.entranceImg.source = event().getImgEntrance(index);
    this.campFlagImg.source = event().getImgCampFlag(index);
    this.campNameLab.text = event().getCrossRivalCampName(index);
    const row = CrossRivalCampConfig[index];
    if (!row) return;
    this.campNameLab.textColor = parseColor(row.color);
    this.campNameLab.strokeColor = parseColor(row.strokeColor);
  }

  /**
   * With undefined, the old picture stays, since updateViewUI returns early, but a tap no longer
   * does anything.
   */
  updateData(info: CampInfo | undefined): void {
    this.info = info;
    this.updateViewUI();
  }

  setRank(rank: number): void {
    this.currentState = `state${rank}`;
    this.rankImg.source = badgeOf(rank);
  }

  updateViewUI(): void {
    const { info } = this;
    if (!info) return;
    // Until the server has ranked the camps, their order in the list serves as rank: index 0 is
    // shown as rank 1.
    this.setRank(info.rank ?? this.index + 1);
    // GetGuideTarget of the entrance window also reads this visibility to tell a rival camp from
    // the player's own.
    this.ownImg.visible = info.camp === event().getCrossRivalCamp();
    this.updateInfoGroup();
    this.showOpen(isFightStage(event().getCrossRivalStage()));
  }

  /** Whether the land can be entered. */
  showOpen(isOpen: boolean): void {
    this.entranceImg.tint = isOpen ? 0xffffff : LOCKED;
    this.lockImg.visible = this.lightImg.visible = !isOpen;
    const start = isOpen ? '' : nextStart();
    // An empty start stays an empty text, so no opening time is shown after the last stage or
    // while the land is open.
    this.opensLab.text = start && say('{0}开放', start);
    this.glowSp.visible = isOpen;
  }

  /**
   * Runs for new data and again when the protection countdown ends. It needs no arguments because
   * it takes everything from info and the model.
   */
  updateInfoGroup(): void {
    const { info } = this;
    if (!info) return;
    const stage = event().getCrossRivalStage();
    this.scoreLab.text = text(Words.Score, info.score);
    this.scoreRateLab.text = bonusOf(info.flag);
    this.flagCountLab.text = String(info.flag);
    this.flagLab.text = text(Words.Flags, info.flag);
    show(this.flagInfoGroup, true);
    show(this.coreGroup, stage === RivalStage.Cores);
    show(this.flagGroup, stage !== RivalStage.Cores);
    show(this.flagStageLab, stage === RivalStage.Flag);
    if (stage === RivalStage.Cores) {
      // The table gives the cores of one line, so the total grows with the lines: 4 cores on 3
      // lines show a maximum of 12.
      const perLine = GameModules.Config.CrossRivalSceneItemConfig?.[RivalPlace.Core]?.initialNum ?? 0;
      this.coreLab.text = text(Words.Cores, info.core, perLine * event().getCrossRivalLineCount());
      // The rate is in hundredths of a percent and is rounded down: 1250 becomes 12%.
      this.coreRateLab.text = `(${Math.floor(info.coreRate / 100)}%)`;
    }
    // Outside the flag stage undefined is passed, which greys the flag picture and ends any
    // display of protection.
    this.showProtection(stage === RivalStage.Flag ? info : undefined);
  }

  /** Shows whether the flags can be captured, or how long they are still protected. */
  private showProtection(info: CampInfo | undefined): void {
    const { flag = 0, flagReborn = 0 } = info ?? {};
    const isProtected = now() < flagReborn;
    // The last flag cannot be captured, so a camp needs at least two. At the exact ms of
    // flagReborn, the flags are neither protected nor open to capture.
    const canRob = !!info && now() > flagReborn && flag > 1;
    this.flagInfoImg.tint = info ? 0xffffff : LOCKED;
    show(this.flagCdTip, isProtected);
    show(this.flagCdTime, isProtected);
    show(this.flagCountLab, !isProtected);
    // The rate is in ten-thousandths and the result is rounded down: a rate of 2000 with 12 flags
    // gives 2.4, shown as 2.
    const words = canRob
      ? text(Words.Robbable, Math.floor(((base()?.flagRobRate ?? 0) / 10_000) * flag))
      : text(Words.Safe);
    this.flagStageLab.textFlow = parseMarkup(`<font color="${canRob ? CAN_ROB : NOTHING_TO_ROB}">${words}</font>`);
    if (!isProtected) return;
    // The label counts in whole seconds. The added second puts its end after flagReborn: 5500 ms
    // gives 6 s, whereas 5 s would call back while the flags are still protected.
    this.flagCdTime.SetEndTime(Math.floor(flagReborn / 1000) + 1);
    this.flagCdTime.SetCallbackFunc(this.updateInfoGroup, this);
  }

  /** Shows the player's head on the map that he has not left yet. */
  updateStayTime(isHere: boolean, end: number): void {
    const { stayGroup } = this;
    // An earlier bubble animation is removed first, so that repeated updates do not stack
    // animations on the same group.
    Tween.removeTweens(stayGroup);
    stayGroup.visible = isHere && end > now();
    if (!stayGroup.visible) return;
    const { avatar: id, avatarurl: url }: PlayerIconData = GameModules.PlayerInfoModel.getPlayerIconData();
    this.stayHead.data = { id, url };
    this.stayTime.SetEndTime(Math.floor(end / 1000));
    // When the time is up, the method calls itself with values that hide the bubble and stop its
    // animation.
    this.stayTime.SetCallbackFunc(() => this.updateStayTime(false, 0));
    Util.playBubbleTipAnim(stayGroup);
  }

  onTouchTap(): void {
    if (this.info) enterCamp(this.info);
  }
}
