export { CalendarMainItem, CalendarMainView } from './CalendarMainView';
