import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import type { Container, Label } from '../../engine';
import type { PlayerBgItem, PlayerName, TitleItem } from '../../ui/people';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import type { PowerCell } from '../../ui/popups/tips/PowerCell';
import { RoleShowSpine, type SkeletonAnimation, showStanding } from '../../ui/spine';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import type { ShowInfo } from '../looks/showInfo';

// Shared code of the profiles of the user and of other players.

/** Order of the equipment slots around the figure. */
export const EQUIP_ORDER = [2, 8, 10, 9, 3, 4, 5, 7, 6, 11, 1, 12];
const LEVEL = 30020021; // {0}级
const BLESSING = 30107092; // 家园祈福
const [TITLE_TYPE, BACKGROUND] = [101, 200];
const PLAIN_BACKGROUND = 12000;
/** First stage with a long name, which needs a smaller font. */
const LONG_STAGE = 43;

interface Card extends Container {
  currentState: string;
  levelLab: Label;
  bgItem: PlayerBgItem;
  nameItem: PlayerName;
  powerCell: PowerCell;
  titleItem: TitleItem;
  roleGroup: Container;
  pet: SkeletonAnimation;
}

/** Shows name, level and power of a player. */
export function showFacts(card: Card, info: ShowInfo): void {
  const { name, kungfuId, fashionMap = {} } = info;
  showProgress(card, info);
  const ground = fashionMap[BACKGROUND] ?? -1;
  card.bgItem.data = ground > 0 ? ground : PLAIN_BACKGROUND;
  card.nameItem.data = { job: kungfuId, nameStr: name || GameConst.NAMELESS };
  card.titleItem.data = fashionMap[TITLE_TYPE] ?? 0;
}

export function showProgress(card: Card, { level, stage = 1, power }: ShowInfo): void {
  card.levelLab.text = `${text(LEVEL, level)}·${GameModules.RoleModel.getNameByStage(stage || 1)}`;
  card.levelLab.scaleX = card.levelLab.scaleY = stage >= LONG_STAGE ? 0.8 : 1;
  card.powerCell.setValue(power);
}

/** Shows a player's figure with his pet. The caller must dispose of it. */
export function showFigure(card: Card, info: ShowInfo): RoleShowSpine {
  const { FashionModel: looks } = GameModules;
  const pet = looks.getShowPetIdPlayer(info);
  card.currentState = pet > 0 ? 'pet' : 'single';
  if (pet > 0) showStanding(card.pet, looks.getPetOrPetSoulShowRes(pet, looks.getPetSoulIdByShowInfo(info)));
  const role = new RoleShowSpine();
  const isGoose = looks.getShowInfoSuit(info).suitId === GameConst.GOOSE_SP_SUIT_ID;
  role.setLoadCallBack(() => role.setAnimtion(0, isGoose ? 'm_stand_back_1' : 'm_stand_1', true));
  role.setData(looks.CreteShowDataByInfo(info));
  card.roleGroup.addChild(role);
  return role;
}

/** Shows the homeland blessing with two attributes per line. */
export function showBlessing(attributes: Attributes, bindNode: Container): void {
  const known = Object.entries(attributes).filter(([id]) => GameModules.Config.AttrConfig?.[id]);
  const lines = known.map(([id, value], i) => {
    const line = `${Util.parseAttrName(Number(id))}<font color=#d85a19>+${GameUtil.formatAttrValue(id, value)}</font>`;
    return i === known.length - 1 ? line : line + (i % 2 ? '\n' : '，');
  });
  CommonDescPop.show({ titleText: text(BLESSING), descText: lines.join(''), bindNode });
}
