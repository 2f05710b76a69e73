export { Item, System } from '../../src/core/ids';
export { type Offer, soldBy, soldFor } from '../shop/goods';
export { fromLevel } from '../systems';
export { TaskKind } from '../tasks/kinds';
export { type EventTask, eventPacks, eventPages, eventTasks, helpPage } from './events';
export { eventItem, headFrame, items, type NewItem } from './items';
export { byId, type Items, joined, numbered, stack, stacks, type Thing } from './rows';
export { words } from './words';
