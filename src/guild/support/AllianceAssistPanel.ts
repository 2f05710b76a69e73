/*
 * Lists the guild's open help requests and lets the player answer them. The panel takes its rows
 * from AllianceModel and sorts them, and each row draws one request and sends the answer. The
 * listed events cover new records, changed requests and changes of the guild. Whether a request
 * can be answered is decided by one helper, which serves both the order of the rows and the help
 * button.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { listWindow } from '../../ui/lists';
import { forMembers } from '../base/members';
import type { Asked } from './GuildHelp';
import { canHelp, Help, mostHelpers, placeOf } from './rules';

const TITLE = 30030758; // 仙盟互助
const IS_ROBBER = 30030803; // 总不能帮忙赶走自己
const BOX = 30030793; // 宝箱正从{0}级升级，求助一臂之力
const BUILDING = 30031944; // {1}正从{0}级升级，求助一臂之力
const ROBBER = 30031946; // 田里来了贼，求帮忙赶走

const me = (): string => GameModules.ActorModel.actorID;
const isHelpable = ({ playerId, assistData }: Asked): boolean =>
  canHelp(playerId, assistData, me(), GameModules.Config);

/** Description of a help request. */
function wish({ type, boxinfo, plantBuildInfo }: Asked['assistData']): string {
  const { index = 0, lv = 0 } = plantBuildInfo ?? {};
  const { PlantBaseConfig, AssetsConfig } = GameModules.Config;
  // A missing box level and level 0 both show as 1.
  if (type === Help.Box) return text(BOX, boxinfo?.lv || 1);
  // The level fills {0} and the name {1}, although the name comes first in the sentence.
  if (type === Help.LandBuilding) return text(BUILDING, lv, text(PlantBaseConfig?.buildName?.[index] ?? 0));
  if (type === Help.HomeBuilding) return text(BUILDING, lv, text(AssetsConfig?.[index]?.name ?? 0));
  return text(ROBBER);
}

export interface AllianceAssistItem extends AllianceAssistItemSkin {}
/** Row of a help request. */
export class AllianceAssistItem extends ItemRenderer<Asked> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The request is read from this.data at the tap, so this one handler stays right when the row
    // gets other data.
    this.helpBtn.addClickEvent(() => this.help());
  }

  protected override dataChanged(): void {
    const { playerId, kungfuId, assistData } = this.data;
    const { AllianceModel: guild, Config } = GameModules;
    const { name, avatar, avatarurl } = assistData;
    this.nameItem.data = { job: kungfuId, nameStr: name };
    this.headItem.data = { id: avatar, url: avatarurl };
    this.wishLab.text = wish(assistData);
    this.countLab.text = `${guild.getAssistCount(assistData)}/${mostHelpers(assistData, Config)}`;
    // The player's own request is tested first, so it shows as 'own' whatever its helpers are.
    this.currentState = playerId === me() ? 'own' : guild.checkIsAssist(assistData) ? 'done' : 'open';
    this.helpBtn.enabled = isHelpable(this.data);
  }

  private help(): void {
    const { playerId = '', assistData, uid } = this.data;
    // A player who is the other side of the fight only gets a tip, and nothing is sent.
    if (assistData.fightInfo?.playerId === me()) tip(IS_ROBBER);
    else GameModules.AllianceModel.sendAssistOther(playerId, assistData.type, placeOf(assistData), uid);
  }
}

/** Help requests of the guild. Those the player can answer come first, newest first. */
export class AllianceAssistPanel extends listWindow({
  title: TITLE,
  cell: 'AllianceAssistItem',
  // Sorts a copy, as the model's list is readonly. An answerable request from 9:00 stands above an
  // unanswerable one from 10:00; time decides only between equals.
  rows: () =>
    [...GameModules.AllianceModel.getEffectiveRecordDataList()].sort(
      (a, b) => Number(isHelpable(b)) - Number(isHelpable(a)) || b.time - a.time,
    ),
  events: [MessageDef.Guild_Add_Record, MessageDef.Guild_Assist_Update, MessageDef.GUILD_VIEW_UPDATE],
  empty: () => say('现在没有人求助，过一会儿再来看看吧'),
}) {
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;
}
