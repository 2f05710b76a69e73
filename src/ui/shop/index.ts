export { CommonActivityExchangeShopPanel } from './CommonActivityExchangeShopPanel';
export * from './CommonExchangeShopPanel';
export { PackCell } from './PackCell';
