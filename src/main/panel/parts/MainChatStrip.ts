/*
 * Keeps a short list of recent chat lines current while the strip is on the stage. Entering and
 * the two chat events all lead to the same refresh, which reads channel, lines and notification
 * state from the models again, so the strip holds no chat data of its own. The list then gives
 * each record to a line renderer, which picks plain text or styled runs.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { ArrayCollection, Component, type TextRun } from '../../../engine';

const [WORLD, ALL_SERVERS] = [0, 3];
const ALL_SERVERS_OPEN = 121;

interface Line {
  tabType: number;
  chatName: string;
  chatLab: string;
  textFlow?: TextRun[];
}

export interface MainChatLine extends MainChatLineSkin {}
export class MainChatLine extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { tabType, chatName, chatLab, textFlow } = this.data;
    const mark = GameConst.ChatMainItemTabImg[tabType];
    this.chatChannel.source = mark ?? '';
    // A channel without a picture gives up its space, so the name moves to the front.
    UIUtils.setIncludeInLayoutVisible(this.chatChannel, !!mark);
    this.chatName.text = chatName;
    // Plain text wins over runs. With neither, the label still gets chatLab, so a reused renderer
    // does not keep its former text.
    if (chatLab || !textFlow) this.chatLab.text = chatLab;
    else this.chatLab.textFlow = textFlow;
  }
}

export interface MainChatStrip extends MainChatStripSkin {}
/** What was said last. */
export class MainChatStrip extends Component {
  lines = 1;

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.chatIcon);
  }

  override onEnter(): void {
    super.onEnter();
    for (const event of [MessageDef.CHAT_UPDATE, MessageDef.CHAT_NOTIFIED_UPDATE])
      MessageCenter.ins().addListener(event, this.refresh, this);
    this.refresh();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  private refresh(): void {
    const channel = GameModules.UnlockSystem?.isSystemUnlock(ALL_SERVERS_OPEN) ? ALL_SERVERS : WORLD;
    const newest: Line[] = GameModules.ChatModel?.getFristChatInfo(channel, this.lines) ?? [];
    // reverse() works in place, so it gets a copy and the model's array keeps its order.
    this.chatList.dataProvider = new ArrayCollection([...newest].reverse());
    this.prompt.visible = !newest.length;
    this.chatNotified.visible = !!GameModules.ChatModel?.checkIsNotified();
  }
}
