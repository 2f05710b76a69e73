/** A part of the game as the robot plays it. */
export interface Feature {
  /** Level at which the player discovers it. */
  level: number;
  /** Captions, names or pictures of the buttons that lead to it from the main screen. If there are none, the main screen itself is played. */
  path: readonly string[];
  /** Lines of the GM console for goods that come from other features, and for events. */
  supplies?: readonly string[];
  /** Number of the mini game whose advert has brought the player here, so that it is on offer today. */
  advert?: number;
  /** The host's first offer gives rewards on seven days. */
  hasDayOffer?: true;
  /** The player enters the game anew every morning, and sees what opens then. */
  logsIn?: true;
  /** Controls that the robot leaves alone, by name or caption. */
  spares?: RegExp;
  /** Controls that the player uses again and again, by name or caption, even if they usually lead elsewhere. In games he touches or drags them. */
  likes?: RegExp;
  /** Windows with a map or game between their buttons. The player also touches random places there. */
  field?: RegExp;
  /** Cards that the player drags, and the places for them, by name or caption. */
  drags?: readonly [card: RegExp, place: RegExp];
  /** Time in seconds in which the character walks to what the player has tapped on a map. */
  walk?: number;
  /** Buttons that start something automatic. The player watches it until nothing changes any more. */
  watches?: RegExp;
  /** Controls that may stay without effect, by name. */
  idle?: RegExp;
  /** Tokens for each morning. Without any, the player leaves offers for real money alone. */
  tokens?: number;
  /** Console lines for each morning. */
  daily?: readonly string[];
  /** Events of the calendar to which it belongs. The robot starts them and also plays the day after their end. */
  events?: readonly number[];
  /** Only long simulations play it: it shows what the others leave out, such as sharing. */
  isRare?: true;
  /** The button that leads to the feature disappears when everything has been claimed. */
  ends?: boolean;
  /** Caption of what stays open for a day after the end of the event, such as its shop. */
  lastDay?: string;
}
