import { signIn } from '../signIns';

/** Seven days while a festival lasts. */
export const festivalSignIn = signIn(39);
