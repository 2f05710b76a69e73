/*
 * Shows on the fishing screen whether a tide is running and when the current phase ends. `update`
 * works out the phase from the room's time and the server clock, sets the text and countdown, and
 * hands itself to the countdown label as callback, so the end of one phase brings up the next. A
 * change of phase also switches the music and fades the school in or out. `stop` ends the tween,
 * the animation and the countdown.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { playOnce, SpineHelper } from '../../../ui/spine';
import { tideAt } from '../rules';

const TIDE = 30035832; // 鱼潮来袭，余下
const CALM = 30035807; // 距下次鱼潮
const [TIDE_MUSIC, CALM_MUSIC] = ['fish_yucaolaixi_mp3', 'fish_bgm_mp3'];
const [FADE, SCHOOL_WAITS, SLOWS] = [2000, 233, 2666];
const [FAST, SLOW] = [350, 50];

type Screen = BaseEuiView &
  Pick<
    FishMainPanelSkin,
    'tideGr' | 'tideDesc' | 'fishTideTimeLabel' | 'fishTideGr' | 'fishTideReportGr' | 'schoolSeries'
  >;

/** The tides of a scene: calm phases alternate with schools of fish, at the same time for all players. */
export class Tide {
  /**
   * Phase at the last update. Undefined before the first one, which therefore counts as a change
   * even in a calm phase.
   */
  private isHigh: boolean | undefined;

  constructor(protected readonly screen: Screen) {}

  /** Shows the current phase. Called again at its end. */
  update(): void {
    const base = GameModules.Config.FishBaseConfig;
    const began = GameModules.FishRoomModel.roomInfo?.time;
    if (!base || began === undefined) return;
    const { isTide, ends } = tideAt(base, began, GameServer.serverTime);
    const { screen } = this;
    screen.tideGr.visible = isTide;
    screen.tideDesc.text = text(isTide ? TIDE : CALM);
    // The label calls back once per end time.
    screen.fishTideTimeLabel.SetCallbackFunc(this.update, this);
    screen.fishTideTimeLabel.SetEndTime(ends);
    if (isTide === this.isHigh) return;
    // On a first update in a calm phase, no school has risen yet, so there is nothing to fade out.
    const isFirst = this.isHigh === undefined;
    this.isHigh = isTide;
    GameModules.SoundManager?.playWindowBgm(screen, isTide ? TIDE_MUSIC : CALM_MUSIC);
    if (isTide) this.rise();
    else if (!isFirst) this.fall();
  }

  protected rise(): void {
    const { schoolSeries: school, fishTideReportGr: report } = this.screen;
    school.visible = true;
    school.alpha = 0;
    school.setTwoSpeed(FAST, SLOW, SLOWS);
    school.playAnim(true);
    // The override drops a fade-out that is still running, whose last step would hide the school
    // again.
    Tween.get(school, { override: true }).wait(SCHOOL_WAITS).to({ alpha: 1 }, FADE);
    const news = SpineHelper.createAsyncSpine('sp_ui_diaoyu_yuchaolaixi');
    if (!news) return;
    report.removeChildren();
    report.addChild(news);
    void playOnce(news).then(() => news.removeFromParent());
  }

  protected fall(): void {
    const { schoolSeries: school } = this.screen;
    Tween.get(school, { override: true })
      .to({ alpha: 0 }, FADE)
      .call(() => {
        school.playAnim(false);
        school.visible = false;
      });
  }

  stop(): void {
    Tween.removeTweens(this.screen.schoolSeries);
    this.screen.schoolSeries.playAnim(false);
    this.screen.fishTideTimeLabel.Stop();
  }
}
