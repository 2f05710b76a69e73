export { DAY, dayOf, dayOfEvent, startOfDay } from '../../src/core/dates/days';
