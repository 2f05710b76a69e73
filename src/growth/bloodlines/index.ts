export { BloodlineModel } from './BloodlineModel';
export { BloodlineIconRule, bloodlines } from './feature';
export { OtherPlayerBloodlineDetailPanel } from './OtherPlayerBloodlineDetailPanel';
