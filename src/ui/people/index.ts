export { HeadFrameItem, PlayerBgItem, TitleItem } from './fashionCells';
export { HeadItem } from './HeadItem';
export { LogoutTime } from './LogoutTime';
export { PlayerIcon, PlayerIconChatItem, PlayerIconDetail, PlayerIconDetailCross } from './PlayerIcon';
export { PlayerIcon2 } from './PlayerIcon2';
export { PlayerName } from './PlayerName';
