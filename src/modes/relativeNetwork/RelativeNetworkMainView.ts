/*
 * Runs a round of a puzzle in which the people of a chapter appear twice: as hidden places joined
 * by relation lines, and as shuffled cards in a row, from which they are dragged to their own
 * places. `begin` fills `people`, `places` and `unplaced`; afterwards a person leaves `unplaced`
 * only through `put`, after a correct drop or an answer bought with an advert. The round is won
 * when `unplaced` is empty, and `step` counts down the time. Named pauses of `run` hold the round
 * during questions, adverts and answer flights, while `isBusy` blocks new drags as long as a card
 * flies.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { type Button, type DisplayObject, Ease, type ItemTapEvent, Tween } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { CardDrag, cellAt } from '../../ui/touch/CardDrag';
import { openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import { FirstMove } from '../base/miniGames/FirstMove';
import { HubGameView } from '../base/miniGames/HubGameView';
import { HubGame } from '../investGame/games';
import { hintFor, type Person, relationsOf } from './net';
import { cardOf, RelativeNetworkItem, RelativeNetworkLineItem } from './pieces';

const [CHAPTER, MORE_TIME, HELP] = [30020263, 30097001, 30097005]; // 第{0}关 / 时间到了！看一段广告，可以多得{0}秒。 / 看一段广告，换取一次帮助？
enum Advert {
  MoreTime = 16,
  Hint = 17,
  Answer = 18,
}
/** Duration in ms of the flight of an answer, and of a card that returns to the row. */
const [FLIGHT, RETURN] = [400, 450];
/**
 * `HURRY` is in seconds, unlike the other durations here, because `showTime` compares it with the
 * rounded seconds on the clock.
 */
const [SECOND, HURRY] = [1000, 10];
/** Time in ms in which the player sees the solved network before the result covers it. */
const SOLVED = 1200;
/** Place of the first hint, above the network. */
const WORDS_Y = 170;
const [CALM, URGENT] = [0xffffff, 0xff8a7a];

