export { Item, System } from '../../src/core/ids';
export { type Offer, soldBy, soldFor } from '../shop/goods';
export { eachRound, fromDay, fromLevel, untilLevel } from '../systems';
export { TaskKind } from '../tasks/kinds';
export { weeksFrom } from './calendar';
export { event } from './event';
export {
  type EventTask,
  eventPacks,
  eventShop,
  eventTasks,
  eventWay,
  helpPage,
  helpPages,
  scoreRewards,
} from './events';
export { items, type Named, type NewItem } from './items';
export { cardGround, footprint, headFrame, silk, title } from './looks';
export { portraits } from './portraits';
export { byId, type Items, joined, numbered, stack, stacks, type Thing } from './rows';
export { words } from './words';
