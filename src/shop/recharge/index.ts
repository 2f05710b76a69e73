export { RechargeModel } from './RechargeModel';
export { InfullSelView, RechargeWaySelectWin } from './ways';
