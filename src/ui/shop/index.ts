export { CommonActivityExchangeShopPanel } from './CommonActivityExchangeShopPanel';
export * from './CommonExchangeShopPanel';
export { canExchange, exchangesOf } from './exchange';
export { PackCell } from './PackCell';
