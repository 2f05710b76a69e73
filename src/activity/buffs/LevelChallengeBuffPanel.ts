/*
 * Shows one talisman per group and lets the player activate it with an advert or pick another. The
 * main panel builds `Talisman` rows from the activity data, and the cell renders them and sends
 * taps back through `activate` or by opening the selection panel. Selection keeps its choice
 * locally until it is confirmed. Both panels take their data from `eventWindow` and send requests
 * through the activity object.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityLevelChallengeBuff, SEEN } from './ActivityLevelChallengeBuff';
import { BUFF_ADVERT, BUFFS, type BuffRow } from './rules';

const ABOUT = 30033723; // 每组选一道灵符，激活后助力两小时
const CARD = 30033724; // 持有月卡，活动期间每组灵符持续生效
const CHOOSE = 30033728; // 选择灵符

/**
 * Shared by both panels: the main one uses the first three states, the selection uses `choice` and
 * `chosen`.
 */
interface Talisman {
  group: number;
  row: BuffRow | undefined;
  /** `waits`: it has to wait for a card, because the host has no adverts. */
  state: 'rests' | 'waits' | 'helps' | 'choice' | 'chosen';
  /** End of the bonus in ms. */
  until?: number;
  /**
   * Set only by the main panel; cells in the selection have none.
   */
  activate?(): void;
}

export interface LevelChallengeBuffCell extends LevelChallengeBuffCellSkin {}
/** A talisman: the selected one of a group, or one of several to choose from. */
export class LevelChallengeBuffCell extends ItemRenderer<Talisman> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers read `this.data` at the moment of the tap, so they are bound once and still act
    // on the row the cell currently shows.
    this.selectBtn.addClickEvent(() =>
      openWindow('LevelChallengeSelectBuffPanel', this.data.group, this.data.row?.id ?? 0),
    );
    this.freeBtn.addClickEvent(() => this.data.activate?.());
  }

  protected override dataChanged(): void {
    const { group, row, state, until = 0 } = this.data;
    const { activity15GroupName: names } = GameModules.Config.ActivityBaseConfig ?? {};
    this.currentState = state;
    this.groupLab.text = text(names?.[group] ?? 0);
    this.iconImg.source = row?.icon ?? '';
    // Cleared first, so a cell without a row does not keep the texts of its previous one.
    this.nameLab.text = this.valueLab.text = '';
    if (row) {
      // Only the first attribute is displayed, even if the talisman has several.
      const { id, num } = Util.getFirstAttr(row.attrs);
      this.nameLab.text = Util.parseAttrName(id);
      this.valueLab.text = `+${GameUtil.formatAttrValue(id, num)}`;
    }
    if (state === 'rests') this.freeBtn.setAd();
    if (state === 'helps') this.endLab.SetEndMilliTime(until, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }
}

export interface LevelChallengeBuffPanel extends LevelChallengeBuffPanelSkin {}
/** Talismans by group. An advert activates one for some time; the monthly card activates all permanently. */
export class LevelChallengeBuffPanel extends eventWindow<ActivityLevelChallengeBuff>({
  type: BUFFS,
  events: ['Recharge_Info_Update'],
}) {
  /** Groups with a pending activation. */
  private readonly asked = new Set<number>();

  /**
   * With the card, the day record alone decides. Without it, three things must hold: the host has
   * adverts, the panel has not been seen since the login record was last reset, and some group is
   * inactive.
   */
  static checkShowRedPoint(): boolean {
    const data = ActivityLevelChallengeBuff.getActivityData();
    if (!data?.getActivityTimeRemaining()) return false;
    const records = GameModules.TemporaryRecordsModel;
    if (data.hasCard) return records.checkSameDayRecord(SEEN);
    return !!GameModules.AdModel?.hasAdverts() && !records.checkLoginRecord(SEEN) && data.hasRestingGroup();
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.cardLab.textFlow = parseMarkup(text(CARD));
    this._AddClick(this.cardGroup, () => openWindow('SuperGiftMainView', registry.get('MonthCard')));
  }

  protected override OnOpen(...args: unknown[]): void {
    // Drops locks left from an earlier opening, whose answers may not have arrived.
    this.asked.clear();
    super.OnOpen(...args);
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN, true);
    GameModules.TemporaryRecordsModel.setSameDayRecord(SEEN);
    // Sent after both records are written, so that the dot is evaluated with the new values.
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected draw(data: ActivityLevelChallengeBuff): void {
    const now = GameModules.GameServer.serverTimeMilli;
    const hasAdverts = !!GameModules.AdModel?.hasAdverts();
    this.aboutLab.textFlow = parseMarkup(hasAdverts ? text(ABOUT) : say('每组选一道灵符'));
    const talismans = Object.entries(data.groupMap).map(([key, rows]): Talisman => {
      const group = Number(key);
      // In ms and capped by the end of the event: a bonus stored as 7200 s in an event ending at
      // 5,000,000 ms gives 5,000,000.
      const until = data.helpsUntil(group);
      // Stays undefined if the selected id is not in this group; the cell then shows no icon or
      // values.
      const row = rows.find(({ id }) => id === data.getSelectedIdByGroupId(group));
      // A running bonus wins over the lack of adverts, so `waits` appears only for inactive
      // groups.
      const state = until > now ? 'helps' : hasAdverts ? 'rests' : 'waits';
      return { group, row, until, state, activate: () => this.activate(group) };
    });
    this.list.updateData(talismans);
    Util.setIncludeInLayoutVisible(this.cardGroup, !data.hasCard);
  }

  /**
   * Locks the group from the tap until the request succeeds or fails, so a second tap cannot start
   * another advert. Other groups stay available.
   */
  private activate(group: number): void {
    if (this.asked.has(group)) return;
    this.asked.add(group);
    const release = (): void => void this.asked.delete(group);
    // The advert is counted only after the activation has succeeded.
    const begun = (): void => {
      release();
      GameModules.AdModel.countAd(BUFF_ADVERT);
    };
    const begin = (): void => {
      // The activity is looked up again after the advert, because it may be gone by then. The lock
      // must be released in that case too.
      if (this.activity) this.activity.sendFreeActivation(group, begun, release);
      else release();
    };
    GameModules.AdModel.showRewardAd(BUFF_ADVERT, begin, release, false, false);
  }
}

export interface LevelChallengeSelectBuffPanel extends LevelChallengeSelectBuffPanelSkin {}
/** Selection of another talisman for a group. */
export class LevelChallengeSelectBuffPanel extends eventWindow<ActivityLevelChallengeBuff>({ type: BUFFS }) {
  private group = 0;
  private chosen = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(CHOOSE);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      // `row` is present because `draw` below sets it for every item of this list.
      this.chosen = (item as Talisman).row!.id;
      this.refresh();
    });
    this._AddClick(this.sureBtn, () => {
      // Sends the choice without a callback and closes at once, without waiting for the answer.
      this.activity?.sendModuleSelect(this.group, this.chosen);
      this.CloseSelf();
    });
  }

  protected override OnOpen(group = 0, chosen = 0): void {
    // Both values are stored before the base class opens the window, so that drawing can already
    // use them.
    this.group = group;
    this.chosen = chosen;
    super.OnOpen();
  }

  protected draw({ groupMap }: ActivityLevelChallengeBuff): void {
    const { group, chosen } = this;
    // An unknown group gives an empty list. A `chosen` of 0 marks nothing unless a row has that
    // id.
    this.list.updateData(
      (groupMap[group] ?? []).map((row): Talisman => ({ group, row, state: row.id === chosen ? 'chosen' : 'choice' })),
    );
  }
}
