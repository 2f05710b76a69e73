export { CostItem, CostItem2, type CostItemData, CostType } from './CostItem';
export { CurrencyItem, CurrencyItem2, CurrencyItemCallBack, type CurrencyItemData } from './CurrencyItem';
export { PayPriceItem } from './PayPriceItem';
