export { ActivityRedPacketData, RedPacketLinkagePanel, RedPacketPanel, RedPacketPanel1 } from './RedPacketPanel';
