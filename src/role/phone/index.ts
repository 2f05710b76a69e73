export { PhoneBindIconRule, phoneBinding } from './feature';
export { PhoneBindPanel } from './PhoneBindPanel';
