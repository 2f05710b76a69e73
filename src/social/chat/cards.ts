/*
 * Draws shared things as cards in the chat. ChatCardItem serves the general case and takes banner,
 * button label and tap action from the kind of the thing. Fights have a layout of their own:
 * ChatFightItem hands the content to ChatFightPanel, which splits it into two sides, one for each
 * player icon, and starts the replay itself. fightKind describes fights to the code that lists the
 * kinds of shares.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import type { SharedThing, ShareKind } from './kinds';
import { oneLine } from './rules';

const LOOK = 30031309; // 查看
const FIGHT_RUNS = 30036966; // 战斗中无法观看
/**
 * Keys of a fighter's fashionMap.
 */
const [AVATAR, FRAME] = [102, 103];
const [TOP_ARENA, DUEL] = [52, 19];

export interface ChatCardItem extends ChatCardItemSkin {}
/** A shared object in the chat. Only its button can be tapped. */
export class ChatCardItem extends ItemRenderer<SharedThing> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Bound once, but the data is read at the tap, so a card that has been given another thing
    // opens the one it shows now.
    this.goto.addClickEvent(() => {
      const { kind, content, line } = this.data;
      kind.open(content, line);
    });
  }

  protected override dataChanged(): void {
    const { kind, content, words } = this.data;
    this.cardBg.source = kind.banner ?? '';
    this.thingGroup.visible = !!kind.isItem;
    // content.id is only read for items; other kinds clear the picture of an earlier one.
    this.thingImg.source = kind.isItem ? ResDataPath.GetImgByID(content.id) : '';
    this.cardDesc.textFlow = parseMarkup(words);
    // A kind without its own label gets the general one.
    this.gotoLab.textFlow = parseMarkup(kind.label?.() ?? text(LOOK));
  }
}

// ---- shared fights

interface Fighter {
  dbid: string;
  level: number;
  name: string;
  power: number;
  title?: number;
  fashionMap?: Record<number, number>;
}

/** A fight as the server tells of it. */
export interface SharedFight {
  type: number;
  /** 1: the attacker has won. */
  win: number;
  atkInfo: Fighter;
  defInfo: Fighter;
  recordId: string | number;
  lv?: number;
}

interface Side {
  fighter: Fighter;
  isWin: boolean;
}

export interface ChatFightPlayerIcon extends ChatFightPlayerIconSkin {}
export class ChatFightPlayerIcon extends ItemRenderer<Side> {
  protected override dataChanged(): void {
    const { fighter, isWin } = this.data;
    // Title and fashionMap may be missing; then the title is 0, and avatar and frame are
    // undefined.
    const { dbid, level, name, power, title = 0, fashionMap = {} } = fighter;
    this.playerIcon.data = {
      playerId: dbid,
      lv: level,
      avatar: fashionMap[AVATAR],
      frame: fashionMap[FRAME],
      title,
    };
    this.winImage.visible = isWin;
    this.lostImage.visible = !isWin;
    this.nameLab.text = oneLine(name);
    this.powerCell.setValue(power);
  }
}

export interface ChatFightPanel extends ChatFightPanelSkin {}
/** Card of a shared fight, with a replay button. */
export class ChatFightPanel extends ItemRenderer<SharedFight> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.callBackBtn.addClickEvent(this.replay, this);
  }

  protected override dataChanged(): void {
    const { type, win, atkInfo, defInfo, lv = 0 } = this.data;
    this.atk.data = { fighter: atkInfo, isWin: win === 1 };
    // Exactly one side wins: any value other than 1 gives the victory to the defender.
    this.def.data = { fighter: defInfo, isWin: win !== 1 };
    this.pkImg.source = type === DUEL ? 'chat_bm_xmdj' : 'chat_bm_vs';
    this.listReward.visible = type === DUEL;
    // The entries are empty because only their number matters: lv 3 gives three, lv 12 gives nine,
    // and a missing lv none.
    this.listReward.updateData(type === DUEL ? Array.from({ length: Math.min(lv, 9) }, () => ({})) : []);
    this.callBackBtn.visible = !!GameModules.ShareModel;
  }

  /**
   * A running battle comes first and leaves only a tip. Fights of type TOP_ARENA are fetched
   * through their own model, the others through ShareModel; if the model is absent, nothing
   * happens.
   */
  private replay(): void {
    const { type, recordId } = this.data;
    if (GameModules.RaidMgr.mBattleRaid) tip(FIGHT_RUNS);
    else if (type === TOP_ARENA) GameModules.TopArenaModel?.sendPlayBacks(recordId, false);
    else GameModules.ShareModel?.sendShareCallBackFight(recordId);
  }
}

export interface ChatFightItem extends ChatFightItemSkin {}
export class ChatFightItem extends ItemRenderer<SharedThing> {
  protected override dataChanged(): void {
    const { content, line } = this.data;
    // Only the background is mirrored for own messages, so the names and numbers on the panel stay
    // legible.
    this.contentBg.scaleX = line.isMe ? -1 : 1;
    this.chatFightPanel.data = content;
  }
}

export const fightKind: ShareKind<SharedFight> = {
  news: 30031312, // 分享了一场战斗
  card: 'ChatFightItem',
  // An empty text is a valid description, as the card speaks for itself. Undefined is returned if
  // one of the fighters is missing.
  describe: ({ atkInfo, defInfo }) => (atkInfo && defInfo ? '' : undefined),
  // Nothing to do here, since the replay button on the card does the work.
  open: () => {},
};
