export * from './feature';
export { TempleGameRankMainWin, TempleGameRankPanel, TempleGameRankRewardPanel } from './games/ranks';
export { TempleGameItem, TempleGameView } from './games/TempleGameView';
export { TempleShopPanel } from './games/TempleShopPanel';
export { TempleArenaPanel } from './happenings/TempleArenaPanel';
export { TempleAttrPkCell, TempleAttrPkPanel } from './happenings/TempleAttrPkPanel';
export {
  TempleGuessCell,
  TempleGuessPanel,
  TempleGuessRewardCell,
  TempleGuessRewardPanel,
} from './happenings/TempleGuessPanel';
export { TempleQaGameItem, TempleQaGameWin } from './happenings/TempleQaGameWin';
export {
  TempleAutoFireWorksBox,
  TempleDoorBox,
  TempleFestivalCelebrateFireWorksBox,
  TempleFireSnakeBox,
  TempleFireWorksBox,
} from './map/boxes';
export { TempleMapRaid } from './map/TempleMapRaid';
export {
  TempleFireworkColorItem,
  TempleFireworkFestivalCelebratePanel,
  TempleFireworkPanel,
} from './panel/fireworkWindows';
export { TempleBigMapView } from './panel/TempleBigMapView';
export { TempleMainPanel } from './panel/TempleMainPanel';
export { TempleOutputPopupItem, TempleOutputPopupView } from './panel/TempleOutputPopupView';
export { TempleFireworkDanmakuItem, TempleFireworkDanmakuLine, TempleFireworkDanmakuWin } from './panel/wishes';
export { TempleFestivalFireWorkPartData, TempleFireWorkPartData } from './parts/fireworks';
export { TempleArenaPartData } from './parts/TempleArenaPartData';
export { TempleBaseDataPart } from './parts/TempleBaseDataPart';
export { TempleFestivalGIftPartData } from './parts/TempleFestivalGIftPartData';
export { TempleGuessPartData } from './parts/TempleGuessPartData';
export { TempleMiniGamePartData } from './parts/TempleMiniGamePartData';
export { TempleTaskPartData } from './parts/TempleTaskPartData';
export { TempleModel } from './TempleModel';
export { TempleSlapPicView } from './TempleSlapPicView';
