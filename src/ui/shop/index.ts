export { CommonActivityExchangeShopPanel } from './CommonActivityExchangeShopPanel';
export * from './CommonExchangeShopPanel';
export { canExchange, entryFrom, exchangesOf } from './exchange';
export { PackCell } from './PackCell';
