export { CalendarMainItem, CalendarMainView } from './CalendarMainView';
export { CalendarIconRule, calendar } from './feature';
