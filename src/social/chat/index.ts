export { ChatData } from './ChatData';
export { ChatModel } from './ChatModel';
export { chat } from './feature';
export { ChatEntranceItem0, ChatMainShowItem, MainChatStrip } from './strip';