export interface RelativeNetworkMainView extends RelativeNetworkMainViewSkin {}
/** Game in which the player puts people in the right places of a network, guided by their relations. */
export class RelativeNetworkMainView extends HubGameView {
  protected readonly game = HubGame.RelativeNetwork;
  private people: Person[] = [];
  /** People without a place, in the order of the row. */
  private unplaced: Person[] = [];
  /**
   * Keyed by the person object itself, so `people` and `unplaced` must hold the same objects.
   * `draw` rebuilds it for a new network.
   */
  private readonly places = new Map<Person, RelativeNetworkItem>();
  /**
   * Time left in ms. The last step can take it below 0.
   */
  private time = 0;
  private isExtraTimeUsed = false;
  private isBusy = false;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, () => this.askToLeave(() => (this.isSolved ? 1 : 0)));
    this._AddClick(this.hintBtn, this.hint);
    this._AddClick(this.answerBtn, this.answer);
    // A tap has no effect, so it explains the drag.
    this._AddItemClick(
      this.rowList,
      ({ itemRenderer }: ItemTapEvent) => this.run.isRunning && this.teach(itemRenderer),
    );
    // Both lists are read through functions, because the row and the places change after this
    // setup has run.
    const rowCells = cellAt(() => this.rowList.children as RelativeNetworkItem[]);
    const placeAt = cellAt(() => this.places.values());
    new CardDrag<RelativeNetworkItem, RelativeNetworkItem>(this, {
      cardAt: (x, y) => (this.run.isRunning && !this.isBusy ? rowCells(x, y) : undefined),
      placeAt: (x, y) => {
        const place = placeAt(x, y);
        // Only a place that is still hidden accepts a card. `reveal` clears `isHide`, so a solved
        // place is no target any more.
        return place?.data.isHide ? place : undefined;
      },
      copy: ({ data }) => Object.assign(new RelativeNetworkItem(), { data }),
      lift: (card, isLifted) => {
        card.visible = !isLifted;
      },
      over: (place) => this.light(place),
      drop: (card, place) => this.drop(card, place),
      scroller: this.rowScroller,
    });
  }

  protected override begin(): void {
    const { RelationshipNetChapterConfig: chapters, RelationshipNetLineConfig: nets } = GameModules.Config;
    this.time = (chapters?.[this.chapter]?.timeLimit ?? 0) * SECOND;
    this.isExtraTimeUsed = this.isBusy = false;
    for (const button of [this.hintBtn, this.answerBtn]) enable(button, true);
    this.titleLab.text = text(CHAPTER, this.chapter);
    this.people = records(nets?.[this.chapter]);
    this.draw();
    // A copy, because the shuffle works in place and `people` has to keep its order: `relationsOf`
    // uses that order to pick the text of a mutual relation.
    this.unplaced = [...this.people];
    CommonUtils.ShuffleList(this.unplaced);
    this.showRow();
    this.showTime();
  }

  protected override OnClose(): void {
    // The window may close before the result was sent.
    if (this.isSolved) this.finish(1);
    super.OnClose();
  }

  private get isSolved(): boolean {
    // Before `begin` has loaded a network, both lists are empty. Without the first condition,
    // closing the window then would count as a win.
    return this.people.length > 0 && !this.unplaced.length;
  }

  protected override missing(): string {
    return say('还有{0}人没有找到位置', this.unplaced.length);
  }

  private draw(): void {
    this.lineGr.removeChildren();
    this.placeGr.removeChildren();
    this.places.clear();
    for (const data of relationsOf(this.people))
      this.lineGr.addChild(Object.assign(new RelativeNetworkLineItem(), { data }));
    for (const person of this.people) {
      const place = new RelativeNetworkItem();
      this.placeGr.addChild(place);
      // The card already holds the name and picture, so `reveal` only has to switch `isHide`.
      place.data = cardOf(person, true);
      // `pos` is the middle of the card, but x and y set its top left corner. With a width of 108,
      // a person at 0 gets x = -54.
      place.x = person.pos[0] - place.width / 2;
      place.y = person.pos[1] - place.height / 2;
      this.places.set(person, place);
    }
  }

  private showRow(): void {
    this.rowList.updateData(this.unplaced.map((person) => cardOf(person)));
    this.leftLab.text = say('还剩{0}人', this.unplaced.length);
  }

  /** Draws the way of a card to the network. */
  private teach(card: DisplayObject): void {
    // The arrow ends at the origin of `netGr`, which is the centre of the network, so it does not
    // give away the correct place.
    const [from, to] = [card.localToGlobal(card.width / 2, card.height / 2), this.netGr.localToGlobal(0, 0)];
    FirstMove.show(this, this.game, from, to, say('按住人物，向上拖到他的位置'), WORDS_Y);
  }

  // ---- time

  protected step(ms: number): void {
    const [card] = this.rowList.children;
    if (card && FirstMove.isDue(this.game)) this.teach(card);
    this.time -= ms;
    this.showTime();
    if (this.time <= 0) this.timeOver();
  }

  private showTime(): void {
    // Rounds up, so 0:00 appears only when the time is really over: 61,200 ms gives 62 seconds and
    // is shown as 1:02. The clock changes colour from 10,000 ms down.
    const seconds = Math.max(0, Math.ceil(this.time / SECOND));
    this.timeLab.text = `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
    this.timeLab.textColor = seconds <= HURRY ? URGENT : CALM;
  }

  private timeOver(): void {
    // Extra time is offered at most once per round. If it was used or no advert can be offered,
    // the round is lost at once.
    if (this.isExtraTimeUsed || noAdverts() || GameModules.AdModel.checkAd(Advert.MoreTime)) {
      this.finish(0);
      return;
    }
    const { upSecond = 0 } = GameModules.Config.RelationshipNetBaseConfig ?? {};
    const more = (): void => {
      this.isExtraTimeUsed = true;
      // Sets the time instead of adding to it, which drops the few ms by which the last step went
      // below 0. An `upSecond` of 30 gives exactly 30,000 ms.
      this.time = upSecond * SECOND;
    };
    this.help(Advert.MoreTime, text(MORE_TIME, upSecond), more, () => this.finish(0));
  }

  // ---- helps

  /** Offers help for watching an advert. The time is stopped until the player has answered. */
  private help(advert: number, question: string, done: () => void, failed?: () => void): void {
    if (!this.run.isRunning || !GameModules.AdModel.checkHasAds()) return;
    this.run.pause('help');
    // Wraps each outcome so that the pause ends whichever way the player or the advert decides.
    // The window may have closed in the meantime; then the round must not be changed any more.
    const answered = (act?: () => void) => (): void => {
      this.run.resume('help');
      if (this.m_IsOpen) act?.();
    };
    const watch = (): void => GameModules.AdModel.showRewardAd(advert, answered(done), answered(failed), false);
    UserWarn.ins().showWarnLabel(question, { func: watch }, { func: answered(failed) }, 'adCheck');
  }

  private hint(): void {
    // Tell the player before he watches an advert.
    const pair = hintFor(this.unplaced, Math.random);
    if (!pair) {
      tip(say('剩下的人彼此没有关系，没有线索可以提示'));
      return;
    }
    // The pair is still valid after the advert: during the pause `drop` ignores cards and no other
    // help can start, so nobody is placed.
    this.help(Advert.Hint, text(HELP), () => {
      openWindow('RelativeNetworkTipsView', cardOf(pair[0]), cardOf(pair[1]));
      enable(this.hintBtn, false);
    });
  }

  /** Moves the first person of the row to the correct place. */
  private answer(): void {
    this.help(Advert.Answer, text(HELP), () => {
      const [person] = this.unplaced;
      const place = person && this.places.get(person);
      if (!place) return;
      enable(this.answerBtn, false);
      // The code below takes the first child as the card of the first person and starts the flight
      // from its position. The row therefore has to be back at its start and laid out before that.
      this.rowScroller.viewport!.scrollH = 0;
      this.rowList.validateNow();
      const card = this.rowList.children[0] as RelativeNetworkItem;
      // Keeps the time from running out during the flight. `put` comes after the resume and may
      // set its own pause.
      this.run.pause('answer');
      this.fly(card, card, place, FLIGHT, () => {
        this.run.resume('answer');
        this.put(person);
      });
    });
  }

  /**
   * Animates a copy of a card between two places. Meanwhile, the card itself is hidden and the player cannot do
   * anything else.
   */
  private fly(
    card: RelativeNetworkItem,
    from: DisplayObject,
    to: DisplayObject,
    time: number,
    done?: () => void,
  ): void {
    const copy = Object.assign(new RelativeNetworkItem(), { data: card.data });
    // Cards and places lie in different containers, so their positions are converted to the
    // coordinates of this view, in which the copy moves.
    const place = (target: DisplayObject) => {
      const global = target.localToGlobal(0, 0);
      const { x, y } = this.globalToLocal(global.x, global.y);
      return { x, y };
    };
    this.isBusy = true;
    copy.touchEnabled = card.visible = false;
    this.addChild(copy);
    Object.assign(copy, place(from));
    Tween.get(copy)
      .to(place(to), time, Ease.sineInOut)
      .call(() => {
        copy.removeFromParent();
        card.visible = true;
        // Input is free and the card visible again before `done` runs, because `done` may rebuild
        // the row through `put`.
        this.isBusy = false;
        done?.();
      });
  }

  // ---- people

  private light(place: RelativeNetworkItem | undefined): void {
    for (const one of this.places.values()) one.lightImg.visible = one === place;
  }

  private drop({ data }: RelativeNetworkItem, place: RelativeNetworkItem | undefined): void {
    this.light(undefined);
    // The time may have run out during the drag. Such a drop counts neither as right nor as wrong.
    if (!place || !this.run.isRunning) return;
    const person = this.unplaced.find(({ chat }) => chat === data.id);
    // Each person has one correct place, so comparing the place objects is enough. Any other
    // hidden place refuses the card, even if the person has a relation to its neighbours.
    if (person && this.places.get(person) === place) {
      this.put(person);
      return;
    }
    place.refuse();
    GameModules.SoundManager?.PlayEffect('effect_relation_wrong_mp3');
    const card = (this.rowList.children as RelativeNetworkItem[]).find((one) => one.data.id === data.id);
    if (card) this.fly(card, place, card, RETURN);
  }

  private put(person: Person): void {
    this.places.get(person)!.reveal();
    GameModules.SoundManager?.PlayEffect('effect_relation_right_mp3');
    this.unplaced = this.unplaced.filter((one) => one !== person);
    this.showRow();
    if (this.unplaced.length) return;
    // Stops the clock, so a win in the last second cannot turn into a defeat while the solved
    // network is shown. If the window closes before the timer fires, `OnClose` reports the win.
    this.run.pause('solved');
    this.AddTimer(SOLVED, 1, () => this.finish(1));
  }
}

function enable(button: Button, isEnabled: boolean): void {
  UIUtils.setGray(button, !isEnabled);
  button.touchEnabled = isEnabled;
}
