export * from './CommonExchangeShopPanel';
