export { ActivitySignInData } from './ActivitySignInData';
export { daysOf, SignInDayItem, SignInWindow, signInWindow } from './signInWindow';
