import { signIn } from '../signIns';

/** The first seven days of a player. */
export const weekSignIn = signIn(4);
