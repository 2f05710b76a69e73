export { MailIconRule, mail } from './feature';
export { MailContentPanel } from './MailContentPanel';
export { MailData } from './MailData';
export { MailModel } from './MailModel';
export { MailItem, MailPanel } from './MailPanel';
