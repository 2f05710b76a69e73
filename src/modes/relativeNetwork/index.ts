export { RelativeNetworkItem, RelativeNetworkLineItem, RelativeNetworkTipsView } from './pieces';
export { RelativeNetworkMainView } from './RelativeNetworkMainView';
